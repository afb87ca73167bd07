import { EMOTE_LENGTHS, type EmoteId, isEmote } from '@/core/characters/emotes';
import type { Appearance } from '@/core/wire/characters';
import type { FigureMode } from './characterArt';

/** How a figure carries itself. Numbers are places in the tables of `core/characters/extraOptions`. */
export interface MoveStyles {
  walk: number;
  idle: number;
  sit: number;
  held: number;
  /** It reads the personal tablet of a 3D room. */
  tablet: boolean;
  /** How much further than usual the arms hang from the body, beside wide hips and skirts. */
  armsOut?: number;
}

const SKIRT = 2;

const armsOutOf = ({ family, build, hips, bottom }: Appearance) =>
  family === 'studio' ? Math.max(0, build + hips) / 400 + (bottom === SKIRT ? 0.06 : 0) : 0;

export const moveStylesOf = (appearance: Appearance, tablet: boolean): MoveStyles => ({
  walk: appearance.walkStyle,
  idle: appearance.idleStyle,
  sit: appearance.sitStyle,
  held: appearance.heldItem,
  tablet,
  armsOut: armsOutOf(appearance),
});

/** All that a figure's pose follows from. */
export interface FigureMoment {
  readonly styles: MoveStyles;
  readonly mode: FigureMode;
  /** Seconds; differs from figure to figure, so that a crowd doesn't move as one. */
  readonly time: number;
  /** From -1 to 1 as the legs change places, the left one ahead at 1; 0 while the figure doesn't walk. */
  readonly stride: number;
  /** From 0 for who walks, or stands, to 1 for who runs. */
  readonly hurry: number;
  readonly emote: EmoteId | null;
  /** Of the emote, from 0 to 1. */
  readonly progress: number;
  /** Radians; both 0 when the figure looks at nothing. */
  readonly lookYaw: number;
  readonly lookPitch: number;
}

interface FigureClock {
  readonly now: FigureMoment;
  advance(mode: FigureMode, dt: number, gait: { stride: number; hurry: number }): void;
  /** False for what is no emote. A new one takes the place of the old one. */
  emote(id: string): boolean;
  look(yaw: number, pitch: number): void;
}

/** `lengths` for emotes that last as long as a clip. */
export function createFigureClock(
  styles: MoveStyles,
  lengths: Readonly<Record<EmoteId, number>> = EMOTE_LENGTHS,
): FigureClock {
  const now = {
    styles,
    mode: 'idle' as FigureMode,
    // Not so far that a mug would be at the lips while it is put into the hand.
    time: 5 * Math.random(),
    stride: 0,
    hurry: 0,
    emote: null as EmoteId | null,
    progress: 0,
    lookYaw: 0,
    lookPitch: 0,
  };
  let left = 0;
  return {
    now,
    advance(mode, dt, { stride, hurry }) {
      now.mode = mode;
      now.stride = mode === 'walk' ? stride : 0;
      now.hurry = hurry;
      now.time += dt;
      left = Math.max(0, left - dt);
      if (!left) now.emote = null;
      now.progress = now.emote ? 1 - left / lengths[now.emote] : 0;
    },
    emote(id) {
      if (!isEmote(id)) return false;
      now.emote = id;
      now.progress = 0;
      left = lengths[id];
      return true;
    },
    look(yaw, pitch) {
      now.lookYaw = yaw;
      now.lookPitch = pitch;
    },
  };
}
