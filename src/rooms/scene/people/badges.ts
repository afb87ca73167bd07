/*
 * Paints the small signs that hang over people and turns canvases into sprites that ignore depth.
 * The voice marks and the decorating sign are painted once per kind, on first request, and then
 * handed out as clones sharing one material. Their pictures are therefore freed together by the
 * set that made them, while a sprite built directly with the floating helper is freed by its
 * holder.
 */
import { CanvasTexture, Sprite, SpriteMaterial, SRGBColorSpace } from 'three';
import { canvasOf, disc, type Paint } from '@/core/three/paint';

type BadgeKind = 'mute' | 'deafen' | 'share';

const GOOD = '#58d4a0';
const BAD = '#e65a5a';

const ICONS: Record<BadgeKind, Paint> = {
  mute(context) {
    context.roundRect(26, 14, 12, 20, 6);
    context.moveTo(20, 34);
    context.quadraticCurveTo(20, 44, 32, 44);
    context.quadraticCurveTo(44, 44, 44, 34);
    context.moveTo(32, 44);
    context.lineTo(32, 50);
  },
  deafen(context) {
    // Runs clockwise over the top, from (18, 28) to (46, 28), where the two side strokes begin.
    context.arc(32, 28, 14, Math.PI, 0);
    context.moveTo(18, 28);
    context.lineTo(18, 40);
    context.moveTo(46, 28);
    context.lineTo(46, 40);
  },
  share(context) {
    context.rect(17, 18, 30, 20);
    context.moveTo(32, 38);
    context.lineTo(32, 46);
    context.moveTo(24, 46);
    context.lineTo(40, 46);
  },
};

const badge =
  (kind: BadgeKind): Paint =>
  (context) => {
    disc(context, kind === 'share' ? GOOD : BAD, 32, 32, 29);
    context.strokeStyle = 'rgba(8, 12, 10, .9)';
    context.lineWidth = 3;
    context.stroke();
    // Starts a new path, or the icon's stroke would run round the earlier outline again. The icon
    // painters only add to the path and leave stroking to this function.
    context.beginPath();
    ICONS[kind](context);
    context.strokeStyle = '#0a130e';
    context.lineWidth = 5;
    context.lineCap = context.lineJoin = 'round';
    context.stroke();
  };

function decorating(context: CanvasRenderingContext2D) {
  context.beginPath();
  context.roundRect(4, 6, 248, 52, 26);
  context.fillStyle = 'rgba(196, 122, 60, .95)';
  context.fill();
  context.strokeStyle = 'rgba(255, 228, 190, .9)';
  context.lineWidth = 3;
  context.stroke();
  context.fillStyle = '#fff6e8';
  context.font = '600 28px system-ui, sans-serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  context.fillText('🎨 Decorating…', 128, 33);
}

/** Floats over people, in front of all furniture. Whoever makes one with a picture of its own frees that. */
export function floating(canvas: HTMLCanvasElement | CanvasTexture, width: number, height: number): Sprite {
  const map = canvas instanceof CanvasTexture ? canvas : new CanvasTexture(canvas);
  map.colorSpace = SRGBColorSpace;
  const sprite = new Sprite(
    new SpriteMaterial({ map, depthTest: false, transparent: true, fog: false, toneMapped: false }),
  );
  // Without a depth test the drawing order decides what covers what: 4 puts these over the camera
  // pictures, which use 2.
  sprite.renderOrder = 4;
  sprite.scale.set(width, height, 1);
  return sprite;
}

export type Badges = ReturnType<typeof createBadges>;

/** The marks that everybody in a room may wear. They share their pictures and materials. */
export function createBadges() {
  const made = new Map<string, Sprite>();
  const share = (name: string, width: number, height: number, draw: Paint, pixels: [number, number]) => {
    // The first sprite stays here as the pattern and is never handed out. A clone has its own
    // position, scale and visibility but the same material, so changing the material would change
    // it for everybody. Size and painter count only on the first call for a name.
    let first = made.get(name);
    if (!first) {
      first = floating(canvasOf(...pixels, draw), width, height);
      made.set(name, first);
    }
    return first.clone();
  };
  return {
    voice: (kind: BadgeKind) => share(kind, 0.2, 0.2, badge(kind), [64, 64]),
    // Metres and pixels are both 4 to 1, so the words are not stretched.
    decorating: () => share('decorating', 0.72, 0.18, decorating, [256, 64]),
    dispose() {
      for (const { material } of made.values()) {
        material.map?.dispose();
        material.dispose();
      }
    },
  };
}

/** For sprites whose picture nobody shares. */
export function disposeFloating(sprite: Sprite): void {
  sprite.removeFromParent();
  // Disposing a material leaves its texture alone, so the picture is freed separately.
  sprite.material.map?.dispose();
  sprite.material.dispose();
}
