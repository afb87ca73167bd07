import { Box3, type Object3D, type Scene } from 'three';
import type { EmoteId } from '@/core/characters/emotes';
import type { Appearance } from '@/core/wire/characters';
import type { CharacterArt, CharacterArtKit, FigureMode } from '../figure/characterArt';
import { PET_STAGE_RADIUS } from './platformKit';
import { whenDrawable } from './whenDrawable';

export type FigureSlot = ReturnType<typeof createFigureSlot>;

/** How wide somebody's stand is; `alone` is for who has no pet. */
export const standRadius = ({ pet }: Appearance, alone: number, withPet = PET_STAGE_RADIUS): number =>
  pet ? withPet : alone;

/** Who can't be put together as asked stands there as a classic figure: better than nobody. */
function build(kit: CharacterArtKit, look: Appearance, petStageRadius: number): CharacterArt {
  try {
    return kit.create(look, { petStageRadius });
  } catch (error) {
    console.warn('A character could not be put together as asked.', error);
    return kit.create({ ...look, family: 'classic' }, { petStageRadius });
  }
}

interface SlotOptions {
  scene: Scene;
  kit: CharacterArtKit;
  /** Gets a figure ready for its first frame, which would hold up the page otherwise. */
  prepare: (figure: Object3D) => Promise<unknown>;
  onChange: () => void;
  hidePetName?: boolean;
}

/** A place for one person. Somebody new takes it only when there is something to see of them. */
export function createFigureSlot({ scene, kit, prepare, onChange, hidePetName }: SlotOptions) {
  let shown: CharacterArt | undefined;
  let next: CharacterArt | undefined;
  const spot = { x: 0, y: 0, turn: 0 };
  const pose = { mode: 'idle' as FigureMode, yaw: 0, pitch: 0 };

  function animate(dt: number) {
    shown?.look?.(pose.yaw, pose.pitch);
    shown?.animate(pose.mode, dt);
  }

  function settle() {
    if (!shown) return;
    shown.object.position.set(spot.x, spot.y, 0);
    shown.object.rotation.y = spot.turn;
    animate(0);
    onChange();
  }

  function remove(figure: CharacterArt | undefined) {
    figure?.object.removeFromParent();
    figure?.dispose();
  }

  return {
    get isEmpty() {
      return !shown;
    },
    /** A classic figure is seen, because the model of the look didn't come. */
    get isStandIn() {
      return shown?.isStandIn ?? false;
    },
    /** Above the usual height; it may still change while a model loads. */
    get extraHeight() {
      return shown?.labelOffset ?? 0;
    },
    /** Metres from where the figure sits down to its soles. */
    legsBelow(): number {
      if (!shown) return 0;
      const { object } = shown;
      object.updateMatrixWorld(true);
      const bounds = new Box3();
      for (const child of object.children)
        if (child.name !== 'character-pet' && !('isSprite' in child)) bounds.expandByObject(child, true);
      return bounds.isEmpty() ? 0 : object.position.y - bounds.min.y;
    },
    /** True once the figure stands there, false if another one was wanted meanwhile. */
    async show(look: Appearance, petStageRadius: number): Promise<boolean> {
      const figure = build(kit, look, petStageRadius);
      remove(next);
      next = figure;
      if (hidePetName && figure.petTag) figure.petTag.visible = false;
      const isWanted = () => next === figure;
      await whenDrawable(figure.object, isWanted);
      if (!isWanted()) return false;
      await prepare(figure.object);
      if (!isWanted()) return false;
      next = undefined;
      remove(shown);
      shown = figure;
      scene.add(figure.object);
      settle();
      return true;
    },
    stand(at: Partial<typeof spot>) {
      Object.assign(spot, at);
      settle();
    },
    setMode(mode: FigureMode) {
      pose.mode = mode;
      settle();
    },
    look(yaw: number, pitch: number) {
      Object.assign(pose, { yaw, pitch });
    },
    animate,
    emote: (id: EmoteId) => shown?.emote(id) ?? false,
    dispose() {
      remove(next);
      remove(shown);
      next = undefined;
      shown = undefined;
    },
  };
}
