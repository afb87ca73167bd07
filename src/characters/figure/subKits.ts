/** The makers that a character kit is put together from. Each lives as long as its kit. */
import type { Group } from 'three';
import type { Appearance } from '@/core/wire/characters';
import type { CharacterArt, PetBody } from './characterArt';
import type { FigureAnchors } from './dressing';

export interface AccessoryKit {
  /** Hangs head, face and back item on the bones, each a group of its own. */
  attach(anchors: FigureAnchors, appearance: Appearance): Group[];
  /** The held item, or with `tablet` the personal tablet in its place. */
  attachHeld(anchors: FigureAnchors, appearance: Appearance, tablet: boolean): Group | null;
  dispose(): void;
}

export interface PetKit {
  /** Nothing for "no pet". */
  build(kind: number, colour: string): PetBody | null;
  dispose(): void;
}

export interface EffectsKit {
  /** Gives a figure its aura, trail and pet; without any of them it comes back as it is. */
  wrap(
    figure: CharacterArt,
    appearance: Appearance,
    pet: PetBody | null,
    petStageRadius?: number,
  ): CharacterArt;
  dispose(): void;
}
