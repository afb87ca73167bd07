import { useCallback, useEffect, useState } from 'react';
import { CURRENT_RELEASE } from './currentRelease';

const SEEN_KEY = 'velmora:whatsnew:seen';

function readSeen(): string | null {
  try {
    return localStorage.getItem(SEEN_KEY);
  } catch {
    return null;
  }
}

function markSeen(): void {
  try {
    localStorage.setItem(SEEN_KEY, CURRENT_RELEASE);
  } catch {
    // Without storage the notes never open by themselves, which is the quieter mistake.
  }
}

/** Opens the release notes once after an update, and whenever asked. */
export function useWhatsNew(): { open: boolean; show: () => void; close: () => void } {
  const [open, setOpen] = useState(() => {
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
