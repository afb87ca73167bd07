/*
 * Builds a guestbook mailbox: a turned post on a wooden foot, an arched shell with a door, letters
 * in a slot, a painted name plate and a flag. Heights are stacked by hand from the floor up, so
 * moving one part means moving what rests on it. Letters and flag have subgroups of their own,
 * whose origin is the point they turn about.
 */
import { Group } from 'three';
import { GOLD } from '@/rooms/three/metals';
import { arch, cutOut, turned } from '@/rooms/three/shapes';
import { picture } from '../tools/picture';
import type { Piece } from '../tools/types';

/**
 * Height of the shell's floor, just above the metal plate, whose top is at 0.9925. Shell, bands,
 * door and hinges are placed from it.
 */
const BOTTOM = 0.995;

export const mailbox: Piece = (den) => (group, _item, colour) => {
  const { box, boxOf, cachedGeometry, finish, mesh, metalBox, metalCylinder, shade, woodBox } = den;
  woodBox([0.36, 0.035, 0.32], [0, 0.0175, 0], '#4a3320', group, 0.01);
  woodBox([0.28, 0.025, 0.24], [0, 0.045, 0], '#6b4a2c', group, 0.008);
  const post = cachedGeometry('mailbox post', () =>
    turned(
      [
        [0.052, 0],
        [0.052, 0.09],
        [0.034, 0.12],
        [0.03, 0.3],
        [0.042, 0.48],
        [0.03, 0.66],
        [0.034, 0.8],
        [0.052, 0.83],
        [0.052, 0.915],
      ],
      24,
      40,
    ),
  );
  // Raised by 0.055, the post ends at 0.97 and runs slightly into the plate, whose underside is at
  // 0.9675, so no gap shows.
  mesh(post, finish('wood', '#8a5f3c'), [0, 0.055, 0], group);
  for (const y of [0.18, 0.86]) metalCylinder(0.043, 0.014, [0, y, 0], GOLD, 0.25, group);
  metalBox([0.2, 0.025, 0.34], [0, 0.98, 0], '#6f757d', 0.35, group);

  const shell = finish('polish', colour);
  mesh(
    cachedGeometry('mailbox', () => cutOut(arch(0.28, 0.3), 0.44, 0.012, 14)),
    shell,
    [0, BOTTOM, -0.01],
    group,
  );
  // Bands where the sheet was folded over the ends.
  const band = cachedGeometry('mailbox band', () => cutOut(arch(0.292, 0.308), 0.024, 0.006, 14));
  for (const z of [-0.205, 0.2])
    mesh(band, finish('polish', shade(colour, 1.25)), [0, BOTTOM - 0.002, z], group);
  mesh(
    cachedGeometry('mailbox door', () => cutOut(arch(0.24, 0.26), 0.018, 0.006, 14)),
    finish('polish', shade(colour, 0.8)),
    [0, BOTTOM + 0.016, 0.213],
    group,
  );
  for (const x of [-0.085, 0.085])
    metalBox([0.035, 0.014, 0.012], [x, BOTTOM + 0.022, 0.224], GOLD, 0.25, group);
  den.knob(group, [0, 1.247, 0.228], 0.01);

  metalBox([0.17, 0.03, 0.008], [0, 1.2, 0.221], GOLD, 0.25, group);
  // The slot is a dark strip and not a hole. Its face lies at 0.227, 0.002 before the gold plate,
  // so the plate doesn't cover it.
  box([0.15, 0.014, 0.006], [0, 1.2, 0.224], '#0d0b0a', 0, group);
  for (const [x, tall, lean] of [
    [-0.018, 0.13, 0.1],
    [0.026, 0.1, -0.14],
  ] as const) {
    // They lean out of the slot far enough to show stamp and address.
    const letter = new Group();
    // The small share of x in the depth sets the two letters 0.0044 apart, more than the 0.003 of
    // their paper, so they don't start in the same plane.
    letter.position.set(x, 1.196, 0.214 + x * 0.1);
    letter.rotation.set(0.62, 0, lean);
    group.add(letter);
    // Raised by half its height, the sheet has its lower edge at the group's origin and leans from
    // there.
    box([0.098, tall, 0.003], [0, tall / 2, 0], '#fffdf4', 0, letter);
    box([0.02, 0.022, 0.002], [0.034, tall - 0.018, 0.0015], '#c8453f', 0, letter);
    for (const line of [0.05, 0.062])
      box([0.05, 0.003, 0.002], [-0.01, tall - line + 0.014, 0.0015], '#8a8378', 0, letter);
  }
  picture(den, {
    size: [0.15, 0.04],
    pixels: [256, 64],
    at: [0, 1.1, 0.2245],
    parent: group,
    finish: 'polish',
    paint(context) {
      // The canvas has 256 by 64 pixels; after scaling, the drawing below works in units of 128 by
      // 32.
      context.scale(2, 2);
      context.fillStyle = GOLD;
      context.fillRect(0, 0, 128, 32);
      context.strokeStyle = 'rgba(42,28,8,.6)';
      context.strokeRect(2, 2, 124, 28);
      context.fillStyle = '#2a1c08';
      context.font = '800 18px Georgia, serif';
      context.textAlign = 'center';
      context.textBaseline = 'middle';
      // The last argument is the greatest width: a wider fallback font is squeezed to 116 units
      // and stays inside the border.
      context.fillText('GUESTBOOK', 64, 17, 116);
    },
  });

  // The flag lies nearly level until somebody has written.
  const flag = new Group();
  flag.position.set(0.152, 1.16, 0.1);
  // The flag's parts are laid out standing upright. This turn of about 74 degrees tips them
  // backwards; at 0 the flag would stand up.
  flag.rotation.x = -1.3;
  group.add(flag);
  metalCylinder(0.014, 0.03, [0, 0, 0], '#9aa1ab', 0.25, flag).rotation.z = Math.PI / 2;
  boxOf('polish', [0.008, 0.2, 0.02], [0.01, 0.09, 0], '#d8362b', flag);
  boxOf('polish', [0.01, 0.07, 0.075], [0.01, 0.165, 0.034], '#d8362b', flag, 0.004);
};
