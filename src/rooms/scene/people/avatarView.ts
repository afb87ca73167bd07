import { DoubleSide, Group, Mesh, MeshBasicMaterial, RingGeometry, Sprite, SpriteMaterial } from 'three';
import type { CharacterArt, CharacterArtKit } from '@/characters/figure/characterArt';
import { drawNameTag } from '@/characters/nameTag/drawNameTag';
import { canvasOf } from '@/core/three/paint';
import type { RoomAvatar } from '@/core/wire/lounge';
import { type Badges, disposeFloating, floating } from './badges';
import { drawMatte } from './drawMatte';

export const PILL_METRES = 0.18;
const LABEL_HEIGHT = 2.1;
const BADGE_HEIGHT = 2.4;
const SPEAKING = '#58d4a0';
const RIM_PIXELS = 6;

const speaking = {
  shape: new RingGeometry(0.4, 0.47, 40).rotateX(-Math.PI / 2),
  light: new MeshBasicMaterial({
    color: SPEAKING,
    side: DoubleSide,
    fog: false,
    toneMapped: false,
  }),
};

/** Something over a person that goes again by itself. */
export interface Passing {
  id: number;
  since: number;
  until: number;
  sprite: Sprite | null;
}

const none = (): Passing => ({ id: 0, since: 0, until: 0, sprite: null });

export type AvatarView = ReturnType<typeof createAvatarView>;

/** One person in the room: their figure, and what floats over it. */
export function createAvatarView({ userId }: RoomAvatar, badges: Badges) {
  const group = new Group();
  /** All that floats, so that it can be hidden at once. */
  const overlay = new Group();
  const ring = new Mesh(speaking.shape, speaking.light);
  // Above the thickest rug.
  ring.position.y = 0.05;
  ring.renderOrder = 1;
  ring.visible = false;
  const label = new Sprite(new SpriteMaterial());
  const marks = { mute: badges.voice('mute'), deafen: badges.voice('deafen'), share: badges.voice('share') };
  for (const [i, mark] of Object.values(marks).entries()) mark.position.set(0.26 * (i - 1), BADGE_HEIGHT, 0);
  const decorating = badges.decorating();
  /** Round the name of a speaker whose chair hides the ring. */
  const rim = new Sprite(new SpriteMaterial());
  rim.visible = false;
  overlay.add(label, rim, decorating, ...Object.values(marks));
  group.add(ring, overlay);

  let body: CharacterArt | null = null;
  let appearance: RoomAvatar['appearance'];
  let look = '';
  let named = '';

  return {
    userId,
    group,
    overlay,
    ring,
    rim,
    marks,
    decorating,
    reaction: none(),
    chat: none(),
    petFx: none(),
    emoteId: 0,
    trickId: 0,
    walkingUntil: 0,
    dressedAt: 0,
    /** The look whose models are on their way, or can't be had. */
    preparing: false as RoomAvatar['appearance'] | false,
    /** Left out because the camera looks through its eyes, or past it at a board. */
    isBodyHidden: false,
    /** Above the feet, where the next floating thing goes. */
    stackTop: 2.3,
    get body() {
      return body;
    },
    /** How much taller than usual this figure is. */
    get lift() {
      return body?.labelOffset ?? 0;
    },

    /** Whether the figure is missing, or looks otherwise by now. */
    isOutdated(avatar: RoomAvatar): boolean {
      if (body && appearance === avatar.appearance && look.startsWith(`${avatar.usingTablet}`)) return false;
      if (!body || look !== lookOf(avatar)) return true;
      appearance = avatar.appearance;
      return false;
    },

    dress(avatar: RoomAvatar, kit: CharacterArtKit) {
      const next = kit.create(avatar.appearance, { tablet: avatar.usingTablet });
      body?.object.removeFromParent();
      body?.dispose();
      body = next;
      look = lookOf(avatar);
      appearance = avatar.appearance;
      group.add(next.object);
      drawMatte(next.object);
      // Some models come later; they are changed before their first picture, or their shaders would compile twice.
      void next.ready?.then(() => {
        drawMatte(next.object);
        this.dressedAt = performance.now();
      });
      this.dressedAt = performance.now();
      const lift = next.labelOffset ?? 0;
      label.position.y = rim.position.y = LABEL_HEIGHT + lift;
      for (const mark of Object.values(marks)) mark.position.y = BADGE_HEIGHT + lift;
    },

    /** People change their names and looks while they are here. */
    setName(name: string) {
      if (named === name + look) return;
      named = name + look;
      const { canvas, aspect, pillShare } = drawNameTag(name, appearance ?? undefined);
      const height = PILL_METRES / pillShare;
      redraw(label, floating(canvas, height * aspect, height));
      label.center.set(0.5, 1 - pillShare / 2);
      if (!label.position.y) label.position.y = rim.position.y = LABEL_HEIGHT;
      redraw(rim, floating(drawRim(canvas.width, canvas.height * pillShare), height * aspect, PILL_METRES));
    },

    dispose() {
      group.removeFromParent();
      body?.dispose();
      disposeFloating(label);
      disposeFloating(rim);
      for (const passing of [this.reaction, this.chat, this.petFx]) endPassing(passing);
    },
  };
}

/** Gives a sprite that stays where it is another picture. */
function redraw(sprite: Sprite, { material, renderOrder, scale }: Sprite) {
  sprite.material.map?.dispose();
  sprite.material.dispose();
  sprite.material = material;
  sprite.renderOrder = renderOrder;
  sprite.scale.copy(scale);
}

const drawRim = (width: number, height: number) =>
  canvasOf(width, height, (context) => {
    context.strokeStyle = SPEAKING;
    context.lineWidth = RIM_PIXELS;
    context.beginPath();
    const inset = RIM_PIXELS / 2;
    context.roundRect(inset, inset, width - RIM_PIXELS, height - RIM_PIXELS, height / 2);
    context.stroke();
  });

const lookOf = ({ usingTablet, appearance }: RoomAvatar) => usingTablet + JSON.stringify(appearance ?? null);

export function endPassing(passing: Passing): void {
  if (passing.sprite) disposeFloating(passing.sprite);
  passing.sprite = null;
}
