import { shallow } from 'zustand/shallow';

interface Followable {
  subscribe(listener: () => void): () => void;
}

/** Calls back now, and again whenever what is read from these stores changes. Keeps such work out of the views. */
export function follow<T>(
  stores: readonly Followable[],
  read: () => T,
  react: (value: T) => void,
): () => void {
  let last = read();
  const check = () => {
    const next = read();
    if (shallow(last, next)) return;
    last = next;
    react(next);
  };
  const stops = stores.map((store) => store.subscribe(check));
  react(last);
  return () => {
    for (const stop of stops) stop();
  };
}
