import {
  BufferGeometry,
  Color,
  DynamicDrawUsage,
  Float32BufferAttribute,
  type Group,
  Mesh,
  MeshStandardMaterial,
} from 'three';
import { shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import type { BoardKit } from './boardKit';

/** A flat coloured outline on the board, from its middle. */
export interface Mark {
  at: Vec3;
  colour: string;
  opacity: number;
  /** Corners in x and z, around the outside; with `hole`, a second round inside. */
  outline: readonly (readonly [number, number])[];
  hole?: readonly (readonly [number, number])[];
}

const circle = (radius: number, sides = 28) =>
  Array.from({ length: sides }, (_, i) => {
    const angle = (i / sides) * Math.PI * 2;
    return [Math.sin(angle) * radius, Math.cos(angle) * radius] as const;
  });

export const rectangle = (width: number, depth: number) =>
  [
    [-width / 2, -depth / 2],
    [-width / 2, depth / 2],
    [width / 2, depth / 2],
    [width / 2, -depth / 2],
  ] as const;

/** A dark edge keeps a dot clear on pale and on dark squares. */
export const dot = (at: Vec3, colour: string, radius: number): Mark[] => [
  { at, colour: shade(colour, 0.22), opacity: 0.85, outline: circle(radius) },
  { at: [at[0], at[1] + 0.0003, at[2]], colour, opacity: 1, outline: circle(radius * 0.84) },
];
export const ring = (at: Vec3, colour: string, radius: number, width: number): Mark => ({
  at,
  colour,
  opacity: 0.85,
  outline: circle(radius + width, 40),
  hole: circle(radius - width, 40),
});

/** Everything that lights up on a board is one small mesh, written anew when it changes: one draw. */
export function createMarks(kit: BoardKit, parent: Group) {
  const material = kit.dress(
    new MeshStandardMaterial({ vertexColors: true, transparent: true, depthWrite: false, roughness: 0.7 }),
  );
  const mesh = new Mesh(new BufferGeometry(), kit.track(material));
  mesh.frustumCulled = false;
  mesh.renderOrder = 1;
  mesh.raycast = () => {};
  parent.add(mesh);
  kit.track({ dispose: () => mesh.geometry.dispose() });
  return {
    show(marks: readonly Mark[]) {
      const position: number[] = [];
      const color: number[] = [];
      const index: number[] = [];
      const tint = new Color();
      for (const { at, colour, opacity, outline, hole } of marks) {
        const first = position.length / 3;
        tint.set(colour);
        for (const [x, z] of [...outline, ...(hole ?? [])]) {
          position.push(at[0] + x, at[1], at[2] + z);
          color.push(tint.r, tint.g, tint.b, opacity);
        }
        const n = outline.length;
        for (let i = 0; i < n; i++) {
          const next = (i + 1) % n;
          if (hole)
            index.push(first + i, first + next, first + n + i, first + next, first + n + next, first + n + i);
          else if (i > 1) index.push(first, first + i - 1, first + i);
        }
      }
      const geometry = new BufferGeometry();
      geometry.setAttribute('position', new Float32BufferAttribute(position, 3).setUsage(DynamicDrawUsage));
      geometry.setAttribute('color', new Float32BufferAttribute(color, 4));
      geometry.setAttribute(
        'normal',
        new Float32BufferAttribute(
          position.map((_, i) => (i % 3 === 1 ? 1 : 0)),
          3,
        ),
      );
      geometry.setIndex(index);
      mesh.geometry.dispose();
      mesh.geometry = geometry;
      mesh.visible = marks.length > 0;
    },
  };
}

export type Marks = ReturnType<typeof createMarks>;
