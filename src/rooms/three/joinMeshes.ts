/*
 * Merges meshes into one indexed geometry that lies in the group's own space. A first pass counts
 * points and corners to size the arrays; a second writes each mesh behind the one before, with
 * `first` and `corner` marking where it begins. World matrices are read as they are, so they must
 * be up to date before the call.
 */
import {
  BufferAttribute,
  BufferGeometry,
  type InterleavedBufferAttribute,
  Matrix3,
  Matrix4,
  type Mesh,
  type MeshStandardMaterial,
} from 'three';

type Values = BufferAttribute | InterleavedBufferAttribute;

/** An attribute's numbers, as they lie in memory where that is possible. */
function numbersOf(values: Values): ArrayLike<number> {
  // This is the geometry's own array and no copy, so callers may only read it.
  if (values instanceof BufferAttribute && values.array instanceof Float32Array) return values.array;
  const { count, itemSize } = values;
  // getComponent minds the stride of interleaved data and scales normalized integers. With three
  // numbers a point, i = 7 is point 2, component 1.
  return Float32Array.from({ length: count * itemSize }, (_, i) =>
    values.getComponent(Math.floor(i / itemSize), i % itemSize),
  );
}

/**
 * The shapes of several meshes as one, with their colours in its points. Written number by number: an edit of a room
 * waits for this, and copying each shape first takes five times as long.
 */
export function joinMeshes(meshes: readonly Mesh[], toGroup: Matrix4): BufferGeometry {
  let points = 0;
  let corners = 0;
  for (const { geometry } of meshes) {
    const { count } = geometry.getAttribute('position');
    points += count;
    // Without an index every point is one corner.
    corners += geometry.getIndex()?.count ?? count;
  }
  const position = new Float32Array(points * 3);
  const normal = new Float32Array(points * 3);
  // White is what a mesh keeps that has neither painted points nor a shared material.
  const colour = new Float32Array(points * 3).fill(1);
  const uv = new Float32Array(points * 2);
  // With 65,535 points the highest index is 65,534, which still fits 16 bits.
  const index = points > 65_535 ? new Uint32Array(corners) : new Uint16Array(corners);
  const matrix = new Matrix4();
  const turn = new Matrix3();
  let first = 0;
  let corner = 0;

  for (const { geometry, material, matrixWorld } of meshes) {
    // matrixWorld applies first, so toGroup has to lead from the world into the group.
    matrix.multiplyMatrices(toGroup, matrixWorld);
    // Keeps normals upright on their surfaces when a mesh is scaled unevenly.
    turn.getNormalMatrix(matrix);
    // Elements lie column by column, so 12 to 14 hold the shift.
    const m = matrix.elements;
    const t = turn.elements;
    const at = geometry.getAttribute('position');
    // Adds the normals to the source geometry itself, where they remain.
    if (!geometry.getAttribute('normal')) geometry.computeVertexNormals();
    const [from, facing] = [numbersOf(at), numbersOf(geometry.getAttribute('normal'))];
    for (let i = 0, to = first * 3; i < at.count * 3; i += 3, to += 3) {
      const [x, y, z] = [from[i] as number, from[i + 1] as number, from[i + 2] as number];
      position[to] = m[0] * x + m[4] * y + m[8] * z + m[12];
      position[to + 1] = m[1] * x + m[5] * y + m[9] * z + m[13];
      position[to + 2] = m[2] * x + m[6] * y + m[10] * z + m[14];
      const [a, b, c] = [facing[i] as number, facing[i + 1] as number, facing[i + 2] as number];
      const [nx, ny, nz] = [
        t[0] * a + t[3] * b + t[6] * c,
        t[1] * a + t[4] * b + t[7] * c,
        t[2] * a + t[5] * b + t[8] * c,
      ];
      // A normal of length zero stays zero instead of turning into NaN.
      const long = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1;
      normal[to] = nx / long;
      normal[to + 1] = ny / long;
      normal[to + 2] = nz / long;
    }

    const { userData, color } = material as MeshStandardMaterial;
    // Only a material marked as shared has its colour written into the points; the colour of
    // others is left out.
    const isFinish = Boolean(userData.shared);
    const painted = geometry.getAttribute('color') as Values | undefined;
    if (painted) {
      const tints = numbersOf(painted);
      const [r, g, b] = isFinish ? [color.r, color.g, color.b] : [1, 1, 1];
      // Steps by itemSize, so a fourth number per point is skipped.
      for (let i = 0, n = 0, to = first * 3; n < at.count; n++, i += painted.itemSize, to += 3) {
        colour[to] = (tints[i] as number) * r;
        colour[to + 1] = (tints[i + 1] as number) * g;
        colour[to + 2] = (tints[i + 2] as number) * b;
      }
    } else if (isFinish)
      for (let to = first * 3; to < (first + at.count) * 3; to += 3) color.toArray(colour, to);

    // Equal boards would show equal grain: each takes its own part of the picture.
    const [du, dv] = isFinish ? [m[12] * 3.7 + m[13], m[14] * 2.3 + m[13] * 5.1] : [0, 0];
    const laid = geometry.getAttribute('uv') as Values | undefined;
    // A mesh without a uv attribute counts as 0, 0 at every point, plus the offset.
    const places = laid && numbersOf(laid);
    for (let i = 0, to = first * 2; i < at.count * 2; i += 2, to += 2) {
      uv[to] = (places?.[i] ?? 0) + du;
      uv[to + 1] = (places?.[i + 1] ?? 0) + dv;
    }

    const order = geometry.getIndex()?.array;
    const count = order?.length ?? at.count;
    // Indices count from the mesh's own first point: behind a mesh of 24 points, 0 becomes 24.
    for (let i = 0; i < count; i++) index[corner + i] = first + (order ? (order[i] as number) : i);
    // What is mirrored would show its inner side.
    if (matrix.determinant() < 0)
      for (let i = corner; i < corner + count; i += 3) {
        // Swapping two corners turns 0, 1, 2 into 1, 0, 2 and so reverses the winding.
        const swapped = index[i] as number;
        index[i] = index[i + 1] as number;
        index[i + 1] = swapped;
      }
    // Points and corners advance apart, since indexed meshes use a point more than once.
    first += at.count;
    corner += count;
  }
  return new BufferGeometry()
    .setAttribute('position', new BufferAttribute(position, 3))
    .setAttribute('normal', new BufferAttribute(normal, 3))
    .setAttribute('uv', new BufferAttribute(uv, 2))
    .setAttribute('color', new BufferAttribute(colour, 3))
    .setIndex(new BufferAttribute(index, 1));
}
