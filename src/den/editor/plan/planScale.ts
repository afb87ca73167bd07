import { denHalfSize } from '@/core/den/denParts';
import { kindOf } from '@/core/den/itemCatalog';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';

/** Units of the drawn plan in a metre. Its upper left corner is 0 0; furniture is drawn in centimetres. */
export const UNITS = 22;
export const UNITS_PER_CM = UNITS / 100;

/** From a metre of the room to a unit of the plan. */
export const onPlan = (metres: number, half: number): number =>
  Math.round((metres + half) * UNITS * 100) / 100;

export const planSide = (den: Pick<DenLayout, 'size'>): number => 2 * denHalfSize(den) * UNITS;

export const moveTo = ({ x, z }: FloorPoint, half: number): string =>
  `translate(${onPlan(x, half)} ${onPlan(z, half)})`;

/** The point of the room under the pointer, not yet on the grid. */
export function roomPoint(
  { clientX, clientY }: { clientX: number; clientY: number },
  plan: Element,
  half: number,
): FloorPoint {
  const box = plan.getBoundingClientRect();
  return {
    x: ((clientX - box.left) / box.width) * 2 * half - half,
    z: ((clientY - box.top) / box.height) * 2 * half - half,
  };
}

/** What a piece covers, in centimetres east and south, as it is turned. */
export function footprint({ type, rot }: Pick<DenItem, 'type' | 'rot'>): [width: number, height: number] {
  const { w = 0, d = 0 } = kindOf(type) ?? {};
  return rot % 2 ? [d * 100, w * 100] : [w * 100, d * 100];
}
