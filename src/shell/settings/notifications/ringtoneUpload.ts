/*
 * Holds the state of a ringtone upload and checks a file from the cheapest step to the dearest:
 * size, then length, then reading it whole. Only a file that passes them all replaces the stored
 * ringtone.
 */
import { useRingtoneStore } from '@/core/settings/ringtoneStore';
import { playSoundUrl } from '@/core/sounds/playSound';
import { windowStore } from '@/core/ui/settings/windowStore';
import {
  audioDuration,
  readFileAsDataUrl,
  ringtoneLengthError,
  ringtoneName,
  ringtoneSizeError,
} from './ringtoneFile';

interface RingtoneUpload {
  loading: boolean;
  error: string | null;
  choose(file: File): Promise<void>;
  reset(): void;
}

export const useRingtoneUpload = windowStore<RingtoneUpload>((set) => ({
  loading: false,
  error: null,

  async choose(file) {
    const tooLarge = ringtoneSizeError(file.size);
    // Null for a file within the limit, which also clears the error of an earlier pick.
    set({ error: tooLarge });
    if (tooLarge) return;

    set({ loading: true });
    try {
      const unusable = ringtoneLengthError(await audioDuration(file));
      // `finally` still runs after this return and ends the loading state.
      if (unusable) return set({ error: unusable });
      const dataUrl = await readFileAsDataUrl(file);
      useRingtoneStore.getState().set(dataUrl, ringtoneName(file.name));
      void playSoundUrl(dataUrl);
    } catch {
      set({ error: 'Could not read that file.' });
    } finally {
      set({ loading: false });
    }
  },

  reset() {
    useRingtoneStore.getState().reset();
    set({ error: null });
  },
}));
