/*
 * Paints the night sky on a canvas and hangs it inside a half sphere, with a separate moon and its
 * halo in front. The picture is built from back to front: gradient, pale band, stars, then two
 * rows of firs along the lower edge. Only the stars use the kit's random sequence; everything else
 * is laid out by sines. The group is returned without being added to the room, which is left to
 * the caller.
 */
import {
  BackSide,
  CircleGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  SphereGeometry,
  SRGBColorSpace,
} from 'three';
import { linearFade, radialFade } from '@/core/three/paint';
import type { RoomKit } from '../kit/bakedRoomKit';
import { haloes } from '../light/glow';

/** Painted in the units of a 1024 x 512 sky, on a canvas this many times finer, with round stars. */
const FINER = 3;

export function buildNightSky(kit: RoomKit): Group {
  const sky = new Group();
  const texture = kit.canvasTexture(
    1024 * FINER,
    (context) => {
      // From here on all measures are in 1024 x 512 units, whatever the canvas size.
      context.scale(FINER, FINER);
      context.fillStyle = linearFade(
        context,
        [0, 0, 0, 512],
        [
          [0, '#04070f'],
          [0.75, '#0b1a2a'],
          [1, '#14303a'],
        ],
      );
      context.fillRect(0, 0, 1024, 512);
      // A pale band of far stars gives the dark a direction.
      for (let i = 0; i < 90; i++) {
        const x = (i / 90) * 1024;
        // The slow wave makes one full turn over the width, so the band's two ends meet at nearly
        // the same height where the picture closes.
        const y = 190 + 120 * Math.sin((i / 90) * Math.PI * 2 + 1) + 14 * Math.sin(i * 5.1);
        // Patches are 30 to 62 units in radius but only about 11 apart, so many faint layers add
        // up to an even band.
        const size = 46 + 16 * Math.sin(i * 2.3);
        context.fillStyle = radialFade(
          context,
          [x, y],
          [0, size],
          [
            [0, 'rgba(120,140,190,.05)'],
            [1, 'rgba(120,140,190,0)'],
          ],
        );
        context.fillRect(x - size, y - size, size * 2, size * 2);
      }
      for (let i = 0; i < 420; i++) {
        const bright = 0.3 + 0.7 * kit.random();
        // Stars stop at 400, well above the tallest firs, which begin at 468.
        const [x, y] = [1024 * kit.random(), 400 * kit.random()];
        context.fillStyle = `rgba(223,232,255,${bright})`;
        context.beginPath();
        // Near the top of the dome the picture is squeezed sideways; wider stars come out round.
        const squeeze = Math.min(6, 1 / Math.max(0.12, Math.sin((y / 512) * (Math.PI / 2))));
        // The cube keeps most stars small: brightness 0.3 gives a radius of 0.27, full brightness
        // 0.68. The width is also about halved, because 1024 units go round 360 degrees while 512
        // cover only 90.
        const radius = 0.26 + 0.42 * bright ** 3;
        context.ellipse(x, y, radius * squeeze * 0.55, radius, 0, 0, 2 * Math.PI);
        context.fill();
      }
      // Far firs close the horizon, two rows deep.
      for (const [count, tall, colour] of [
        [150, 44, '#0d2226'],
        [110, 30, '#081518'],
      ] as const) {
        // The taller, lighter row is painted first, so the lower and darker one stands in front of
        // it.
        context.fillStyle = colour;
        // A solid strip closes the gaps between the trunks; what reaches below the canvas is cut
        // off.
        context.fillRect(0, 512 - tall * 0.45, 1024, 60);
        for (let i = 0; i < count; i++) {
          const x = ((i + 0.6 * Math.sin(i * 7.7)) / count) * 1024;
          const top = 512 - tall * (0.7 + 0.3 * Math.sin(i * 12.9898));
          const wide = 5.5 + 2 * Math.sin(i * 4.1);
          context.beginPath();
          context.moveTo(x, top);
          // Goes down the right side, out to the tip of each branch and back in towards the trunk.
          // The second loop climbs the left side in reverse order, so that the outline closes
          // without crossing itself.
          for (let k = 1; k <= 4; k++) {
            const y = top + ((512 - top) * k) / 4;
            context.lineTo(x + (wide * k) / 4, y);
            context.lineTo(x + (wide * k) / 7, y);
          }
          for (let k = 4; k >= 1; k--) {
            const y = top + ((512 - top) * k) / 4;
            context.lineTo(x - (wide * k) / 7, y);
            context.lineTo(x - (wide * k) / 4, y);
          }
          context.fill();
        }
      }
    },
    512 * FINER,
  );
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 4;
  // Only the upper half of a sphere, seen from within, hence the back side. It leaves no depth, so
  // it can't hide things drawn after it.
  const dome = new Mesh(
    kit.track(new SphereGeometry(110, 32, 16, 0, 2 * Math.PI, 0, Math.PI / 2)),
    kit.track(new MeshBasicMaterial({ map: texture, side: BackSide, fog: false, depthWrite: false })),
  );
  // Last, so that only the sky that shows is painted.
  dome.renderOrder = 2;
  sky.add(dome);

  const face = kit.srgbTexture(128, 128, (context) => {
    context.fillStyle = '#e9eef8';
    context.fillRect(0, 0, 128, 128);
    for (const [x, y, r, a] of [
      [46, 44, 20, 0.2],
      [74, 62, 15, 0.16],
      [52, 84, 17, 0.14],
      [88, 36, 8, 0.14],
      [90, 92, 10, 0.12],
    ] as const) {
      // Beyond r the gradient is fully transparent, so filling the whole canvas changes only the
      // spot.
      context.fillStyle = radialFade(
        context,
        [x, y],
        [0, r],
        [
          [0, `rgba(120,135,165,${a * 2})`],
          [1, 'rgba(120,135,165,0)'],
        ],
      );
      context.fillRect(0, 0, 128, 128);
    }
  });
  const moon = new Mesh(
    kit.track(new CircleGeometry(3.2, 48)),
    kit.track(new MeshBasicMaterial({ map: face, color: '#cfd6e6', fog: false })),
  );
  // About 100 m from the middle, so it stays inside the dome's 110 m. The disc faces along its own
  // z axis, which lookAt turns towards the fire, and the halo sits a metre nearer.
  moon.position.set(-40, 45, -80);
  moon.lookAt(0, 0, 0);
  sky.add(moon, haloes([{ at: [-39.6, 44.6, -79.2], size: 30, colour: '#9fb6e6', strength: 0.35 }]));
  return sky;
}
