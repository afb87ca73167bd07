/*
 * Turns skinned meshes into plain arrays and those back into one buffer geometry. shapeOf reads
 * each mesh into a shape of its own and hands them to joinShapes, which lays the lists end to end
 * and shifts the corner numbers. geometryOf then multiplies a tint per patch into the point
 * colours. Patches stay in the order of the points they cover, and the tinting relies on that.
 */
import {
  type Bone,
  BufferAttribute,
  BufferGeometry,
  type Color,
  type MeshStandardMaterial,
  type SkinnedMesh,
} from 'three';

/** A stretch of points that share a material, and so a tint. */
interface Patch {
  material: string;
  colour: Color;
  /**
   * Patches store no start: each begins where the counts before it end, so together they have to
   * cover the points of the shape.
   */
  points: number;
}

/** A piece of a figure as plain lists, which are quick to cut, to bend and to join. */
export interface PartShape {
  patches: Patch[];
  position: Float32Array;
  normal: Float32Array;
  color: Float32Array;
  skinIndex: Uint8Array;
  skinWeight: Float32Array;
  index: Uint16Array;
}

/**
 * Numbers per point. Colours keep three, so an alpha in the source is dropped.
 */
const SIZES = { position: 3, normal: 3, color: 3, skinIndex: 4, skinWeight: 4 } as const;
const LISTS = {
  position: Float32Array,
  normal: Float32Array,
  color: Float32Array,
  skinIndex: Uint8Array,
  skinWeight: Float32Array,
} as const;
const ATTRIBUTES = Object.keys(SIZES) as (keyof typeof SIZES)[];

/** Several meshes as one shape whose points follow `bones`. */
export function shapeOf(meshes: SkinnedMesh[], bones: readonly Bone[]): PartShape {
  return joinShapes(
    meshes.map(({ geometry, material, skeleton }) => {
      const { name, color } = material as MeshStandardMaterial;
      const points = geometry.getAttribute('position').count;
      const list = (attribute: keyof typeof SIZES) => {
        const source = geometry.getAttribute(attribute);
        const size = SIZES[attribute];
        const values = new LISTS[attribute](points * size);
        // Reading by component also copes with interleaved and normalized attributes, whose raw
        // arrays could not be copied straight across.
        for (let i = 0; i < points; i++)
          for (let k = 0; k < size; k++) values[i * size + k] = source.getComponent(i, k);
        return values;
      };
      // Skeletons may count their bones differently, so bones are matched by name: where a mesh's
      // bone 2 is number 7 in `bones`, skin indices of 2 become 7.
      const places = skeleton.bones.map((bone) => {
        const place = bones.findIndex((own) => own.name === bone.name);
        if (place < 0) throw new Error(`Missing character bone: ${bone.name}`);
        return place;
      });
      return {
        patches: [{ material: name, colour: color, points }],
        position: list('position') as Float32Array,
        normal: list('normal') as Float32Array,
        color: list('color') as Float32Array,
        skinIndex: (list('skinIndex') as Uint8Array).map((bone) => places[bone] as number),
        skinWeight: list('skinWeight') as Float32Array,
        index: Uint16Array.from(geometry.index?.array ?? []),
      };
    }),
  );
}

export function joinShapes(shapes: PartShape[]): PartShape {
  const total = (name: (typeof ATTRIBUTES)[number] | 'index') =>
    shapes.reduce((sum, shape) => sum + shape[name].length, 0);
  const joined: PartShape = {
    patches: shapes.flatMap(({ patches }) => patches),
    position: new Float32Array(total('position')),
    normal: new Float32Array(total('normal')),
    color: new Float32Array(total('color')),
    skinIndex: new Uint8Array(total('skinIndex')),
    skinWeight: new Float32Array(total('skinWeight')),
    index: new Uint16Array(total('index')),
  };
  let points = 0;
  let corners = 0;
  for (const shape of shapes) {
    // With 100 points already joined, positions go in from 300 and skin indices from 400, and a
    // corner 5 becomes 105.
    for (const name of ATTRIBUTES) joined[name].set(shape[name], points * SIZES[name]);
    for (let i = 0; i < shape.index.length; i++)
      joined.index[corners + i] = (shape.index[i] as number) + points;
    points += shape.position.length / 3;
    corners += shape.index.length;
  }
  return joined;
}

/** `tints` has a colour for each patch. They go into the points, so that all of them share one material. */
export function geometryOf(shape: PartShape, tints: readonly Color[]): BufferGeometry {
  // A copy, so that the shape keeps its untinted colours. The other lists are not copied: the
  // geometry shares them with the shape.
  const colours = shape.color.slice();
  let at = 0;
  for (const [place, { points }] of shape.patches.entries()) {
    const { r, g, b } = tints[place] as Color;
    // `at` runs on between patches: 10 points take it from 0 to 30, where the next patch starts.
    for (const end = at + points * 3; at < end; at += 3) {
      colours[at] = (colours[at] as number) * r;
      colours[at + 1] = (colours[at + 1] as number) * g;
      colours[at + 2] = (colours[at + 2] as number) * b;
    }
  }
  const geometry = new BufferGeometry();
  for (const name of ATTRIBUTES)
    geometry.setAttribute(name, new BufferAttribute(name === 'color' ? colours : shape[name], SIZES[name]));
  return geometry.setIndex(new BufferAttribute(shape.index, 1));
}
