import { ownChanges } from './ownChanges';

/** What was last saved from here. It may have got there though its answer was lost, and is nobody else's then. */
let tried: object = {};

/**
 * Throws when somebody else has changed one of the same fields since `before`, and to something else: neither of two
 * people who write the same description is to lose it unnoticed. Whoever is told goes on from `now`.
 */
export function refuseOvertaken<T extends object>(changes: Partial<T>, before: T, now: T): void {
  const theirs = ownChanges(ownChanges(now, before), tried);
  if (Object.keys(ownChanges(changes, now)).some((field) => field in theirs))
    throw new Error('It has been changed elsewhere. Save again to replace that, or cancel to see it.');
  tried = changes;
}
