import type { Group, Object3D } from 'three';

/** What a builder knows of its figure once it stands: enough to hang things on it. */
export interface FigureAnchors {
  /** Faces +z, +x on the figure's left. */
  root: Group;
  head: Object3D;
  chest: Object3D;
  /** The right one. */
  hand: Object3D;
  /** Height of the figure's top above the root's origin. */
  top: number;
  /** How much nearer the chest is to the root when the figure sits. */
  seatedDrop: number;
  /** The body, hair and clothes, without the root. */
  model: Object3D;
  /** Metres for one unit of a held item; two-handed grips are spaced by it as well. */
  heldSize: number;
}

/** Puts accessories, held item and colours on a figure. Builders call it once, and what it returns when they dispose. */
export type DressFigure = (anchors: FigureAnchors) => () => void;
