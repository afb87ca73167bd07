import { AdditiveBlending, type Group, MeshBasicMaterial, PlaneGeometry } from 'three';
import { linearFade } from '@/core/three/paint';
import type { DenTools } from '../tools/types';

/** Where the sun's rays go while they fall by one metre, in the room's x and z. */
const RAY = [7 / 8, -11 / 8] as const;
/** Heights between which the panes let light through, lower ones first. */
const PANES = [
  [0.85, 1.82],
  [1.88, 2.56],
] as const;

/**
 * The window drawn in light on the floor, slanting as the sun does; at night the moon draws it faintly. The
 * engine's own sun falls on the same place, but alone it is lost under the lamps.
 * `wall` looks into the room along its z, with the window's middle at x.
 */
export function sunPatch(den: DenTools, wall: Group, turn: number, x: number, width: number, night: boolean) {
  const [rayX, rayZ] = [
    RAY[0] * Math.cos(turn) - RAY[1] * Math.sin(turn),
    RAY[0] * Math.sin(turn) + RAY[1] * Math.cos(turn),
  ];
  // The wall's own axes are turned half round against its frame.
  const [aside, deep] = [-rayX, -rayZ];
  if (deep <= 0.1) return;
  const [wide, long] = [width + Math.abs(aside) * 2.7 + 0.4, 2.7 * deep];
  const middle = x + aside * 1.35;
  // Few pixels: the texture filter gives the soft edge that a real sun has.
  const scale = 40;
  const light = den.srgbTexture(Math.round(wide * scale), Math.round(long * scale), (context) => {
    context.fillStyle = '#000000';
    context.fillRect(0, 0, wide * scale, long * scale);
    for (const [low, high] of PANES)
      for (let pane = 0; pane < 4; pane++) {
        const from = x - width / 2 + (pane * width) / 4 + 0.025;
        const to = from + width / 4 - 0.05;
        context.fillStyle = linearFade(
          context,
          [0, 0, 0, long * scale],
          [
            [0, '#ffffff'],
            [1, '#6b5a45'],
          ],
        );
        context.beginPath();
        for (const [along, height] of [
          [from, low],
          [to, low],
          [to, high],
          [from, high],
        ] as const)
          context.lineTo((along + aside * height - middle + wide / 2) * scale, deep * height * scale);
        context.fill();
      }
  });
  const patch = den.mesh(
    new PlaneGeometry(wide, long),
    den.track(
      new MeshBasicMaterial({
        map: light,
        color: night ? '#8fa8ea' : '#ffdfae',
        transparent: true,
        opacity: night ? 0.05 : 0.3,
        blending: AdditiveBlending,
        depthWrite: false,
      }),
    ),
    [middle, 0.0248, long / 2],
    wall,
  );
  patch.rotation.x = -Math.PI / 2;
  patch.castShadow = false;
}
