/** How the things of a list are told apart. */
interface Kind<T> {
  text: (one: T) => string;
  /** Whether one may be what editing made of the other. */
  isKin: (one: T, other: T) => boolean;
  /** One that was only changed elsewhere, and what the work adds to it. */
  takeOver?: (theirs: T, mine: T) => T;
  /** Whether one that is gone elsewhere stays for what the work did to it since `before`. */
  isKept?: (mine: T, before: T) => boolean;
}

/** What became of each one, in its order (undefined when it is gone), and what is new. */
function follow<T>(before: readonly T[], after: readonly T[], { text, isKin }: Kind<T>) {
  const [old, texts] = [before.map(text), after.map(text)];
  const unclaimed = new Set(after);
  let next = 0;
  const fates = before.map((one, index) => {
    const same = texts.indexOf(old[index] ?? '', next);
    const candidate = after[next];
    // Editing leaves things in their order, so that a changed one stands where it was.
    const isChanged = candidate && isKin(one, candidate) && !old.includes(texts[next] ?? '', index);
    const found = same >= 0 ? same : isChanged ? next : -1;
    const fate = after[found];
    if (!fate) return undefined;
    next = found + 1;
    unclaimed.delete(fate);
    return fate;
  });
  return { fates, added: [...unclaimed] };
}

/** The work on the list `before`, with what `now` made of it elsewhere. Where both changed the same, the work stands. */
export function mergeList<T>(
  work: readonly T[],
  before: readonly T[],
  now: readonly T[],
  kind: Kind<T>,
): T[] {
  const { text, takeOver = (theirs) => theirs, isKept } = kind;
  const [own, theirs] = [follow(before, work, kind), follow(before, now, kind)];
  const kept = before.flatMap((one, index): T[] => {
    const [mine, other] = [own.fates[index], theirs.fates[index]];
    if (!mine) return [];
    if ((!other && isKept?.(mine, one)) || text(mine) !== text(one)) return [mine];
    return other ? [takeOver(other, mine)] : [];
  });
  // Work that arrived although its answer was lost comes back as somebody else's.
  const known = new Set(own.added.map(text));
  return [...kept, ...own.added, ...theirs.added.filter((one) => !known.has(text(one)))];
}
