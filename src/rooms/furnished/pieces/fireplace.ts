/*
 * Builds a brick fireplace with a burning fire, a dressed mantel, a log basket and a stand of
 * tools. The masonry goes up first, then the dark lining of the opening and the hearth, then the
 * mantel and what stands on it. Nearly everything is placed straight in the group by absolute
 * coordinates, so parts that touch depend on each other's numbers. The three masonry blocks share
 * one brick material, and their texture coordinates are rewritten from their position so that the
 * pattern runs through.
 */
import { type BufferAttribute, Group, RepeatWrapping } from 'three';
import { OLD_BRASS } from '@/rooms/three/metals';
import { paintBricks } from '../painters/bricks';
import { buildFire } from '../tools/buildFire';
import type { Piece } from '../tools/types';

export const fireplace: Piece = (den) => (group, _item, colour) => {
  const { box, cylinder, ellipsoid, finish, halo, ownMaterial, shade, srgbTexture, track, woodBox } = den;
  const brick = ownMaterial('plain');
  // One painting serves as both colour and relief, so the wrapping and repeat set below hold for
  // both and the joints stay aligned.
  brick.map = brick.bumpMap = srgbTexture(512, 512, (context) => paintBricks(context, colour, den.random));
  brick.map.wrapS = brick.map.wrapT = RepeatWrapping;
  // Texture coordinates are in units of the room, so one copy of the painting covers 1 / 1.25 =
  // 0.8 across and 1 / 1.6 = 0.625 up.
  brick.map.repeat.set(1.25, 1.6);
  brick.bumpScale = 2.5;
  brick.roughness = 0.95;
  brick.envMap = null;
  const masonry = (size: [number, number, number], at: [number, number, number]) => {
    const part = box(size, at, colour, 0, group);
    // Each part needs its own copy, because the coordinates written below depend on where it
    // stands: the two piers have the same size but different bricks.
    part.geometry = track(part.geometry.clone());
    // Courses run on across the parts, as if laid together.
    const [uv, position, normal] = ['uv', 'position', 'normal'].map((name) =>
      part.geometry.getAttribute(name),
    ) as [BufferAttribute, BufferAttribute, BufferAttribute];
    for (let i = 0; i < uv.count; i++) {
      // The normal tells which way a face looks. Side faces run along z, others along x; top and
      // bottom faces take z for the second direction, since their height does not vary.
      const [nx, ny] = [Math.abs(normal.getX(i)), Math.abs(normal.getY(i))];
      // The left pier ends at 0.21 - 0.69 = -0.48 and the lintel begins at -0.48 + 0, so both have
      // the same coordinate at the joint and the bricks continue.
      uv.setXY(
        i,
        nx > 0.5 ? position.getZ(i) + 0.3 : position.getX(i) + at[0],
        ny > 0.5 ? position.getZ(i) : position.getY(i) + at[1],
      );
    }
    part.material = brick;
  };
  masonry([0.42, 1.3, 0.55], [-0.69, 0.65, 0]);
  masonry([0.42, 1.3, 0.55], [0.69, 0.65, 0]);
  // Spans the 0.96 between the piers, whose inner faces are at -0.48 and 0.48, and ends level with
  // them at 1.3.
  masonry([0.96, 0.32, 0.55], [0, 1.14, 0]);
  // A row of upright bricks carries the opening.
  for (let n = -6; n <= 6; n++)
    box(
      [0.066, 0.15, 0.03],
      [n * 0.0735, 1.045 - 0.0016 * n * n + 0.02, 0.275],
      shade('#9a5a40', 0.8 + 0.3 * den.random()),
      0,
      group,
    );

  // The lining hides the inner brick faces: back, two sides, ceiling and floor, all dark so that
  // the fire stands out.
  box([0.96, 1, 0.04], [0, 0.5, -0.25], '#2a1a12', 0, group);
  for (const x of [-0.47, 0.47]) box([0.03, 0.98, 0.5], [x, 0.5, -0.01], '#1c120d', 0, group);
  box([0.96, 0.02, 0.5], [0, 0.985, -0.01], '#120b08', 0, group);
  box([0.96, 0.02, 0.5], [0, 0.105, 0], '#3a332d', 0, group);
  for (const x of [-0.86, -0.29, 0.29, 0.86])
    box(
      [0.56, 0.1, 0.95],
      [x * 0.92, 0.05, 0.15],
      shade('#8d8378', 1 + 0.08 * Math.sin(x * 9)),
      0.014,
      group,
    );

  woodBox([2.15, 0.09, 0.42], [0, 1.375, 0.03], '#6b4a30', group, 0.012);
  woodBox([2.02, 0.04, 0.36], [0, 1.315, 0.02], '#4a3020', group, 0.01);
  for (const x of [-0.8, 0.8]) woodBox([0.12, 0.16, 0.12], [x, 1.22, 0.31], '#5a3d27', group, 0.012);

  // The upper face of the mantel beam, 1.375 + 0.045. Things on the mantel are measured from here,
  // so it must change along with the beam.
  const top = 1.42;
  const frame = new Group();
  frame.position.set(-0.7, top, -0.02);
  // The negative turn about x leans the picture back; its layers are laid out upright inside the
  // frame group.
  frame.rotation.set(-0.12, 0.15, 0);
  group.add(frame);
  woodBox([0.3, 0.36, 0.025], [0, 0.18, 0], '#d9a441', frame);
  // Each layer of the picture reaches a little further forward than the one behind it, so none
  // flickers or disappears.
  box([0.24, 0.3, 0.004], [0, 0.18, 0.0125], '#efe1c6', 0, frame);
  ellipsoid([0.02, 0.2, 0.013], [0.06, 0.06, 0.003], '#d9694a', frame);
  box([0.18, 0.06, 0.004], [0, 0.1, 0.0135], '#4f7d6a', 0, frame);
  ellipsoid([0.68, top + 0.09, 0], [0.068, 0.09, 0.068], '#2f5a52', group);
  cylinder(0.034, 0.026, 0.05, [0.68, top + 0.19, 0], '#3b6d63', group);
  for (const [n, bloom] of ['#e9b9a0', '#f3dfc0', '#c9604a'].entries()) {
    // Leans of -0.22, 0 and 0.22 fan the stems out; the outer blooms also sit 0.02 lower.
    const lean = (n - 1) * 0.22;
    cylinder(0.003, 0.003, 0.26, [0.68 + lean * 0.12, top + 0.3, 0], '#5f7d4a', group).rotation.z = -lean;
    for (let petal = 0; petal < 5; petal++)
      ellipsoid(
        [
          0.68 + lean * 0.27 + 0.018 * Math.cos(petal * 1.26),
          top + 0.43 - 0.02 * Math.abs(n - 1),
          0.018 * Math.sin(petal * 1.26),
        ],
        [0.017, 0.021, 0.017],
        bloom,
        group,
      );
  }
  for (const [x, tall] of [
    [0.4, 0.16],
    [0.5, 0.11],
  ] as const) {
    cylinder(0.034, 0.038, 0.012, [x, top + 0.006, 0.02], OLD_BRASS, group);
    cylinder(0.023, 0.025, tall, [x, top + tall / 2, 0.02], '#f6e3c0', group);
    // The flame's half height equals its offset of 0.022, so it starts right at the top of the
    // candle.
    ellipsoid([x, top + tall + 0.022, 0.02], [0.008, 0.022, 0.008], '#ffb347', group, false, true);
  }
  // One glow midway serves both candles.
  halo(group, [0.45, top + 0.17, 0.05], 0.34, '#ffa04a', 0.45);
  cylinder(0.07, 0.07, 0.01, [0.2, top + 0.07, -0.03], OLD_BRASS, group).rotation.x = 1.4;
  // Books 0.03 thick are stacked every 0.031; each is shorter than the one below and turned a
  // little further.
  for (const [n, cover] of ['#6e3d5c', '#d9c7a3', '#2f5a4a'].entries())
    box([0.2 - 0.015 * n, 0.03, 0.15], [-0.36, top + 0.016 + 0.031 * n, 0.02], cover, 0, group).rotation.y =
      0.15 * n - 0.1;

  for (const x of [-0.27, 0.27]) {
    box([0.025, 0.03, 0.42], [x, 0.135, 0.02], '#1a1a1a', 0, group);
    cylinder(0.012, 0.014, 0.16, [x, 0.2, 0.23], '#1a1a1a', group);
    ellipsoid([x, 0.295, 0.23], [0.02, 0.022, 0.02], OLD_BRASS, group);
  }
  box([0.54, 0.016, 0.016], [0, 0.19, 0.225], '#1a1a1a', 0, group);
  buildFire(den, group, [0, 0.1, 0.02], 0.9);

  const basket = cylinder(0.2, 0.165, 0.26, [1.27, 0.13, 0.12], '#8a6a44', group);
  basket.material = finish('knit', '#a9855a');
  // A dark disc just under the rim makes the solid cylinder look hollow.
  cylinder(0.185, 0.185, 0.01, [1.27, 0.245, 0.12], '#2a1d14', group);
  for (const [x, z, lean] of [
    [1.2, 0.1, 0.2],
    [1.32, 0.07, -0.15],
    [1.28, 0.2, 0.05],
  ] as const) {
    const log = cylinder(0.05, 0.055, 0.42, [x, 0.33, z], '#9a7a60', group);
    log.material = finish('log', '#ffffff');
    log.rotation.set(0.12, 0, lean);
    // The pale cut face follows the tilted end of the log. Half the length, 0.21, times the sine
    // of the lean moves it sideways, and 0.21 * sin(0.12) = 0.025 moves it forward. Changing the
    // length or the tilt means changing these too.
    const cut = cylinder(
      0.046,
      0.046,
      0.006,
      [x - Math.sin(lean) * 0.21, 0.33 + 0.2115, z + 0.025],
      '#d9b98a',
      group,
    );
    // Must repeat the rotation of the log, or the face would not lie flat on its end.
    cut.rotation.set(0.12, 0, lean);
  }
  cylinder(0.1, 0.11, 0.02, [-1.22, 0.01, 0.08], '#1a1a1a', group);
  cylinder(0.008, 0.008, 0.66, [-1.22, 0.34, 0.08], '#1a1a1a', group);
  box([0.17, 0.014, 0.014], [-1.22, 0.66, 0.08], '#1a1a1a', 0, group);
  for (const [n, x] of [-1.295, -1.145].entries()) {
    cylinder(0.005, 0.005, 0.56, [x, 0.37, 0.09], '#26221f', group);
    ellipsoid([x, 0.665, 0.09], [0.012, 0.02, 0.012], OLD_BRASS, group);
    // Index 0 counts as false: the first tool gets a small hook, the second a broad blade.
    if (n) box([0.08, 0.1, 0.012], [x, 0.12, 0.09], '#26221f', 0, group);
    else box([0.05, 0.012, 0.012], [x + 0.02, 0.1, 0.09], '#26221f', 0, group);
  }
};
