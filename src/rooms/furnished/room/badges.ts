/*
 * Makes floating emoji signs and animates them. Every sign enters `all`, which serves the pointer
 * and the bobbing; music and dashboard signs are also listed apart, so that their state can be
 * switched together. The music signs share one texture of bars, created the first time music plays
 * while such a sign exists. Until then `dance` does nothing.
 */
import { type CanvasTexture, type Group, Sprite, SpriteMaterial } from 'three';
import { contextOf, disc } from '@/core/three/paint';
import { keptPicture } from '../tools/kept';
import type { DenTools } from '../tools/types';

const AMBER = '#ffd59a';
const SIZE = 0.2;
const LOUD_SIZE = 0.26;
/** Higher ones would sit in the ceiling. */
const HIGHEST = 3.25;

function paintBadge(context: CanvasRenderingContext2D, emoji: string) {
  disc(context, 'rgba(30,22,16,.82)', 32, 32, 28);
  context.strokeStyle = AMBER;
  context.lineWidth = 3;
  // No path is begun here: the stroke outlines the one that `disc` leaves current.
  context.stroke();
  context.font = '30px sans-serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.fillStyle = '#ffffff';
  context.fillText(emoji, 32, 34);
}

/** Bars that dance while music plays. */
function paintBars(context: CanvasRenderingContext2D, frame: number) {
  // The same canvas is painted again for each frame, and the disc is translucent, so old bars
  // would shine through without this.
  context.clearRect(0, 0, 64, 64);
  disc(context, 'rgba(42,26,10,.92)', 32, 32, 29);
  context.strokeStyle = context.fillStyle = '#ffc56b';
  context.lineWidth = 4;
  context.stroke();
  for (let bar = 0; bar < 4; bar++) {
    // Heights run from 8 to 32 pixels, and every bar stands on the line at 44.
    const high = 8 + 24 * (0.5 + 0.5 * Math.sin(frame * 0.7 + bar * 1.6));
    context.fillRect(15 + 9 * bar, 44 - high, 6, high);
  }
}

interface Badge {
  sprite: Sprite;
  base: number;
  picture: CanvasTexture;
}

export type Badges = ReturnType<typeof createBadges>;

/** The small signs that float over what can be used. */
export function createBadges(den: DenTools) {
  const all: Badge[] = [];
  const music: Badge[] = [];
  const dashboard: Badge[] = [];
  let bars: CanvasTexture | undefined;
  let frame = 0;

  function add(group: Group, emoji: string, height: number, ahead = 0, tags: object = {}): Badge {
    const picture = keptPicture(den, `badge ${emoji}`, 64, 64, (context) => paintBadge(context, emoji));
    // Each sign needs its own material, because setMusicPlaying swaps the map on the music signs
    // alone.
    const look = den.track(
      new SpriteMaterial({ map: picture, depthWrite: false, fog: false, toneMapped: false }),
    );
    const sprite = new Sprite(look);
    // The sprite's height is local to its group, so the limit is lowered by the group's own: in a
    // group at 1, a height of 2.5 becomes 2.25.
    const base = Math.min(height, HIGHEST - group.position.y);
    sprite.position.set(0, base, ahead);
    sprite.scale.setScalar(SIZE);
    sprite.renderOrder = 3;
    // A click on the sign is a click on its piece.
    sprite.userData = tags;
    group.add(sprite);
    const badge = { sprite, base, picture };
    return den.enlist(all, badge);
  }

  return {
    add,
    /** The signs themselves, for the pointer. */
    signs: () => all.map(({ sprite }) => sprite),
    addMusic: (group: Group, height: number, tags: object) =>
      void den.enlist(music, add(group, '🎵', height, 0, tags)),
    /** Hidden until the dashboard can be opened. */
    addDashboard(group: Group, height: number, ahead: number) {
      const badge = add(group, '📡', height, ahead, { denDashboard: true });
      badge.sprite.visible = false;
      den.enlist(dashboard, badge);
    },
    showDashboard(on: boolean) {
      for (const { sprite } of dashboard) sprite.visible = on;
    },
    setMusicPlaying(on: boolean) {
      if (on && music.length) {
        // The paint callback is empty because paintBars fills the canvas straight afterwards. The
        // texture is kept when music stops, and `frame` too, so the bars resume from their last
        // pose.
        bars ??= den.shared(() => den.srgbTexture(64, 64, () => {}));
        paintBars(contextOf(bars.image as HTMLCanvasElement), frame);
        bars.needsUpdate = true;
      }
      for (const { sprite, picture } of music) {
        sprite.material.map = (on && bars) || picture;
        sprite.scale.setScalar(on ? LOUD_SIZE : SIZE);
      }
    },
    dance() {
      if (!bars) return;
      frame++;
      paintBars(contextOf(bars.image as HTMLCanvasElement), frame);
      bars.needsUpdate = true;
    },
    bob(seconds: number) {
      // The height is set from `base` each time rather than added to, so signs never drift. The
      // index shifts the phase, so neighbours don't move in step.
      for (const [n, { sprite, base }] of all.entries())
        sprite.position.y = base + 0.025 * Math.sin(seconds / 0.6 + n);
    },
  };
}
