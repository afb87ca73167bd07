import { keepSame } from './records';

/**
 * The fields in which somebody's work differs from the record it began with. Others may change that record meanwhile:
 * laid over the newest one, or sent alone, these leave everybody's changes in place. Fields that only mean something
 * together are named in `groups`.
 */
export function ownChanges<T extends object>(work: T, before: T, ...groups: (keyof T)[][]): Partial<T> {
  const isChanged = (field: keyof T) => keepSame(before[field], work[field]) !== before[field];
  const fields = (Object.keys(work) as (keyof T)[]).filter((field) =>
    [[field], ...groups.filter((group) => group.includes(field))].flat().some(isChanged),
  );
  return Object.fromEntries(fields.map((field) => [field, work[field]])) as Partial<T>;
}
