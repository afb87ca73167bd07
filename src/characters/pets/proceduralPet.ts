/*
 * Builds a pet from nested groups and moves them with sine waves and timers. Eyes hang on the
 * head, head and tail on the body, so scaling the body for breathing or resting carries them all.
 * Each `update` advances the timers by `dt` and sets the turns and scales anew from them.
 */
import { Group, Mesh } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import type { PetAssets } from './petAssets';
import { DUCK, type PetPart, type PetPiece, PROCEDURAL_PETS, SLIME } from './petDesigns';
import type { PetMotion } from './petMotion';

const BLINK_SECONDS = 0.12;
const TWITCH_SECONDS = 0.2;

/** Puts a pet made of simple solids under `root`. */
export function animateProceduralPet(
  kind: number,
  colour: string,
  assets: PetAssets,
  root: Group,
): PetMotion | null {
  const design = PROCEDURAL_PETS[kind];
  if (!design) return null;
  // `from` is the parent group's place, taken off because a part's `at` is measured from the pet's
  // origin. Each paint gets a mesh of its own, as a mesh here has one material.
  const part = (key: string, { at, pieces }: PetPart, from: Vec3 = [0, 0, 0]) => {
    const group = new Group();
    group.position.set(at[0] - from[0], at[1] - from[1], at[2] - from[2]);
    for (const paint of new Set(pieces.map((piece) => piece.paint))) {
      const geometry = assets.geometry(`${kind}${key}:${paint}`, () =>
        pieces.filter((piece) => piece.paint === paint),
      );
      const mesh = new Mesh(geometry, assets.material(paint, colour, kind === SLIME));
      mesh.castShadow = true;
      group.add(mesh);
    }
    return group;
  };

  const { at: neck } = design.head;
  const body = part('b', { at: [0, 0, 0], pieces: design.body });
  const head = part('h', design.head);
  const eyes = part('y', { at: [0, 0, 0], pieces: design.eyes.map((piece) => lowered(piece, neck)) });
  const tail = design.tail && part('t', design.tail);
  const winged = kind === DUCK;
  // The duck's ears serve as wings: they hang on the body, so the neck isn't taken off.
  const ears = design.ears.map((ear, i) => part(`e${i}`, ear, winged ? undefined : neck));
  head.add(eyes);
  body.add(head);
  if (tail) body.add(tail);
  for (const ear of ears) (winged ? body : head).add(ear);
  root.add(body);

  const eyeHeight = (design.eyes[0]?.p[1] ?? 0) - neck[1];
  const { sin, random } = Math;
  // Random starts keep several pets from moving in unison.
  let clock = 10 * random();
  let untilBlink = 2 + 3 * random();
  let untilTwitch = 1.5 + 3 * random();
  let sinceTwitch = Number.POSITIVE_INFINITY;
  let twitching = 0;

  return {
    update(dt, moving, _running, _speed, pose) {
      clock += dt;

      untilBlink -= dt;
      // The timer runs on below zero while the eyes are shut, and starts again after
      // `BLINK_SECONDS`.
      if (untilBlink < -BLINK_SECONDS) untilBlink = 2.2 + 3 * random();
      const blinking = untilBlink < 0 ? 0.12 : 1;
      eyes.scale.y = pose === 'lie' ? 0.15 : blinking;
      // They close where they are; the head's own middle is lower.
      eyes.position.y = (1 - eyes.scale.y) * eyeHeight;

      tail?.rotation.set(0.1 * sin(2 * clock), 0.45 * sin(clock * design.wag * (moving ? 1.6 : 1)), 0);
      head.rotation.set(design.bob * sin(1.3 * clock), 0.25 * sin(0.5 * clock), 0.06 * sin(0.9 * clock));

      untilTwitch -= dt;
      sinceTwitch += dt;
      if (untilTwitch < 0) {
        untilTwitch = 1.5 + 3 * random();
        sinceTwitch = 0;
        twitching = Math.floor(random() * ears.length);
      }
      const twitch = sinceTwitch < TWITCH_SECONDS ? 0.25 * sin(sinceTwitch * 60) : 0;
      const flap = moving ? 0.5 * sin(18 * clock) : 0.08 * sin(2 * clock);
      for (const [i, ear] of ears.entries()) {
        // Opposite signs make the two wings beat as mirror images.
        if (winged) ear.rotation.z = i ? -flap : flap;
        else ear.rotation.z = i === twitching ? twitch : 0;
      }

      const resting = pose === 'sit' ? 0.9 : 1;
      body.scale.y = (pose === 'lie' ? 0.7 : resting) + (kind === SLIME ? 0.06 : 0.02) * sin(2.6 * clock);
    },
    // Shapes and materials are shared by all pets of the kit.
    dispose() {},
  };
}

const lowered = (piece: PetPiece, [x, y, z]: Vec3): PetPiece => ({
  ...piece,
  p: [piece.p[0] - x, piece.p[1] - y, piece.p[2] - z],
});
