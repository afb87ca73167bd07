import { useAuthStore } from '@/core/auth/authStore';
import { tabValues } from './storedValues';

const KEY = 'velmora:drafts';

/** By place. */
type Texts = Record<string, string>;
type Written = () => Iterable<[place: string, text: string]>;

/** Whoever signs in next gets a page of their own, so one person writes all that this page holds. */
let writer: { id: string; texts: Texts } | undefined;
const sources: Written[] = [];

/** By user id. */
function readAll(): Record<string, Texts> {
  try {
    const all: unknown = JSON.parse(tabValues.read(KEY) ?? '{}');
    return typeof all === 'object' && all !== null ? (all as Record<string, Texts>) : {};
  } catch {
    return {};
  }
}

/** What was written to a place before the page was loaded anew. */
export function keptText(place: string): string {
  const id = useAuthStore.getState().user?.id;
  if (!writer && id) writer = { id, texts: readAll()[id] ?? {} };
  return writer?.texts[place] ?? '';
}

function store(): void {
  if (!writer) return;
  const written = sources.flatMap((source) => [...source()]);
  const texts = Object.entries({ ...writer.texts, ...Object.fromEntries(written) });
  const kept = Object.fromEntries(texts.filter(([, text]) => text));
  tabValues.write(KEY, JSON.stringify({ ...readAll(), [writer.id]: kept }));
}

/** Phones end a page that is out of sight without telling it. */
export function storeIfHidden(): void {
  if (document.hidden) store();
}

/**
 * Unsent texts outlive the page, but not this tab. It reloads for updates, after crashes, and when the session
 * expires: they then wait until the same person is back.
 */
export function keepTexts(written: Written): void {
  if (sources.length === 0) {
    window.addEventListener('pagehide', store);
    document.addEventListener('visibilitychange', storeIfHidden);
  }
  sources.push(written);
}
