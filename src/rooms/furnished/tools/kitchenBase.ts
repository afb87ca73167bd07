/*
 * Builds a floor cupboard in the given group out of stacked boxes, with two doors and their
 * handles on the +z side.
 */
import type { Group } from 'three';
import { shade } from '@/core/three/colour';
import { STEEL } from '@/rooms/three/metals';
import type { DenTools } from './types';

/** The cupboard under every kitchen worktop. */
export function kitchenBase({ box, handle, panelDoor, woodBox }: DenTools, parent: Group, colour: string) {
  box([1.18, 0.1, 0.54], [0, 0.05, -0.03], '#2a2724', 0, parent);
  woodBox([1.2, 0.76, 0.6], [0, 0.48, -0.01], colour, parent);
  box([1.24, 0.04, 0.66], [0, 0.88, 0], '#3b3a3a', 0.008, parent);
  for (const x of [-0.3, 0.3]) {
    panelDoor(parent, 0.56, 0.7, [x, 0.49, 0.291], shade(colour, 0.95), 0.07);
    // The handles end up at x -0.102 and 0.102, close to where the doors meet.
    handle(parent, [x * 0.34, 0.75, 0.312], 0.1, false, STEEL);
  }
}
