import { useCallback, useEffect, useState } from 'react';
import { deviceValues } from '@/core/state/storedValues';
import { CURRENT_RELEASE } from './currentRelease';

const SEEN_KEY = 'velmora:whatsnew:seen';

const readSeen = () => deviceValues.read(SEEN_KEY);
const markSeen = () => deviceValues.write(SEEN_KEY, CURRENT_RELEASE);

/** Opens the release notes once after an update, and whenever asked. */
export function useWhatsNew(): { open: boolean; show: () => void; close: () => void } {
  const [open, setOpen] = useState(() => {
    // Without storage the notes never open by themselves, which is the quieter mistake.
    const seen = readSeen();
    return Boolean(seen) && seen !== CURRENT_RELEASE;
  });

  useEffect(() => {
    // Someone new has nothing to catch up on.
    if (!readSeen()) markSeen();
  }, []);

  const show = useCallback(() => setOpen(true), []);
  const close = useCallback(() => {
    setOpen(false);
    markSeen();
  }, []);
  return { open, show, close };
}
