import { useAuthStore } from '@/core/auth/authStore';

const KEY = 'velmora:drafts';

interface KeptTexts {
  userId: string;
  /** By place. */
  texts: Record<string, string>;
}

let kept: Record<string, string> | undefined;

function readKept(): Record<string, string> {
  try {
    const { userId, texts } = JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as Partial<KeptTexts>;
    return (userId && userId === useAuthStore.getState().user?.id && texts) || {};
  } catch {
    return {};
  }
}

/** What was written to a place before the page was loaded anew. */
export function keptText(place: string): string {
  kept ??= readKept();
  return kept[place] ?? '';
}

/** Unsent texts outlive the page, which reloads for updates and after crashes, but not this tab. */
export function keepTexts(written: () => Iterable<[place: string, text: string]>): void {
  window.addEventListener('pagehide', () => {
    const userId = useAuthStore.getState().user?.id;
    const texts = { ...kept, ...Object.fromEntries(written()) };
    try {
      if (userId) sessionStorage.setItem(KEY, JSON.stringify({ userId, texts } satisfies KeptTexts));
      else sessionStorage.removeItem(KEY);
    } catch {
      // There is no room for them, or the browser allows none.
    }
  });
}
