import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { createStore, type StateCreator, type StoreApi, useStore } from 'zustand';

type Creator = StateCreator<never>;

interface WindowState {
  /** Stops what still runs. */
  onWindowClose?: () => void;
  /** Whether closing the window would lose something. */
  isUnsaved?: () => boolean;
  /** The same, for when something else leads away: whoever closes the window means that. */
  isNeeded?: () => boolean;
}
type Stores = Map<Creator, StoreApi<WindowState>>;

const WindowStores = createContext<Stores | null>(null);

/** Holds the stores of one settings window, and drops them when it closes. */
export function WindowStoresProvider({ children }: { children: ReactNode }) {
  const [stores] = useState<Stores>(() => new Map());
  useEffect(
    () => () => {
      for (const store of stores.values()) store.getState().onWindowClose?.();
    },
    [stores],
  );
  return <WindowStores value={stores}>{children}</WindowStores>;
}

/** Tells whether any store of the window around holds something that is not saved yet. */
export function useUnsavedStores(as: 'isUnsaved' | 'isNeeded' = 'isUnsaved'): () => boolean {
  const stores = useContext(WindowStores);
  return () => [...(stores?.values() ?? [])].some((store) => store.getState()[as]?.());
}

/**
 * A store that begins when the open settings window first needs it and ends with that window: what someone has typed
 * on one page is still there after a look at another. It may be a `WindowState` as well.
 */
export function windowStore<State extends object>(create: StateCreator<State>) {
  return function useWindowStore<Slice>(selector: (state: State) => Slice): Slice {
    const stores = useContext(WindowStores);
    if (!stores) throw new Error('Settings pages need a settings window around them.');
    const key = create as unknown as Creator;
    let store = stores.get(key) as StoreApi<State> | undefined;
    if (!store) {
      store = createStore(create);
      stores.set(key, store);
    }
    return useStore(store, selector);
  };
}
