import { type Group, Vector3 } from 'three';
import { shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import { type Leaf, leaves } from '../kit/leaves';
import type { DenTools } from './types';

interface Bloom {
  size: number;
  /** Petals in each ring, from the outermost inwards. */
  rings: number[];
  heart: string;
  /** How far the outer petals are shut: 0 lies flat, 1 is a cup. */
  cup?: number;
}

/** One flower on the end of its stem, its face turned the way of `facing`. */
export function bloom(
  { ellipsoid, finish, mesh }: DenTools,
  parent: Group,
  at: Vec3,
  facing: Vec3,
  colour: string,
  { size, rings, heart, cup = 0.25 }: Bloom,
) {
  const list: Leaf[] = [];
  for (const [ring, petals] of rings.entries()) {
    const inward = ring / rings.length;
    for (let n = 0; n < petals; n++) {
      const angle = ((n + ring * 0.5) / petals) * Math.PI * 2;
      list.push({
        from: new Vector3(0, 0.02 * size * ring, 0),
        toward: new Vector3(Math.cos(angle), cup + inward * 1.7, Math.sin(angle)),
        length: size * (1 - 0.4 * inward),
        width: ((size * 5.2) / petals) * (1 - 0.3 * inward),
        colour: shade(colour, 0.92 + 0.3 * inward + 0.08 * (n % 2)),
        droop: 0.12 - 0.3 * inward,
        tip: 0.5,
      });
    }
  }
  const head = mesh(
    leaves(list, new Vector3(0, -size, 0), size * 1.4),
    finish('leaf', '#ffffff'),
    at,
    parent,
  );
  head.quaternion.setFromUnitVectors(new Vector3(0, 1, 0), new Vector3(...facing).normalize());
  const middle = ellipsoid(at, [size * 0.24, size * 0.13, size * 0.24], heart, parent);
  middle.quaternion.copy(head.quaternion);
  middle.translateY(size * 0.14);
  return head;
}
