import { useAuthStore } from '@/core/auth/authStore';
import { tabValues } from '@/core/state/storedValues';

const KEY = 'velmora:drafts';

interface KeptTexts {
  userId: string;
  /** By place. */
  texts: Record<string, string>;
}

let kept: Record<string, string> | undefined;

function readKept(): Record<string, string> {
  try {
    const { userId, texts } = JSON.parse(tabValues.read(KEY) ?? '{}') as Partial<KeptTexts>;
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
    tabValues.write(KEY, userId ? JSON.stringify({ userId, texts } satisfies KeptTexts) : null);
  });
}
