import { get, send } from './endpoint';
import type { Untyped } from './values';

export type Appearance = Untyped;

export interface CharactersEvents {
  CharacterChanged(userId: string): void;
}

export const charactersEndpoints = {
  character: get<Appearance>()('/api/me/character'),
  saveCharacter: send<Appearance, Appearance>()('PUT', '/api/me/character'),
} as const;
