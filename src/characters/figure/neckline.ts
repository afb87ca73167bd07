import { Vector3 } from 'three';
import { pointsOf } from './cutShape';
import type { PartShape } from './partShape';

/** Draws the open rim around the neck together into an even collar: high on a jacket, lower in front on a shirt. */
export function reshapeNeckline(shape: PartShape, neck: Vector3, unit: number, jacket: boolean): PartShape {
  const position = shape.position.slice();
  // Numbering places is slow, and nothing further down can belong to the neck.
  const places = placesOf(shape, neck.y - 0.16 * unit);
  const rim = openRim(shape, places);
  const moved = new Set<number>();
  const [wide, deep] = jacket ? [0.057, 0.052] : [0.055, 0.05];
  for (let point = 0; point < pointsOf(shape); point++) {
    if (!rim.has(places[point] as number)) continue;
    const at = point * 3;
    const x = (position[at] as number) - neck.x;
    const z = (position[at + 2] as number) - neck.z;
    if ((position[at + 1] as number) <= neck.y - 0.08 * unit || Math.hypot(x, z) > 0.14 * unit) continue;
    const angle = Math.atan2(z, x);
    const down = jacket ? 0.008 : 0.022 + 0.012 * Math.max(0, -Math.sin(angle));
    position[at] = neck.x + Math.cos(angle) * wide * unit;
    position[at + 1] = neck.y - down * unit;
    position[at + 2] = neck.z + Math.sin(angle) * deep * unit;
    moved.add(places[point] as number);
  }
  if (!moved.size) throw new Error('Anime top is missing a continuous neckline.');
  const bent = { ...shape, position };
  return { ...bent, normal: turnedNormals(bent, places, moved) };
}

/** One number for all points at the same place: where colours meet, there are several. 0 for those below `lowest`. */
function placesOf({ position }: PartShape, lowest: number): number[] {
  const known = new Map<string, number>();
  const places: number[] = [];
  for (let at = 0; at < position.length; at += 3) {
    if ((position[at + 1] as number) < lowest) {
      places.push(0);
      continue;
    }
    const key = [0, 1, 2].map((k) => Math.round((position[at + k] as number) * 1e5)).join();
    const place = known.get(key) ?? known.size + 1;
    known.set(key, place);
    places.push(place);
  }
  return places;
}

/** The places along edges that only one triangle has. */
function openRim({ index }: PartShape, places: number[]): Set<number> {
  const edges = new Map<number, number>();
  const each = (visit: (key: number, from: number, to: number) => void) => {
    for (let at = 0; at < index.length; at++) {
      const from = places[index[at] as number] as number;
      const to = places[index[at % 3 === 2 ? at - 2 : at + 1] as number] as number;
      if (!from || !to) continue;
      visit(Math.min(from, to) * places.length + Math.max(from, to), from, to);
    }
  };
  each((key) => edges.set(key, (edges.get(key) ?? 0) + 1));
  const rim = new Set<number>();
  each((key, from, to) => {
    if (edges.get(key) === 1) rim.add(from).add(to);
  });
  return rim;
}

/** New normals for the triangles that were pulled along, and the old ones elsewhere. */
function turnedNormals({ position, index, normal }: PartShape, places: number[], moved: Set<number>) {
  const sums = new Map<number, Vector3>();
  const cornersAt = (at: number) => [index[at], index[at + 1], index[at + 2]] as [number, number, number];
  for (let at = 0; at < index.length; at += 3) {
    const corners = cornersAt(at);
    if (!corners.some((corner) => moved.has(places[corner] as number))) continue;
    for (const corner of corners) if (places[corner]) sums.set(places[corner], new Vector3());
  }
  const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
  for (let at = 0; at < index.length; at += 3) {
    const corners = cornersAt(at);
    if (!corners.some((corner) => sums.has(places[corner] as number))) continue;
    for (const [k, point] of [a, b, c].entries()) point.fromArray(position, (corners[k] as number) * 3);
    const face = b.sub(a).cross(c.sub(a));
    for (const corner of corners) sums.get(places[corner] as number)?.add(face);
  }
  const turned = normal.slice();
  for (const [point, place] of places.entries())
    sums
      .get(place)
      ?.normalize()
      .toArray(turned, point * 3);
  return turned;
}
