/*
 * Builds a star projector for the floor and the sky it throws on the ceiling. The lamp is a half
 * sphere dotted with small lights; the sky is a separate subgroup with a disc of coloured points
 * and a painted nebula. The disc's size and random seed come from the item's place in the room. A
 * step enlisted with the den then turns both layers, shifts the nebula's hue and makes the stars
 * shimmer.
 */
import {
  AdditiveBlending,
  BufferGeometry,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  MeshBasicMaterial,
  PlaneGeometry,
  Points,
  PointsMaterial,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { radialFade } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import { GOLD } from '@/rooms/three/metals';
import { turned } from '@/rooms/three/shapes';
import { animated, hslColor, motionOf, softDot } from '../tools/motion';
import type { Piece } from '../tools/types';

/**
 * Height of the sky above the group's origin.
 */
const CEILING = 3.37;
/**
 * Number of points in the sky, whatever the size of the disc, so a smaller disc looks denser.
 */
const STARS = 300;

export const planetarium: Piece = (den) => (group, item, colour) => {
  const { box, cachedGeometry, cylinder, finish, halo, knob, mesh, metal, ownMaterial, track } = den;
  const base = turned([
    [0, 0],
    [0.24, 0],
    [0.25, 0.01],
    [0.25, 0.06],
    [0.235, 0.085],
    [0.18, 0.09],
    [0, 0.09],
  ]);
  mesh(base, finish('polish', '#1c1f27'), [0, 0, 0], group);
  for (const x of [-0.06, 0.06]) {
    const turn = cylinder(0.022, 0.026, 0.03, [x, 0.042, 0.25], GOLD, group);
    turn.rotation.x = Math.PI / 2;
    turn.material = metal(GOLD, 0.28);
  }
  box([0.004, 0.012, 0.004], [0, 0.06, 0.25], '#7fffd0', 0, group, false, true);
  const dome = ownMaterial('polish', '#2a3050');
  Object.assign(dome, { metalness: 0.4, emissiveIntensity: 0.28 });
  dome.emissive.set(colour);
  mesh(
    cachedGeometry('star dome', () => new SphereGeometry(0.17, 32, 14, 0, Math.PI * 2, 0, Math.PI / 2)),
    dome,
    [0, 0.1, 0],
    group,
  );
  // The upper ring follows the dome: 0.126 above its centre, a sphere of radius 0.17 is about
  // 0.114 wide, close to the ring's 0.112.
  for (const [radius, y] of [
    [0.176, 0.1],
    [0.112, 0.226],
  ] as const)
    mesh(
      cachedGeometry(`dome ring ${radius}`, () => new TorusGeometry(radius, 0.007, 8, 40)),
      metal(GOLD, 0.28),
      [0, y, 0],
      group,
    ).rotation.x = Math.PI / 2;
  knob(group, [0, 0.276, 0], 0.016);
  // A fixed seed gives the lamp the same pattern of lights each time it is built.
  const pins = seededRandom(11);
  for (let n = 0; n < 70; n++) {
    // The second angle is measured from the top and runs from 0.15 to 1.45, which leaves the knob
    // and the rim free. A radius of 0.171 puts the lights just outside the dome's 0.17.
    const [around, down] = [6.28 * pins(), 0.15 + 1.3 * pins()];
    const reach = 0.171 * Math.sin(down);
    mesh(
      cachedGeometry('pin light', () => new IcosahedronGeometry(0.0042, 0)),
      finish('glow', n % 5 ? '#e8ecff' : '#ffd9a8'),
      [reach * Math.cos(around), 0.1 + 0.171 * Math.cos(down), reach * Math.sin(around)],
      group,
    ).castShadow = false;
  }
  halo(group, [0, 0.22, 0], 1, colour, 0.5);

  const sky = new Group();
  sky.position.y = CEILING;
  group.add(sky);
  den.enlist(motionOf(den).overhead, sky);
  const half = den.light.half;
  // The disc takes what half leaves beyond the item's larger offset, between 0.8 and 2.6. With a
  // half of 5 and an item at x 3, z 1 it is 1.85; at x 4.5 only 0.35 would be left, and the
  // minimum of 0.8 wins.
  const reach = Math.min(2.6, Math.max(0.8, half - 0.15 - Math.max(Math.abs(item.x), Math.abs(item.z))));
  // The same place gives the same sky again. The nebula later draws from this generator too, so
  // adding or removing a call in the star loop changes its clouds as well.
  const random = seededRandom(7919 + Math.round(31 * item.x + 17 * item.z));
  const [at, tint]: number[][] = [[], []];
  for (let n = 0; n < STARS; n++) {
    // The square root spreads the stars evenly over the disc; a plain random distance would crowd
    // them at the centre.
    const [far, angle] = [reach * Math.sqrt(random()), 2 * Math.PI * random()];
    at?.push(far * Math.cos(angle), -0.02 * random(), far * Math.sin(angle));
    const bright = 0.55 + 0.45 * random();
    tint?.push(
      ...(random() > 0.7 ? [bright, 0.85 * bright, 0.6 * bright] : [0.8 * bright, 0.9 * bright, bright]),
    );
  }
  const dots = new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(at ?? [], 3))
    .setAttribute('color', new Float32BufferAttribute(tint ?? [], 3));
  // Light is added and no depth is written, so overlapping dots brighten each other and their
  // square edges cut nothing out.
  const shining = track(
    new PointsMaterial({
      map: softDot(den),
      size: 0.12,
      vertexColors: true,
      transparent: true,
      opacity: 0.8,
      blending: AdditiveBlending,
      depthWrite: false,
    }),
  );
  const stars = animated(new Points(track(dots), shining));
  stars.frustumCulled = false;
  sky.add(stars);

  const cloud = track(
    new MeshBasicMaterial({
      map: den.srgbTexture(256, 256, (context) => paintNebula(context, random)),
      transparent: true,
      opacity: 0.42,
      blending: AdditiveBlending,
      side: DoubleSide,
      depthWrite: false,
    }),
  );
  const nebula = animated(mesh(new PlaneGeometry(2.3 * reach, 2.3 * reach), cloud, [0, -0.03, 0], sky));
  // Turns the plane flat with its front towards the floor.
  nebula.rotation.x = Math.PI / 2;
  nebula.castShadow = false;

  const { h } = new Color(colour).getHSL({ h: 0, s: 0, l: 0 });
  den.enlist(motionOf(den).steps, (time) => {
    stars.rotation.y = 0.035 * time;
    // The plane faces down, so a negative angle turns it the same way as the stars, at about a
    // third of their speed.
    nebula.rotation.z = -0.012 * time;
    // The hue swings by 0.12 around the item's own while drifting slowly, one full round in 250
    // units of time.
    hslColor(h + 0.12 * Math.sin(0.05 * time) + 0.004 * time, 0.7, 0.5, cloud.color);
    shining.opacity = 0.8 + 0.15 * Math.sin(1.7 * time);
  });
};

/** Clouds along a band, as the Milky Way lies in the sky; white, since the lamp colours them. */
function paintNebula(context: CanvasRenderingContext2D, random: () => number) {
  context.globalCompositeOperation = 'lighter';
  for (let n = 0; n < 46; n++) {
    const along = (random() - 0.5) * 190;
    // The band is widest in the middle, up to 35 to either side, and narrows to about 9 at its
    // ends, where along reaches 95.
    const aside = (random() - 0.5) * 70 * (1 - Math.abs(along) / 130);
    const [x, y] = [128 + along * 0.8 - aside * 0.6, 128 + along * 0.6 + aside * 0.8];
    // Each cloud ends at least 2 pixels inside the circle that fits the canvas, so the square edge
    // of the plane never shows.
    const reach = Math.min(14 + 34 * random(), 126 - Math.hypot(x - 128, y - 128));
    if (reach < 4) continue;
    context.fillStyle = radialFade(
      context,
      [x, y],
      [0, reach],
      [
        [0, `rgba(${random() > 0.5 ? '255,220,255' : '190,230,255'},${0.1 + 0.16 * random()})`],
        [1, 'rgba(255,255,255,0)'],
      ],
    );
    context.fillRect(0, 0, 256, 256);
  }
}
