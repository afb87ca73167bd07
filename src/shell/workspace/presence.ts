/*
 * Answers who is online, away or busy from the id lists in the chat store. The hooks turn those
 * lists into sets through setOf, which keeps one set for each list array.
 */
import { useChatStore } from '@/core/chat/chatStore';
import type { Presence } from '@/core/wire/people';
import { presenceOf } from '@/social/presenceOf';

const sets = new WeakMap<readonly string[], ReadonlySet<string>>();

/** One set for each list, whoever asks: busy servers look up every member in it. */
function setOf(ids: readonly string[]): ReadonlySet<string> {
  let set = sets.get(ids);
  if (!set) {
    set = new Set(ids);
    sets.set(ids, set);
  }
  return set;
}

/**
 * Returns the same set until the store replaces its list, so unrelated chat changes cause no
 * render.
 */
export const useOnline = () => useChatStore((state) => setOf(state.online));
export const useAway = () => useChatStore((state) => setOf(state.away));
export const useBusy = () => useChatStore((state) => setOf(state.dnd));

export function usePresence(userId: string): Presence {
  return useChatStore(({ online, away, dnd }) => presenceOf(userId, setOf(online), setOf(away), setOf(dnd)));
}
