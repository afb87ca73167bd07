import type { Group, Mesh, MeshStandardMaterial, Points, Sprite } from 'three';
import type { DenItem } from '@/core/wire/den';
import type { createDenTools } from './denTools';

export type DenTools = ReturnType<typeof createDenTools>;

/** Adds a piece to its group: origin on the floor in the middle, front towards +z, back towards -z. */
export type FurnitureBuilder = (group: Group, item: DenItem, colour: string) => void;

/** Each file in `pieces/` exports one of these: given the room's tools, it returns the builder. */
export type Piece = (den: DenTools) => FurnitureBuilder;

export interface Fire {
  flames: { sprite: Sprite; width: number; height: number; x: number }[];
  embers: Points;
  smoke: Sprite;
}

/** What pieces hand to the room, which moves, lights and hides them. */
export interface Registrations {
  fires: Fire[];
  recordPlayers: { arm: Group; led: MeshStandardMaterial; spin: Group }[];
  dashboards: Mesh[];
  rugs: { below: number; all: number };
}
