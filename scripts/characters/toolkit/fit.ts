import type { AccessoryFit } from '@/characters/figure/accessories/accessoryFits';
import { hit } from './field';
import type { Head } from './head';
import type { Joints } from './skeleton';

interface HeadPlan {
  joints: Joints;
  head: Head;
  eye: [x: number, y: number];
  /** Thickness of hair or hood over the head. */
  cover: number;
  scale: number;
}

/** The app's glasses have their lenses this far apart and this far in front, in face radii. */
const LENS = { apart: 0.36, high: 0.05, front: 0.98 };

/** Measured from the head that was made: numbers typed by hand leave hats floating after the next change. */
export function accessoryFit({ joints, head, eye, cover, scale }: HeadPlan): AccessoryFit {
  const { centre, face, size } = head;
  const round = (x: number) => Math.round(x * scale * 1000) / 1000;
  const [, y, z] = joints.head;
  const radius = eye[0] / LENS.apart;
  const front = hit(face, [eye[0], eye[1], 0.6], [0, 0, -1])[2] + 0.012 * size;
  return {
    headFrame: {
      offset: [0, round(centre[1] + 0.012 * size - y), round(-0.012 * size - z)],
      radius: round(0.129 * size + cover),
    },
    faceFrame: {
      offset: [0, round(eye[1] - LENS.high * radius - y), round(front - LENS.front * radius - z)],
      radius: round(radius),
    },
  };
}
