/**
 * Loads a list so that an answer never undoes what happened after it was asked for:
 * a slow old answer loses to a newer one, and one that misses a change made here is asked for again.
 * Several calls in one go, as when views are first shown together, share a request.
 */
export function createListLoader<T>(fetchList: () => Promise<T>, apply: (list: T) => void) {
  let clock = 0;
  let changedAt = 0;
  let appliedAt = 0;

  let justBegun: Promise<void> | undefined;

  async function run(): Promise<void> {
    let askedAt: number;
    let list: T;
    do {
      askedAt = ++clock;
      list = await fetchList();
    } while (askedAt < changedAt);
    if (askedAt < appliedAt) return;
    appliedAt = askedAt;
    apply(list);
  }

  return {
    load(): Promise<void> {
      if (!justBegun) {
        justBegun = run();
        queueMicrotask(() => {
          justBegun = undefined;
        });
      }
      return justBegun;
    },
    /** To be called with every change to the list that is not a load. */
    changedHere(): void {
      changedAt = ++clock;
    },
  };
}
