import { create } from 'zustand';
import { failureText } from '@/core/api/failureText';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame } from '@/core/state/records';

type Progress = { state: 'loading' } | { state: 'ready' } | { state: 'failed'; error: string };

export type Known<T> = Progress & {
  /** Empty at first; a reload keeps what is there, and so does a failed one. */
  value: T;
  /** Never rejects: the outcome shows in `state`. */
  reload: () => Promise<void>;
};

export type ServerData<T> = ReturnType<typeof createServerData<T>>;

/**
 * One kind of data that servers have, by server id: an answer can only ever reach its own server, however late it
 * comes, and a server that was open before shows at once. It is loaded when somebody first looks at it, and kept
 * true by whoever calls `outdate`.
 */
export function createServerData<T>(fetchData: (serverId: string) => Promise<T>, empty: T, failure: string) {
  const useStore = create<Record<string, Known<T>>>()(() => ({}));
  const unknown: Known<T> = { state: 'loading', value: empty, reload: async () => {} };
  const get = (serverId: string | null): Known<T> => (serverId && useStore.getState()[serverId]) || unknown;

  function put(serverId: string, progress: Progress, value = get(serverId).value): void {
    const old = get(serverId);
    if (old.state === 'ready' && progress.state === 'ready' && old.value === value) return;
    useStore.setState({ [serverId]: { ...progress, value, reload: () => load(serverId) } });
  }

  function createSource(serverId: string) {
    const loader = createListLoader(
      () => fetchData(serverId),
      (value) => put(serverId, { state: 'ready' }, keepSame(get(serverId).value, value)),
    );
    return { loader, viewers: 0, askedIn: -1, latest: Promise.resolve() };
  }
  const sources = new Map<string, ReturnType<typeof createSource>>();
  function sourceOf(serverId: string) {
    const source = sources.get(serverId) ?? createSource(serverId);
    sources.set(serverId, source);
    return source;
  }

  /** Whatever was asked for in an earlier era may be out of date. */
  let era = 0;

  /** Asks anew. Never rejects: the outcome shows in `state`. */
  function load(serverId: string): Promise<void> {
    const source = sourceOf(serverId);
    source.askedIn = era;
    const run: Promise<void> = source.loader.load().catch((error) => {
      // Whoever saves next would otherwise go on with what was known before.
      if (run !== source.latest) return source.latest;
      source.askedIn = -1;
      put(serverId, { state: 'failed', error: failureText(error, failure) });
    });
    source.latest = run;
    return run;
  }

  /** Asks unless what is known, or on its way, is up to date. */
  function loadIfOld(serverId: string): Promise<void> {
    const { askedIn, latest } = sourceOf(serverId);
    return askedIn === era ? latest : load(serverId);
  }

  return {
    useStore,
    get,
    load,
    /** What the server has now, without a request when that is known; the last known value when one fails. */
    async fresh(serverId: string): Promise<T> {
      await loadIfOld(serverId);
      return get(serverId).value;
    },
    /** Loads what is not known yet, and keeps it up to date until the returned function is called. */
    watch(serverId: string): () => void {
      const source = sourceOf(serverId);
      source.viewers += 1;
      void loadIfOld(serverId);
      return () => {
        source.viewers -= 1;
      };
    },
    /** To be called when any server's data may have changed: what somebody looks at is loaded at once. */
    outdate(): void {
      era += 1;
      for (const [serverId, { viewers }] of sources) if (viewers > 0) void load(serverId);
    },
    /** Takes over a change that the server has made already. */
    edit(serverId: string, change: (value: T) => T): void {
      sourceOf(serverId).loader.changedHere();
      const { value, reload: _, ...progress } = get(serverId);
      put(serverId, progress, change(value));
    },
  };
}
