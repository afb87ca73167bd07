/*
 * Wraps a figure's art so that aura, trail, pet and name tag live and move with it. The wrapper
 * keeps the figure's own root object, adds the extras as its children and passes other calls on to
 * the figure or the pet. Masks are painted on first use and shared by all figures of the kit, so
 * they are freed with the kit and not with a figure.
 */
import type { Texture } from 'three';
import type { CharacterArt, PetBody } from '../characterArt';
import type { EffectsKit } from '../subKits';
import { createAura } from './aura';
import type { PetFollower } from './petFollower';
import { createPetTag } from './petTag';
import { type SpriteKind, spriteMask } from './sprites';
import { createTrail, TRAIL_KINDS } from './trail';

/**
 * Metres; the figure's label offset is added to it to get the height for the aura.
 */
const USUAL_HEIGHT = 1.8;

/** Sends a pet after its owner, or round a pedestal of that many metres. */
type FollowOwner = (owner: CharacterArt, pet: PetBody, stageRadius?: number) => PetFollower;

/** So that pictures of a figure don't leave out its pet. */
const bothReady = async (figure: Promise<void> | undefined, pet: Promise<void>) => {
  await Promise.all([figure, pet]);
};

export function createEffectsKit(followOwner: FollowOwner): EffectsKit {
  const masks = new Map<SpriteKind, Texture>();

  function maskOf(kind: SpriteKind) {
    const mask = masks.get(kind) ?? spriteMask(kind);
    masks.set(kind, mask);
    return mask;
  }

  return {
    wrap(figure, look, petBody, petStageRadius) {
      const trailKind = TRAIL_KINDS[look.trail];
      const aura = createAura(look.aura, look.auraColor, maskOf);
      // Without extras the caller gets the very same object back, not a wrapper.
      if (!aura && !trailKind && !petBody) return figure;

      const { object } = figure;
      const trail =
        trailKind &&
        createTrail(
          {
            mask: maskOf(trailKind.sprite),
            size: trailKind.size,
            colour: trailKind.colour ?? look.auraColor,
          },
          trailKind.rise,
        );
      const pet = petBody && followOwner(figure, petBody, petStageRadius);
      const petName = pet ? look.petName.trim() : '';
      // A name of nothing but spaces gives no tag. Any radius, even 0, counts as being on a stage.
      const tag = petName ? createPetTag(petName, look.tagColor, object, petStageRadius !== undefined) : null;
      // The parts that stay visible while the body is hidden; aura and trail are not among them.
      const ofPet = new Set([pet?.object, tag?.sprite].filter((part) => part !== undefined));
      for (const extra of [aura?.object, trail?.object, ...ofPet]) if (extra) object.add(extra);

      // A random start keeps the auras of several figures out of step.
      let clock = 10 * Math.random();
      let hidden = false;
      const showBody = () => {
        for (const child of object.children) if (!ofPet.has(child)) child.visible = !hidden;
      };

      return {
        object,
        ready: petBody?.ready ? bothReady(figure.ready, petBody.ready) : figure.ready,
        // Read from the figure at each access, as these values can change after wrapping.
        get isStandIn() {
          return figure.isStandIn;
        },
        get seatedDrop() {
          return figure.seatedDrop;
        },
        get labelOffset() {
          return figure.labelOffset;
        },
        petTag: tag?.sprite ?? null,
        petTrick: (kind) => pet?.trick(kind),
        setPetFollow: (position) => pet?.follow(position),
        setPetRest: (spot) => pet?.rest(spot),
        setBodyHidden(wanted) {
          hidden = wanted;
          showBody();
        },
        animate(mode, dt, walked) {
          // The order matters: the figure moves first, the pet follows it, and the tag then reads
          // the pet's fresh world matrix.
          figure.animate(mode, dt, walked);
          // A figure can get its body late, when its model arrives.
          if (hidden) showBody();
          clock += dt;
          aura?.update(clock, USUAL_HEIGHT + (figure.labelOffset ?? 0));
          pet?.update(mode, dt, clock);
          if (pet) tag?.follow(pet.object);
          trail?.update(object, mode === 'walk', dt);
        },
        emote: (id) => figure.emote(id),
        ...(figure.look && { look: (yaw, pitch) => figure.look?.(yaw, pitch) }),
        dispose() {
          aura?.dispose();
          trail?.dispose();
          // The pet's parts leave the shared root before anything is freed.
          for (const part of ofPet) part.removeFromParent();
          pet?.dispose();
          tag?.dispose();
          figure.dispose();
        },
      };
    },

    dispose() {
      for (const mask of masks.values()) mask.dispose();
      masks.clear();
    },
  };
}
