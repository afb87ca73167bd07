import { create } from 'zustand';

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
    const { dataUrl, name } = JSON.parse(localStorage.getItem(RINGTONE_KEY) ?? '{}');
    if (typeof dataUrl !== 'string' || !dataUrl) return NO_RINGTONE;
    return { dataUrl, name: typeof name === 'string' ? name : 'Custom ringtone' };
  } catch {
    return NO_RINGTONE;
  }
}

export const useRingtoneStore = create<RingtoneStore>()((set) => ({
  ...loadRingtone(),
  set: (dataUrl, name) => {
    try {
      localStorage.setItem(RINGTONE_KEY, JSON.stringify({ dataUrl, name }));
    } catch {
      // Too large for what is left of the store: it then lasts until the page is closed.
    }
    set({ dataUrl, name });
  },
  reset: () => {
    localStorage.removeItem(RINGTONE_KEY);
    set(NO_RINGTONE);
  },
}));
