import { create } from 'zustand';
import { deviceValues } from '@/core/state/storedValues';

const RINGTONE_KEY = 'velmora.ringtone';
/** The largest audio file that is accepted as a ringtone. */
export const RINGTONE_MAX_BYTES = 1_048_576;

interface Ringtone {
  /** The whole audio file as a `data:` URL. */
  dataUrl: string | null;
  name: string | null;
}

interface RingtoneStore extends Ringtone {
  set: (dataUrl: string, name: string) => void;
  reset: () => void;
}

const NO_RINGTONE: Ringtone = { dataUrl: null, name: null };

function loadRingtone(): Ringtone {
  try {
    const { dataUrl, name } = JSON.parse(deviceValues.read(RINGTONE_KEY) ?? '{}');
    if (typeof dataUrl !== 'string' || !dataUrl) return NO_RINGTONE;
    return { dataUrl, name: typeof name === 'string' ? name : 'Custom ringtone' };
  } catch {
    return NO_RINGTONE;
  }
}

export const useRingtoneStore = create<RingtoneStore>()((set) => ({
  ...loadRingtone(),
  set: (dataUrl, name) => {
    // One too large for what is left of the store lasts until the page is closed.
    deviceValues.write(RINGTONE_KEY, JSON.stringify({ dataUrl, name }));
    set({ dataUrl, name });
  },
  reset: () => {
    deviceValues.write(RINGTONE_KEY, null);
    set(NO_RINGTONE);
  },
}));
