/** Lists that people arrange by hand. */

interface Placed {
  id: string;
  position: number;
}

/** The named records first, in the given order; the others follow as they stand in the list. */
export function arranged<T extends Placed>(records: T[], wanted: string[]): T[] {
  const rank = (record: T) => {
    const at = wanted.indexOf(record.id);
    return at < 0 ? wanted.length : at;
  };
  const sorted = records.map((record) => ({ record, rank: rank(record) }));
  sorted.sort((a, b) => a.rank - b.rank);
  return sorted.map(({ record }) => record);
}

export function reorder(records: Placed[], order: string[]): void {
  for (const [position, record] of arranged(records, order).entries()) record.position = position;
}

export const nextPosition = (records: Placed[]): number =>
  records.reduce((highest, { position }) => Math.max(highest, position), -1) + 1;
