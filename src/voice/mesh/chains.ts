/** Runs the jobs of each key one after another. What waits when its key is dropped never runs. */
export function createChains() {
  const chains = new Map<string, { tail: Promise<void> }>();
  return {
    run(key: string, job: () => Promise<void>): Promise<void> {
      const chain = chains.get(key) ?? { tail: Promise.resolve() };
      chains.set(key, chain);
      const done = chain.tail.then(() => (chains.get(key) === chain ? job() : undefined));
      chain.tail = done.catch(() => {});
      return done;
    },
    drop(key: string): void {
      chains.delete(key);
    },
    clear(): void {
      chains.clear();
    },
  };
}
