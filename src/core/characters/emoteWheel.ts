/** The emotes at hand in rooms. Each device keeps its own. */
import { deviceValues } from '@/core/state/storedValues';
import { EMOTES, type EmoteId } from './emotes';

export const DEFAULT_EMOTE_WHEEL: readonly EmoteId[] = ['wave', 'yes', 'no', 'jump', 'cheer', 'dance'];

const WHEEL_SIZE = 6;
const WHEEL_KEY = 'velmora.emoteWheel';

export function loadEmoteWheel(): readonly EmoteId[] {
  const stored = storedWheel();
  // Drops ids that EMOTES does not hold, and entries that are no strings at all.
  const known = stored.filter((id): id is EmoteId => EMOTES.some((emote) => emote.id === id));
  // Repeats go before the cut, so none takes up a place: ['wave', 'wave', 'yes'] becomes two
  // emotes.
  const wheel = [...new Set(known)].slice(0, WHEEL_SIZE);
  // An empty wheel cannot last: once [] is saved, the default comes back on loading.
  return wheel.length ? wheel : DEFAULT_EMOTE_WHEEL;
}

export function saveEmoteWheel(wheel: readonly EmoteId[]): void {
  deviceValues.write(WHEEL_KEY, JSON.stringify(wheel.slice(0, WHEEL_SIZE)));
}

function storedWheel(): unknown[] {
  // Broken JSON throws, and then counts as nothing stored.
  try {
    const stored = JSON.parse(deviceValues.read(WHEEL_KEY) ?? '[]');
    return Array.isArray(stored) ? stored : [];
  } catch {
    return [];
  }
}
