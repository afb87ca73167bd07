import { get, send } from './endpoint';

export type Body = 'masculine' | 'feminine';

export type FigureFamily = 'classic' | 'anime' | 'cute' | 'studio';

/**
 * How somebody looks in 3D. Numbers without a unit pick an entry of the tables in `core/characters/`; in those of
 * things worn, shown or followed by, 0 is none. Colours are `#` and six hexadecimal digits.
 */
export interface Appearance {
  family: FigureFamily;
  /** The ready-made figure of the families that have some. */
  look: number;
  body: Body;
  head: number;
  top: number;
  bottom: number;
  shoes: number;
  skinColor: string;
  hairColor: string;
  topColor: string;
  bottomColor: string;
  shoeColor: string;
  eyeColor: string;

  headItem: number;
  headColor: string;
  faceItem: number;
  faceColor: string;
  backItem: number;
  backColor: string;
  heldItem: number;
  heldColor: string;

  /** Degrees added to the hue of all colours. */
  hue: number;
  /** Percent. */
  sat: number;
  /** Percent. */
  bright: number;
  /** Colour of the glow around the figure; empty for none. */
  rim: string;

  walkStyle: number;
  idleStyle: number;
  sitStyle: number;
  /** Place in the table of emotes, counted from 1. */
  signature: number;
  aura: number;
  auraColor: string;
  trail: number;

  tagStyle: number;
  tagColor: string;
  tagEmoji: number;
  title: number;

  pet: number;
  petColor: string;
  petName: string;

  /** Centimetres. */
  height: number;
  /** The other proportions are percent more or less than usual. */
  build: number;
  chest: number;
  hips: number;
  glutes: number;
}

export interface CharactersEvents {
  CharacterChanged(userId: string): void;
}

export const charactersEndpoints = {
  /** Empty for who has never saved one. */
  character: get<Partial<Appearance>>()('/api/me/character'),
  saveCharacter: send<Appearance>()('PUT', '/api/me/character'),
} as const;
