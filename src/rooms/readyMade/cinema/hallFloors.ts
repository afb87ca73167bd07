/*
 * Lays the hall's floor as one carpeted mesh: a flat part in front and seven curved tiers that
 * climb towards the back wall. `arc` supplies the curves around a common focus, and `layFloors`
 * uses them for the treads, the upright risers, the glowing edge tubes and the rows of baked
 * lamps. The curves share one number of steps, which lets points be joined by index alone.
 */
import {
  BufferGeometry,
  CatmullRomCurve3,
  Float32BufferAttribute,
  MeshStandardMaterial,
  TubeGeometry,
  Vector3,
} from 'three';
import {
  CINEMA_FOCUS_Z,
  CINEMA_HALL,
  CINEMA_TIER_DEPTH,
  CINEMA_TIER_RADIUS,
  CINEMA_TIER_RISE,
} from '@/core/rooms/cinemaPlaces';
import type { Spot } from '@/core/three/vec3';
import type { RoomKit } from '../kit/bakedRoomKit';
import type { BakedLamp } from '../light/glow';

const { halfWidth, halfDepth } = CINEMA_HALL;

/** Metres that the carpet's pattern takes before it repeats. */
const CARPET_METRES = 1.2;

/** Corners of one ring between two radii, cut off at the side walls. */
function arc(radius: number, steps = 40): [number, number][] {
  // Half the angle at which the ring meets the side walls. The limit of 1 keeps `asin` from
  // returning NaN when the radius is smaller than `halfWidth`.
  const half = Math.asin(Math.min(1, halfWidth / radius));
  return Array.from({ length: steps + 1 }, (_, j) => {
    const angle = -half + (2 * half * j) / steps;
    return [Math.sin(angle) * radius, CINEMA_FOCUS_Z + Math.cos(angle) * radius];
  });
}

