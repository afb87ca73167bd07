/*
 * Makes the shapes of fish, jellyfish, stones and water plants, and a shader addition that lets
 * water move them. Fish and plants carry their colours in their points, so many small parts can be
 * merged into one mesh and the sources disposed of. Arms, weed and leaves all start as a `ribbon`
 * hanging from y 0. Weed and leaves turn it upright, and `sway` takes that same y 0 as the place
 * that stays still.
 */
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  IcosahedronGeometry,
  LatheGeometry,
  type Material,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  Vector2,
  Vector3,
} from 'three';
import { mergeGeometries, mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { clamp } from '@/core/numbers';

/**
 * Sizes in the shape are fractions of `length`, so one outline serves every species. `fan` picks
 * the rounded tail over the forked one.
 */
interface Species {
  length: number;
  tail: string;
  fin: string;
  fan: boolean;
  middle: string;
  /**
   * Used along belly and back, and on the far end of the tail.
   */
  edge: string;
  /** Colour of the skin where it differs: `along` runs from tail to nose, `up` from belly to back. */
  marks: (along: number, up: number) => string | undefined;
}

/**
 * `width` is the whole band, half of it to each side of `at`.
 */
const band = (along: number, at: number, width: number) => Math.abs(along - at) < width / 2;

export const FISH_SPECIES = {
  clown: {
    length: 0.125,
    tail: '#ff8a2a',
    fin: '#ff7a1a',
    fan: true,
    middle: '#ff6f10',
    edge: '#ffa24a',
    marks(along) {
      // White is tested before the wider dark band, so only a rim of 0.025 stays dark on each
      // side. At 0.78 the distance to 0.72 is 0.06: outside the white 0.05, inside the dark 0.075.
      for (const [at, width] of [
        [0.72, 0.1],
        [0.45, 0.12],
        [0.14, 0.06],
      ] as const) {
        if (band(along, at, width)) return '#fbfbf6';
        if (band(along, at, width + 0.05)) return '#1b1008';
      }
    },
  },
  tang: {
    length: 0.13,
    tail: '#ffd21f',
    fin: '#1a3ea8',
    fan: false,
    middle: '#1f5fe0',
    edge: '#3a82ff',
    // The middle of the band rises and falls along the body: at `along` 0.5 it lies near 0.83, so
    // the dark runs from about 0.67 to 0.99.
    marks: (along, up) =>
      band(up, 0.35 + 0.5 * Math.sin(along * 2.6), 0.32) && along > 0.12 && along < 0.74
        ? '#0a1230'
        : undefined,
  },
  yellow: {
    length: 0.115,
    tail: '#ffd21f',
    fin: '#ffe45a',
    fan: false,
    middle: '#ffd21f',
    edge: '#fff0a0',
    marks: (along) => (band(along, 0.9, 0.03) ? '#ffffff' : undefined),
  },
  gold: {
    length: 0.15,
    tail: '#ff8c3a',
    fin: '#ff9a4a',
    fan: true,
    middle: '#ff6a1f',
    edge: '#ffb066',
    marks: (along, up) =>
      (Math.hypot((along - 0.62) * 2.2, up - 0.6) < 0.42 && up > 0.3) || (along < 0.3 && up < -0.2)
        ? '#fff3e6'
        : undefined,
  },
  tetra: {
    length: 0.06,
    tail: '#8fa3bf',
    fin: '#7f93ad',
    fan: false,
    middle: '#46566f',
    edge: '#93a4bd',
    // The two stripes meet at `up` -0.125, the lower edge of the first and the upper edge of the
    // second.
    marks: (along, up) =>
      band(up, 0.15, 0.55) && along > 0.14 && along < 0.9
        ? '#18dcff'
        : band(up, -0.35, 0.45) && along < 0.55
          ? '#ff2b2b'
          : undefined,
  },
} as const satisfies Record<string, Species>;

/**
 * Radius and place from tail to nose, both as fractions of the length. Radius 0 at both ends
 * closes the body.
 */
const SPINDLE = [
  [0, 0],
  [0.05, 0.05],
  [0.1, 0.2],
  [0.16, 0.42],
  [0.2, 0.6],
  [0.19, 0.76],
  [0.13, 0.9],
  [0.05, 0.98],
  [0, 1],
] as const;

/**
 * Scratch colour shared by the functions below; its value must be copied out before the next
 * point.
 */
const hold = new Color();
function tinted(made: BufferGeometry, colourAt: (point: Vector3) => string): BufferGeometry {
  // Merging needs all parts indexed or none, and the eyes come without an index. The result can
  // therefore be another geometry than the one passed in.
  const shape = made.index ? made.toNonIndexed() : made;
  const at = shape.getAttribute('position');
  const colours = new Float32Array(at.count * 3);
  const point = new Vector3();
  for (let i = 0; i < at.count; i++)
    hold.set(colourAt(point.fromBufferAttribute(at, i))).toArray(colours, i * 3);
  shape.setAttribute('color', new BufferAttribute(colours, 3));
  return shape;
}

/**
 * A flat outline through the points, scaled by `size`. The lists repeat their first point at the
 * end to close the curve.
 */
const sheet = (points: readonly (readonly [number, number])[], size: number) => {
  const shape = new Shape();
  const [[x, y], ...rest] = points as readonly [readonly [number, number], ...(readonly [number, number])[]];
  shape.moveTo(x * size, y * size);
  shape.splineThru(rest.map(([a, b]) => new Vector2(a * size, b * size)));
  return new ShapeGeometry(shape, 6);
};

/** One fish with its nose towards +x, in two parts: the tail beats, the body does not. */
export function fishShape(species: Species) {
  const { length, tail, fin, fan, middle, edge, marks } = species;
  const profile = SPINDLE.map(([radius, along]) => new Vector2(radius * length, (along - 0.5) * length));
  // More rings than the outline has: the bands of the skin live in the points.
  const smooth: Vector2[] = [];
  // Small fish get fewer points, as they are seen less closely in detail.
  const rings = length > 0.1 ? 34 : 16;
  for (let n = 0; n <= rings; n++) {
    const place = (n / rings) * (profile.length - 1);
    // The last ring has place 8, which would look for a tenth point; held at 7, it blends fully
    // into the ninth.
    const from = Math.min(profile.length - 2, Math.floor(place));
    smooth.push((profile[from] as Vector2).clone().lerp(profile[from + 1] as Vector2, place - from));
  }
  // The lathe turns round y, so the quarter turn brings the nose to +x. Halving z then makes the
  // fish flat-sided.
  const body = new LatheGeometry(smooth, length > 0.1 ? 16 : 10).rotateZ(-Math.PI / 2).scale(1, 1, 0.5);
  const parts = [
    tinted(body, ({ x, y }) => {
      // Undoes the centring of the profile: x 0 is `along` 0.5. `up` reaches 1 where the body is
      // thickest, at radius 0.2.
      const along = x / length + 0.5;
      const up = y / (0.2 * length);
      return marks(along, up) ?? (Math.abs(up) > 0.62 ? edge : middle);
    }),
  ];
  // The lower edge dips into the body, so no gap shows: at x 0.2 the fin starts at 0.16, where the
  // body reaches about 0.19.
  const back = sheet(
    [
      [-0.24, 0.12],
      [-0.16, 0.3],
      [0.02, 0.31],
      [0.2, 0.16],
      [0, 0.12],
      [-0.24, 0.12],
    ],
    length,
  );
  const under = sheet(
    [
      [-0.22, -0.1],
      [-0.18, -0.24],
      [-0.02, -0.2],
      [0.02, -0.14],
      [-0.22, -0.1],
    ],
    length,
  );
  parts.push(
    tinted(back, () => fin),
    tinted(under, () => fin),
  );
  for (const side of [-1, 1]) {
    const small = sheet(
      [
        [0, 0],
        [-0.2, 0.05],
        [-0.2, -0.07],
        [0, 0],
      ],
      length,
    );
    // Turned before it is moved, so the fin swings on its root; the sign of `side` sends the free
    // end outwards on both flanks.
    small.rotateY(side * 0.6).translate(0.16 * length, -0.06 * length, side * 0.095 * length);
    parts.push(tinted(small, () => fin));
    // The dark ball is smaller but sits farther out: it ends at 0.126 of the length and the white
    // one at 0.12, so the pupil shows.
    for (const [size, out, colour] of [
      [0.045, 0.075, '#f4f1e8'],
      [0.028, 0.098, '#0a0a0c'],
    ] as const)
      parts.push(
        tinted(
          new IcosahedronGeometry(size * length, length > 0.1 ? 1 : 0).translate(
            0.31 * length,
            0.05 * length,
            side * out * length,
          ),
          () => colour,
        ),
      );
  }
  // The root lies just ahead of x 0, so turning the tail about its own origin beats it there.
  // Whoever places it must move it to the end of the body.
  const fork = fan
    ? ([
        [0.04, 0],
        [-0.2, 0.2],
        [-0.55, 0.3],
        [-0.62, 0],
        [-0.55, -0.3],
        [-0.2, -0.2],
        [0.04, 0],
      ] as const)
    : ([
        [0.04, 0],
        [-0.2, 0.13],
        [-0.5, 0.33],
        [-0.3, 0],
        [-0.5, -0.33],
        [-0.2, -0.13],
        [0.04, 0],
      ] as const);
  // Takes ownership of the parts: they are disposed of once their points are copied.
  const plain = (list: BufferGeometry[]) => {
    const made = mergeGeometries(list);
    for (const part of list) part.dispose();
    return made;
  };
  return {
    body: plain(parts),
    tail: plain([tinted(sheet(fork, length), ({ x }) => (x < -0.4 * length ? edge : tail))]),
  };
}

/** Bell with its frills, and the arms that trail below it. Both hang from the origin. */
export function jellyShape(random: () => number) {
  const bell = new SphereGeometry(0.07, 24, 10, 0, Math.PI * 2, 0, Math.PI * 0.56).scale(1, 0.8, 1);
  const arms: BufferGeometry[] = [];
  for (let n = 0; n < 18; n++) {
    // Four broad arms stand a quarter turn apart; the other fourteen share the full circle. Only
    // those fourteen draw a random number.
    const oral = n < 4;
    const [wide, long] = oral ? [0.02, 0.15] : [0.0045, 0.12 + 0.07 * random()];
    const angle = oral ? (n * Math.PI) / 2 : (n * Math.PI * 2) / 14;
    const out = oral ? 0.016 : 0.06;
    const strip = ribbon(wide, long);
    strip.rotateY(angle + 0.8).translate(Math.cos(angle) * out, -0.01, Math.sin(angle) * out);
    arms.push(strip);
  }
  const trailing = mergeGeometries(arms);
  for (const arm of arms) arm.dispose();
  return { bell, trailing };
}

/** A pointed strip that hangs from y 0, cut into steps so that a wave can run down it. */
function ribbon(wide: number, long: number) {
  const steps = 7;
  const position: number[] = [];
  const index: number[] = [];
  for (let n = 0; n <= steps; n++) {
    // The small remainder keeps the tip from closing into triangles without area.
    const half = (wide / 2) * (1 - n / steps) + 0.0008;
    position.push(-half, (-long * n) / steps, 0, half, (-long * n) / steps, 0);
    // Each row after the first joins the one above with two triangles; for n 1 these are 0, 1, 2
    // and 1, 3, 2.
    if (n) index.push(2 * n - 2, 2 * n - 1, 2 * n, 2 * n - 1, 2 * n + 1, 2 * n);
  }
  const made = new BufferGeometry();
  made.setAttribute('position', new BufferAttribute(new Float32Array(position), 3));
  made.setIndex(index);
  made.computeVertexNormals();
  return made;
}

/** A lumpy stone of about one metre, to be scaled. */
export function rock(random: () => number) {
  const raw = new IcosahedronGeometry(1, 2);
  // Points are joined only if all their attributes agree, so normals and uv have to go first.
  // Unjoined corners would each get their own random shift and tear the stone open.
  for (const name of ['normal', 'uv']) raw.deleteAttribute(name);
  const stone = mergeVertices(raw, 1e-4);
  raw.dispose();
  const at = stone.getAttribute('position');
  for (let i = 0; i < at.count; i++) {
    const [x, y, z] = [at.getX(i), at.getY(i), at.getZ(i)];
    const out = 1 + 0.09 * (Math.sin(5 * x + 1) + Math.cos(6 * y + 3 * z)) + 0.07 * (random() - 0.5);
    at.setXYZ(i, x * out * 1.25, y * out * 0.7, z * out);
  }
  // Separate triangles again, so each face gets its own normal and the stone looks chipped.
  const flat = stone.toNonIndexed();
  stone.dispose();
  flat.computeVertexNormals();
  return flat;
}

/** Blades of weed that grow from y 0; the water moves them in the shader, so a whole clump is one draw. */
export function weed(count: number, height: number, colour: string, random: () => number) {
  const blades: BufferGeometry[] = [];
  const [deep, light] = [new Color(colour).multiplyScalar(0.45), new Color(colour).multiplyScalar(1.35)];
  for (let n = 0; n < count; n++) {
    const long = height * (0.7 + 0.5 * random());
    // The ribbon hangs, so half a turn makes it grow upwards from y 0.
    const blade = ribbon(0.02, long).rotateX(Math.PI);
    const at = blade.getAttribute('position');
    const colours = new Float32Array(at.count * 3);
    const lean = (random() - 0.5) * 0.12;
    for (let i = 0; i < at.count; i++) {
      const up = at.getY(i) / long;
      // The lean grows with the square of the height: none at the root, at most 0.06 at the tip.
      // `n` shifts the ripple so that blades differ.
      at.setX(i, at.getX(i) + lean * up * up + 0.008 * Math.sin(up * 7 + n));
      hold.lerpColors(deep, light, clamp(up, 0, 1)).toArray(colours, i * 3);
    }
    blade.setAttribute('color', new BufferAttribute(colours, 3));
    // Turning comes before moving, so each blade turns about its own root.
    blade.rotateY(3 * random()).translate(0.09 * (random() - 0.5), 0, 0.06 * (random() - 0.5));
    blades.push(blade);
  }
  const made = mergeGeometries(blades);
  for (const blade of blades) blade.dispose();
  return made;
}

const LEAVES = 7;

/** Broad, pointed leaves that lean out from one root. */
export function leafyPlant(colour: string) {
  const [deep, light] = [new Color(colour).multiplyScalar(0.4), new Color(colour).multiplyScalar(0.85)];
  const leaves = Array.from({ length: LEAVES }, (_, n) => {
    const leaf = ribbon(0.07, 0.3).rotateX(Math.PI);
    const at = leaf.getAttribute('position');
    const colours = new Float32Array(at.count * 3);
    for (let i = 0; i < at.count; i++) {
      // A height even slightly below 0 would give NaN under the broken power below.
      const up = clamp(at.getY(i) / 0.3, 0, 1);
      // Only the side of each point is kept from the ribbon. The half width goes from 0.003 at the
      // root to 0.037 at about 42% of the height, and back.
      at.setX(i, Math.sign(at.getX(i)) * (0.003 + 0.034 * Math.sin(Math.PI * up ** 0.8)));
      hold.lerpColors(deep, light, up).toArray(colours, i * 3);
    }
    leaf.setAttribute('color', new BufferAttribute(colours, 3));
    // Leaning first and turning afterwards spreads the leaves round the root. Three slants take
    // turns: 0.35, 0.45 and 0.55.
    return leaf.rotateX(0.35 + 0.1 * (n % 3)).rotateY((n / LEAVES) * 2 * Math.PI);
  });
  const made = mergeGeometries(leaves);
  for (const leaf of leaves) leaf.dispose();
  return made;
}

/**
 * Bends a mesh as water would: more the farther a point is from its root at y 0. Returns what moves it.
 * It adds to the room's own shader, which must stay.
 */
export function sway(material: Material, strength: number) {
  // The shader holds this very object, so changing its value moves the mesh without a new compile.
  const time = { value: 0 };
  const dressed = material.onBeforeCompile;
  material.onBeforeCompile = (shader, renderer) => {
    dressed(shader, renderer);
    shader.uniforms.swayTime = time;
    // The addition follows the include because `transformed` is declared there. `toFixed` also
    // writes a whole number with a decimal point, as a GLSL float needs.
    shader.vertexShader = `uniform float swayTime;\n${shader.vertexShader.replace(
      '#include <begin_vertex>',
      `#include <begin_vertex>
      float away = abs(position.y);
      vec2 current = vec2(sin(swayTime * .9 + position.x * 9. - away * 9.), .6 * cos(swayTime * .7 + position.z * 9. - away * 8.));
      transformed.xz += current * away * ${strength.toFixed(3)};`,
    )}`;
  };
  // Programs are shared by key, and the text of the hook is the same for every strength. Without
  // the number, two strengths could end up with one shader.
  material.customProgramCacheKey = () => `room-light sway ${strength}`;
  return (now: number) => {
    time.value = now;
  };
}
