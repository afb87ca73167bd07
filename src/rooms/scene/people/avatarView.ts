import { DoubleSide, Group, Mesh, MeshBasicMaterial, RingGeometry, Sprite, SpriteMaterial } from 'three';
import type { CharacterArt, CharacterArtKit } from '@/characters/figure/characterArt';
import { drawNameTag } from '@/characters/nameTag/drawNameTag';
import type { RoomAvatar } from '@/core/wire/lounge';
import { type Badges, disposeFloating, floating } from './badges';
import { drawMatte } from './drawMatte';

const PILL_METRES = 0.18;
const LABEL_HEIGHT = 2.1;
const BADGE_HEIGHT = 2.4;

const speaking = {
  shape: new RingGeometry(0.4, 0.47, 20).rotateX(-Math.PI / 2),
  light: new MeshBasicMaterial({
    color: '#58d4a0',
    side: DoubleSide,
    depthTest: false,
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
  ring.position.y = 0.025;
  ring.renderOrder = 1;
  ring.visible = false;
  const label = new Sprite(new SpriteMaterial());
  const marks = { mute: badges.voice('mute'), deafen: badges.voice('deafen'), share: badges.voice('share') };
  for (const [i, mark] of Object.values(marks).entries()) mark.position.set(0.26 * (i - 1), BADGE_HEIGHT, 0);
  const decorating = badges.decorating();
  overlay.add(label, decorating, ...Object.values(marks));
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
    marks,
    decorating,
    reaction: none(),
    chat: none(),
    petFx: none(),
    emoteId: 0,
    trickId: 0,
    walkingUntil: 0,
    dressedAt: 0,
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
      appearance = avatar.appearance;
      return !body || look !== lookOf(avatar);
    },

    dress(avatar: RoomAvatar, kit: CharacterArtKit) {
      const next = kit.create(avatar.appearance, { tablet: avatar.usingTablet });
      body?.object.removeFromParent();
      body?.dispose();
      body = next;
      look = lookOf(avatar);
      group.add(next.object);
      drawMatte(next.object);
      // Some models come later; they are changed before their first picture, or their shaders would compile twice.
      void next.ready?.then(() => {
        drawMatte(next.object);
        this.dressedAt = performance.now();
      });
      this.dressedAt = performance.now();
      const lift = next.labelOffset ?? 0;
      label.position.y = LABEL_HEIGHT + lift;
      for (const mark of Object.values(marks)) mark.position.y = BADGE_HEIGHT + lift;
    },

    /** People change their names and looks while they are here. */
    setName(name: string) {
      if (named === name + look) return;
      named = name + look;
      const { canvas, aspect, pillShare } = drawNameTag(name, appearance ?? undefined);
      const height = PILL_METRES / pillShare;
      const drawn = floating(canvas, height * aspect, height);
      label.material.map?.dispose();
      label.material.dispose();
      label.material = drawn.material;
      label.renderOrder = drawn.renderOrder;
      label.scale.copy(drawn.scale);
      label.center.set(0.5, 1 - pillShare / 2);
      if (!label.position.y) label.position.y = LABEL_HEIGHT;
    },

    dispose() {
      group.removeFromParent();
      body?.dispose();
      disposeFloating(label);
      for (const passing of [this.reaction, this.chat, this.petFx]) endPassing(passing);
    },
  };
}

const lookOf = ({ usingTablet, appearance }: RoomAvatar) => usingTablet + JSON.stringify(appearance ?? null);

export function endPassing(passing: Passing): void {
  if (passing.sprite) disposeFloating(passing.sprite);
  passing.sprite = null;
}
