import type { EmoteId } from '@/core/characters/emotes';
import type { Appearance } from '@/core/wire/characters';
import type { FigureMode } from '../figure/characterArt';
import type { BackdropId, LightingId } from './scenery';

export interface CharacterPreviewOptions {
  /** The most frames drawn in a second; without it, as many as the screen shows. */
  maxFps?: number;
  /** Too small for the names of pets, and for a step back from who has one. */
  isSmall?: boolean;
  /**
   * The device took the graphics away (false), or gave them back (true). A stage that gets them back goes on by
   * itself; until then its canvas is empty.
   */
  onGraphics?: (available: boolean) => void;
  /** Told with each figure whether another one stands in for it, because its model didn't come. */
  onStandIn?: (isStandIn: boolean) => void;
}

export interface ThumbnailOptions {
  /** Pixels. */
  size?: number;
  /** Gives the picture up when nobody wants it any more. */
  signal?: AbortSignal;
}

/** One character that can be turned around, and small pictures of others. */
export interface CharacterPreview {
  /**
   * The figure shown stays until the next one has its model. True once that one stands there, false if yet another
   * was wanted meanwhile.
   */
  setAppearance(appearance: Appearance): Promise<boolean>;
  setPose(pose: FigureMode): void;
  wave(): void;
  /** False without a figure, and for what is no emote. */
  emote(id: EmoteId): boolean;
  /** Where the pointer is, seen from the figure: from -1 to 1, to the right and upwards. */
  lookAt(x: number, y: number): void;
  setPaused(paused: boolean): void;
  setAutoRotate(on: boolean): void;
  setBackdrop(id: BackdropId): void;
  setLighting(id: LightingId): void;
  /** Multiplies the distance to the figure, within limits. */
  zoom(factor: number): void;
  /** The view as it is, as the address of a PNG picture. */
  snapshot(): string;
  /**
   * The address of a PNG picture of the look. Fails when its model doesn't come in time, when the signal gives it up
   * (with the signal's reason), and when the stage goes: only a picture that arrived may be kept. A model that this stage
   * will never have is a `NotFoundError`.
   */
  thumbnail(appearance: Appearance, options?: ThumbnailOptions & { portrait?: boolean }): Promise<string>;
  /** The same of a pet; empty for "no pet". */
  petThumbnail(kind: number, colour: string, options?: ThumbnailOptions): Promise<string>;
  dispose(): void;
}
