import { sendPageEvent } from '@/core/pageEvents';
import { wait } from '@/core/state/wait';
import type { NavigationTarget } from '@/core/wire/navigation';
import { isWebPushPossible } from './serviceWorker';

/** Leaves a page that has just opened the time to show its workspace. */
const START_TARGET_DELAY_MS = 2500;

const TARGET_TYPES: readonly string[] = [
  'channel',
  'voice',
  'dm',
  'call',
  'friend-request',
] satisfies NavigationTarget['type'][];

/** Addresses and pushed data come from outside: only a well-formed target gets through. */
function readTarget(value: unknown): NavigationTarget | null {
  if (typeof value !== 'object' || value === null) return null;
  const target = value as Record<string, unknown>;
  if (typeof target.type !== 'string' || !TARGET_TYPES.includes(target.type)) return null;
  const ids = [target.serverId, target.channelId, target.conversationId];
  if (!ids.every((id) => id === undefined || id === null || typeof id === 'string')) return null;
  return value as NavigationTarget;
}

/** Hands a tapped notification's target to the workspace. */
export function openPushTarget(value: unknown): void {
  const target = readTarget(value);
  if (target) sendPageEvent('velmora:push-nav', target);
}

let beHeard = () => {};
const heard = new Promise<void>((resolve) => {
  beHeard = resolve;
});
/** The workspace listens from now on: on a slow phone, or after a sign-in, long after the page has opened. */
export const hearPushTargets = () => beHeard();

/** For a notification that was tapped, maybe while its owner had yet to sign in. */
export const openTapped = (target: unknown) => heard.then(() => openPushTarget(target));

async function openStartTarget(target: unknown): Promise<void> {
  const settled = wait(START_TARGET_DELAY_MS);
  await heard;
  // Whoever goes elsewhere or begins to write by then is left alone. A tap beside everything is impatience.
  let hasMovedOn = false;
  const look = ({ target: pressed }: Event) => {
    hasMovedOn ||= !!(pressed as Element).closest('a, button, input, textarea');
  };
  for (const type of ['click', 'input']) addEventListener(type, look, true);
  await settled;
  if (!hasMovedOn) openPushTarget(target);
}

/** Listens for taps that the background worker reports, and takes up the one that opened this page. */
export function listenPushNavigation(): void {
  if (!isWebPushPossible()) return;
  navigator.serviceWorker.addEventListener('message', ({ data }) => {
    if (data?.type === 'velmora:push-nav') void openTapped(data.data);
  });

  const text = new URLSearchParams(location.search).get('push');
  if (text === null) return;
  history.replaceState(history.state, '', location.pathname);
  try {
    void openStartTarget(JSON.parse(text));
  } catch {
    // Not an address that the worker made.
  }
}
