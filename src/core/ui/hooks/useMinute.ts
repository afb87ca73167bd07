import { useSyncExternalStore } from 'react';

const MINUTE_MS = 60_000;
const LOOK_EVERY_MS = 5000;

function subscribe(onChange: () => void): () => void {
  const timer = setInterval(onChange, LOOK_EVERY_MS);
  return () => clearInterval(timer);
}

/** Draws a component anew as minutes pass, halfway through each, when rounded times change. */
export function useMinute(): number {
  return useSyncExternalStore(subscribe, () => Math.round(Date.now() / MINUTE_MS));
}
