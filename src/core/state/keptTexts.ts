import { desktopBridge } from '@/core/api/desktopBridge';
import { isDesktopLike, isNativeApp } from '@/core/api/platform';
import { useAuthStore } from '@/core/auth/authStore';
import { DRAFTS_KEY, deviceValues, tabValues } from './storedValues';

/** By place. */
type Texts = Record<string, string>;
type Written = () => Iterable<[place: string, text: string]>;

/** Whoever signs in next gets a page of their own, so one person writes all that this page holds. */
let writer: { id: string; texts: Texts } | undefined;
const sources: Written[] = [];
const unsettled: (() => boolean)[] = [];
let isGone = false;

/** By user id. */
function readAll(values = tabValues): Record<string, Texts> {
  try {
    const all: unknown = JSON.parse(values.read(DRAFTS_KEY) ?? '{}');
    return typeof all === 'object' && all !== null ? (all as Record<string, Texts>) : {};
  } catch {
    return {};
  }
}

/** What others have left there stays. */
function write(values: typeof tabValues, id: string, texts?: Texts): void {
  values.write(DRAFTS_KEY, JSON.stringify({ ...readAll(values), [id]: texts }));
}

/** What was written to a place before the page was loaded anew. */
export function keptText(place: string): string {
  const id = useAuthStore.getState().user?.id;
  if (!writer && id) {
    // A tab that is new to a person goes on with what a closed one has left of theirs.
    if (!readAll()[id]) write(tabValues, id, readAll(deviceValues)[id]);
    writer = { id, texts: readAll()[id] ?? {} };
    takeBack(id);
  }
  return writer?.texts[place] ?? '';
}

/** Shells have no other tabs, and forget this one when they end, such as for an update. So do pages installed on phones. */
const isAlone = () =>
  isNativeApp || !!desktopBridge() || (!isDesktopLike && matchMedia('(display-mode: standalone)').matches);

export function store(): void {
  if (!writer) return;
  const written = sources.flatMap((source) => [...source()]);
  const texts = Object.entries({ ...writer.texts, ...Object.fromEntries(written) });
  const kept = Object.fromEntries(texts.filter(([, text]) => text));
  takeBack(writer.id);
  write(tabValues, writer.id, kept);
  // Phones end a page that is out of sight without telling it. Elsewhere it goes on, and no other tab may send the same.
  const mayBeLast = isGone || !isDesktopLike;
  if (mayBeLast && (isAlone() || unsettled.some((isUnsettled) => isUnsettled())))
    write(deviceValues, writer.id, kept);
}

/** What this tab has left for a new one is of no use while it is there itself. */
function takeBack(id: string): void {
  const left = readAll(deviceValues)[id];
  if (left && JSON.stringify(left) === JSON.stringify(readAll()[id])) write(deviceValues, id);
}

/** Changes what a closed tab has left for a new one, and this one has seen to since. */
export function changeLeft(place: string, change: (text: string) => string): void {
  if (!writer) return;
  const left = readAll(deviceValues)[writer.id];
  if (left?.[place]) write(deviceValues, writer.id, { ...left, [place]: change(left[place]) });
}

export function storeIfHidden(): void {
  if (document.hidden) store();
}

/**
 * Unsent texts outlive the page, but not this tab, unless it is alone. It reloads for updates, after crashes, and when
 * the session expires: they then wait until the same person is back.
 *
 * @param isUnsettled whether something is on its way, or nobody may have seen it. People believe it sent or know nothing
 * of it, so a new tab goes on with the texts if this one is closed.
 */
export function keepTexts(written: Written, isUnsettled = () => false): void {
  if (sources.length === 0) {
    // A reload on a lost line leads to the browser's own page, and Chromium may end this one without the event below.
    window.addEventListener('beforeunload', store);
    window.addEventListener('pagehide', () => {
      isGone = true;
      store();
    });
    document.addEventListener('visibilitychange', () => {
      if (document.hidden) return store();
      isGone = false;
      if (writer) takeBack(writer.id);
    });
  }
  sources.push(written);
  unsettled.push(isUnsettled);
}