/** The carpet, the tiers and their lit edges. */
export function layFloors(kit: RoomKit, baked: BakedLamp[]) {
  const map = kit.srgbTexture(512, 512, (context) => paintCarpet(context, kit.random));
  map.wrapS = map.wrapT = 1000;
  map.anisotropy = 8;
  const carpet = kit.track(new MeshStandardMaterial({ map, roughness: 1 }));
  const position: number[] = [];
  const index: number[] = [];
  // Adds a level strip between two curves. Both need equally many points, x must rise along them,
  // and `front` must have the smaller z, or the triangles face down.
  const sheet = (front: [number, number][], back: [number, number][], y: number) => {
    for (const [j, [x, z]] of front.entries()) {
      const at = position.length / 3;
      position.push(x, y, z, ...[(back[j] as [number, number])[0], y, (back[j] as [number, number])[1]]);
      // `at` is the front point just added and `at + 1` its partner behind. For j = 1 in the first
      // strip this gives 0, 1, 3 and 0, 3, 2.
      if (j) index.push(at - 2, at - 1, at + 1, at - 2, at + 1, at);
    }
  };
  const radius = (k: number) => CINEMA_TIER_RADIUS + CINEMA_TIER_DEPTH * k;
  const first = arc(radius(0));
  sheet(
    first.map(([x]) => [x, -halfDepth]),
    first,
    0,
  );
  for (let k = 0; k < 7; k++) {
    const inner = arc(radius(k));
    // The last tier has no next ring, so its rear points keep their x and go straight to the back
    // wall.
    sheet(inner, k < 6 ? arc(radius(k + 1)) : inner.map(([x]) => [x, halfDepth]), CINEMA_TIER_RISE * (k + 1));
  }
  const made = new BufferGeometry();
  made.setAttribute('position', new Float32BufferAttribute(position, 3));
  made.setAttribute(
    'normal',
    new Float32BufferAttribute(
      position.map((_, i) => (i % 3 === 1 ? 1 : 0)),
      3,
    ),
  );
  // Texture coordinates come from the position in metres, so the pattern runs on across tiers; x =
  // 6 is 5 repeats.
  made.setAttribute(
    'uv',
    new Float32BufferAttribute(
      position.flatMap((x, i) =>
        i % 3 ? [] : [x / CARPET_METRES, -(position[i + 2] as number) / CARPET_METRES],
      ),
      2,
    ),
  );
  made.setIndex(index);
  const floor = kit.mesh(made, carpet, [0, 0, 0]);
  Object.assign(floor.userData, { ground: true, detail: { grain: 'pile', repeat: 3 } });

  const glow = kit.material('#ffdcae', false, true);
  for (let k = 0; k < 7; k++) {
    const line = arc(radius(k) - 0.016);
    const riser = new BufferGeometry();
    // Pairs of points, lower then upper. In the middle of the row the riser stands 1 mm in front
    // of the tread's edge.
    const points = line.flatMap(([x, z]) => [
      x,
      CINEMA_TIER_RISE * k,
      z + 0.015,
      x,
      CINEMA_TIER_RISE * (k + 1),
      z + 0.015,
    ]);
    riser.setAttribute('position', new Float32BufferAttribute(points, 3));
    riser.setAttribute('uv', new Float32BufferAttribute(new Float32Array((points.length / 3) * 2), 2));
    riser.setIndex(
      line.flatMap((_, j) => (j ? [2 * j - 2, 2 * j - 1, 2 * j + 1, 2 * j - 2, 2 * j + 1, 2 * j] : [])),
    );
    riser.computeVertexNormals();
    kit.mesh(riser, kit.material('#5a3234', true), [0, 0, 0]).userData.lightStep = 0.9;
    // The tube's top stays 8 mm below the tread, just in front of the riser.
    const edge = new CatmullRomCurve3(
      line.map(([x, z]) => new Vector3(x, CINEMA_TIER_RISE * (k + 1) - 0.02, z - 0.012)),
    );
    kit.mesh(new TubeGeometry(edge, 80, 0.012, 4), glow, [0, 0, 0]);
    // Ten lamps per tier, at points 2 to 38 of 40, which is symmetrical about the middle.
    for (let j = 2; j < 40; j += 4) {
      const [x, z] = line[j] as Spot;
      baked.push({
        at: [x, CINEMA_TIER_RISE * (k + 1) - 0.04, z - 0.1],
        colour: '#ffb884',
        intensity: 0.34,
        range: 1.5,
        size: [0.8, 0.01, 0.02],
      });
    }
  }
}

/** Fans of gold thread on deep red, as picture palaces have them. */
function paintCarpet(c: CanvasRenderingContext2D, random: () => number) {
  c.scale(2, 2);
  c.fillStyle = '#58282d';
  c.fillRect(0, 0, 256, 256);
  // Half circles are painted from large to small, the first one filled as a ground. Fans centred
  // on x = 0 and 256 are cut by opposite edges and join up when the picture repeats.
  const fan = (x: number, y: number) => {
    for (const [r, colour, width] of [
      [62, '#4f1c23', 0],
      [61, '#8c6646', 1.6],
      [48, '#6c3638', 5],
      [36, '#8c6646', 1.2],
      [24, '#6c3638', 4],
      [11, '#8c6646', 1.2],
    ] as const) {
      c.beginPath();
      c.arc(x, y, r, Math.PI, 2 * Math.PI);
      if (width) {
        c.strokeStyle = colour;
        c.lineWidth = width;
        c.stroke();
      } else {
        c.fillStyle = colour;
        c.fill();
      }
    }
  };
  for (let row = 0; row <= 5; row++)
    for (let k = -1; k < 3; k++) fan(k * 128 + (row % 2 ? 128 : 64), row * 64 - 0.01);
  for (let i = 0; i < 2500; i++) {
    c.fillStyle = random() > 0.5 ? 'rgba(255,190,160,.07)' : 'rgba(20,0,6,.14)';
    // Drawn before y on purpose of order: each fleck takes colour, x and y from `random` in that
    // sequence.
    const x = random() * 256;
    c.fillRect(x, random() * 256, 2, 2);
  }
}
