/*
 * Builds furniture from a few primitive shapes and keeps the geometries and materials for reuse. A
 * catalogue entry assembles its prop in its own measures, and placing it then scales, moves and
 * turns the whole group. Parts of the same colour, roughness and side share one material, which is
 * what lets a later merge join them into few meshes. Geometries and materials go through one asset
 * store, whose dispose is handed to the caller.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { createAssets } from '@/core/three/assets';
import type { Vec3 } from '@/core/three/vec3';
import { mergeMeshes } from '@/rooms/three/mergeMeshes';
import { turned } from '@/rooms/three/shapes';

/**
 * A prop picks out the names it knows, falls back to its own colours for those not given and
 * ignores the rest.
 */
type Colours = Partial<Record<'carpetBlue' | 'metal' | 'wood' | 'carpet' | 'book1' | 'book2', string>>;

/** Plain furniture by name. */
export function createPropKit() {
  const { cachedGeometry: shape, track, dispose } = createAssets();
  const materials = new Map<string, MeshStandardMaterial>();

  // The material is shared, so changing a returned one recolours all parts made with the same
  // three values. A side of 0 is three's FrontSide.
  const material = (color: string, roughness = 0.78, side: typeof DoubleSide | 0 = 0) => {
    const key = `${color}|${roughness}|${side}`;
    let made = materials.get(key);
    if (!made) {
      made = track(new MeshStandardMaterial({ color, roughness, side, metalness: 0.02 }));
      materials.set(key, made);
    }
    return made;
  };
  // Size and place are set on the mesh and not on the geometry, because other meshes may use the
  // same geometry.
  const part = (
    to: Object3D,
    geometry: BufferGeometry,
    surface: Material,
    at: Vec3,
    scale: Vec3 = [1, 1, 1],
  ) => {
    const mesh = new Mesh(geometry, surface);
    mesh.position.set(...at);
    mesh.scale.set(...scale);
    to.add(mesh);
    return mesh;
  };
  const box = (to: Object3D, [w, h, d]: Vec3, at: Vec3, colour: string, radius = 0.08) => {
    // The rounding must stay below half of the shortest side, or the box would turn inside out.
    // The coffee table's foot, 0.13 high, gets 0.13 / 2 - 0.001 = 0.064 instead of 0.08, and a
    // radius of 0 becomes 0.001.
    const r = Math.max(0.001, Math.min(radius, w / 2 - 0.001, h / 2 - 0.001, d / 2 - 0.001));
    return part(
      to,
      shape(`box|${w}|${h}|${d}|${r}`, () => new RoundedBoxGeometry(w, h, d, 2, r)),
      material(colour),
      at,
    );
  };
  const tube = (
    to: Object3D,
    top: number,
    foot: number,
    height: number,
    at: Vec3,
    colour: string,
    sides = 24,
    rough = 0.78,
  ) =>
    part(
      to,
      shape(`tube|${top}|${foot}|${height}|${sides}`, () => new CylinderGeometry(top, foot, height, sides)),
      material(colour, rough),
      at,
    );
  // One unit sphere serves all balls; the scale holds the three radii.
  const ball = (to: Object3D, scale: Vec3, at: Vec3, colour: string) =>
    part(
      to,
      shape('ball', () => new SphereGeometry(1, 16, 10)),
      material(colour),
      at,
      scale,
    );
  // The key doesn't contain the profile, so each profile needs a key of its own.
  const spun = (to: Object3D, key: string, profile: [number, number][], at: Vec3, colour: string) =>
    part(
      to,
      shape(key, () => turned(profile, 24)),
      material(colour),
      at,
    );
  // An undefined colour, as from a chair without metal, falls back to brown.
  const leg = (to: Object3D, x: number, z: number, colour = '#765b48') =>
    tube(to, 0.055, 0.075, 0.35, [x, 0.18, z], colour, 12);

  // The width is the measure that the wanted size is divided by. It has to follow when a prop's
  // parts get wider, or the prop comes out too large. Seats have their backs at negative z and so
  // face +z.
  const catalogue: Record<string, { width: number; build(to: Group, colours: Colours): void }> = {
    loungeDesignChair: {
      width: 1.2,
      build(to, { carpetBlue = '#4d766c', metal }) {
        box(to, [1.05, 0.28, 0.9], [0, 0.43, 0.04], carpetBlue, 0.13);
        box(to, [0.98, 0.58, 0.25], [0, 0.81, -0.31], carpetBlue, 0.12);
        for (const s of [-1, 1]) {
          box(to, [0.16, 0.3, 0.8], [s * 0.5, 0.61, 0.02], carpetBlue, 0.075);
          for (const z of [-0.3, 0.34]) leg(to, s * 0.38, z, metal);
        }
        box(to, [0.86, 0.17, 0.65], [0, 0.59, 0.08], '#ffffff');
      },
    },
    loungeDesignSofa: {
      width: 3.3,
      build(to, { carpetBlue = '#315f55' }) {
        box(to, [3.3, 0.24, 1.12], [0, 0.2, 0], '#453d37', 0.11);
        box(to, [3.05, 0.34, 0.94], [0, 0.49, 0.03], carpetBlue, 0.15);
        // Backs 0.96 wide stand 1.04 apart, which leaves seams of 0.08 between them.
        for (const x of [-1.04, 0, 1.04]) box(to, [0.96, 0.65, 0.25], [x, 0.94, -0.36], carpetBlue);
        for (const s of [-1, 1]) {
          box(to, [0.32, 0.62, 1.02], [s * 1.49, 0.64, 0], carpetBlue);
          for (const z of [-0.35, 0.35]) leg(to, s * 1.28, z, '#6d5847');
        }
      },
    },
    tableCoffee: {
      width: 2.1,
      build(to, { wood = '#b48a63' }) {
        const top = shape('top', () => new SphereGeometry(1, 40, 20));
        // Flattening the sphere gives an oval top 2.1 wide, 0.13 thick and 0.96 deep, with soft
        // edges.
        part(to, top, material(wood, 0.42), [0, 0.76, 0], [1.05, 0.065, 0.48]);
        box(to, [0.18, 0.52, 0.18], [0, 0.43, 0], '#765b48');
        box(to, [0.74, 0.13, 0.52], [0, 0.13, 0], '#765b48');
      },
    },
    pottedPlant: {
      width: 1.2,
      build(to) {
        // Pairs of radius and height run up the outside, over the rim and down the inside to the
        // middle of the pot's floor.
        const pot: [number, number][] = [
          [0.2, 0],
          [0.27, 0.08],
          [0.32, 0.52],
          [0.26, 0.56],
          [0.24, 0.48],
          [0.18, 0.12],
          [0, 0.12],
        ];
        spun(to, 'pot', pot, [0, 0.02, 0], '#c88765');
        tube(to, 0.275, 0.275, 0.055, [0, 0.56, 0], '#6f5848');
        const leaf = shape('leaf', () => {
          const outline = new Shape()
            .moveTo(0, 0)
            .quadraticCurveTo(-0.18, 0.42, -0.055, 0.9)
            .quadraticCurveTo(0.17, 0.54, 0.02, 0.05);
          return new ShapeGeometry(outline.lineTo(0, 0), 12);
        });
        // Seven leaves are spread evenly round the stem. Their height factors repeat as 0.9, 1.08
        // and 1.26, and odd ones lean the other way. A leaf is a flat shape, so it needs the
        // two-sided material to be seen from behind.
        for (let i = 0; i < 7; i++) {
          const odd = i % 2 === 1;
          const made = part(
            to,
            leaf,
            material(odd ? '#579a81' : '#74b396', 0.78, DoubleSide),
            [0, 0.56, 0],
            [0.9, 0.9 + 0.18 * (i % 3), 1],
          );
          made.rotation.set(-0.12, (2 * Math.PI * i) / 7, odd ? 0.22 : -0.22);
        }
      },
    },
    lampRoundFloor: {
      width: 0.6,
      build(to) {
        tube(to, 0.34, 0.4, 0.08, [0, 0.04, 0], '#7e6a56');
        tube(to, 0.035, 0.05, 1.72, [0, 0.91, 0], '#897862', 16, 0.38);
        spun(
          to,
          'shade',
          [
            [0.22, 0],
            [0.38, 0.38],
            [0.34, 0.48],
            [0.22, 0.45],
          ],
          [0, 1.62, 0],
          '#f2dfb6',
        );
        ball(to, [0.19, 0.13, 0.19], [0, 1.57, 0], '#fff0c8');
      },
    },
    rugRounded: {
      width: 2,
      build(to, { carpet = '#c98c76' }) {
        const disc = tube(to, 1, 1, 0.035, [0, 0.025, 0], carpet, 48);
        // The rim below is squashed by the same 0.72, so that both ovals match.
        disc.scale.z = 0.72;
        disc.receiveShadow = true;
        // A torus stands upright when made. Turning it inside the maker lays the stored geometry
        // flat, so the mesh needs no rotation.
        const rim = shape('rim', () => new TorusGeometry(1, 0.018, 8, 48).rotateX(Math.PI / 2));
        part(to, rim, material('#e8b39a'), [0, 0.05, 0], [1, 1, 0.72]);
      },
    },
    bookcaseOpen: {
      width: 1.2,
      build(to, { wood = '#80634d' }) {
        for (const s of [-1, 1]) box(to, [0.08, 1.7, 0.28], [s * 0.48, 0.85, 0], wood, 0.035);
        for (const y of [0.08, 0.58, 1.08, 1.58]) box(to, [1.04, 0.08, 0.32], [0, y, 0], wood, 0.035);
        for (const [i, colour] of ['#bf765e', '#e1c49a', '#627c6d', '#a88b70'].entries())
          box(to, [0.18, i % 2 ? 0.42 : 0.34, 0.19], [-0.28 + 0.18 * i, 0.29, 0], colour);
      },
    },
    books: {
      width: 1.2,
      // The second colour counts only together with the first: without book1 the upper book keeps
      // its own default, even if book2 is given.
      build(to, { book1, book2 = '#e7d2aa' }) {
        box(to, [0.48, 0.07, 0.3], [-0.08, 0.04, 0], book1 ?? '#7d8e78', 0.025);
        box(to, [0.48, 0.07, 0.3], [0.08, 0.13, 0], book1 ? book2 : '#d2b88a', 0.025);
      },
    },
  };

  return {
    place(name: string, size: number, x: number, z: number, rotationY = 0, colours: Colours = {}): Group {
      const group = new Group();
      const prop = catalogue[name];
      // An unknown name yields an empty group, which callers can add like any other.
      if (!prop) return group;
      prop.build(group, colours);
      // A chair of size 1.5 is scaled by 1.5 / 1.2 = 1.25 in all directions. The lift of 0.025 is
      // set on the group and so isn't scaled.
      group.scale.setScalar(size / prop.width);
      group.position.set(x, 0.025, z);
      group.rotation.y = rotationY;
      return group;
    },
    /** One mesh a material. The result stays in the group's own space, so that it moves with the group. */
    mergeStaticMeshes(group: Object3D) {
      // Textured meshes and those without a standard material are left as they are. Both ways of
      // copying make a new geometry before the matrix is applied, since that changes it in place
      // and the original is shared.
      mergeMeshes(group, {
        skip: ({ material }) =>
          !(material as MeshStandardMaterial).isMeshStandardMaterial ||
          Boolean((material as MeshStandardMaterial).map),
        label: 'Plain',
        track,
        // Boxes have no index and cylinders do; merging wants them alike.
        copy: ({ geometry }, toGroup) =>
          (geometry.index ? geometry.toNonIndexed() : geometry.clone()).applyMatrix4(toGroup),
      });
    },
    track,
    box,
    dispose,
  };
}
