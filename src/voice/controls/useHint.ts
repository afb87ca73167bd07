import { useCallback, useEffect, useState } from 'react';

const HINT_MS = 6000;

/** A line for the person that goes by itself. */
export function useHint() {
  // An object, so that the same text shown again stays for its whole time.
  const [hint, setHint] = useState<{ text: string } | null>(null);
  useEffect(() => {
    if (!hint) return;
    const timer = setTimeout(() => setHint(null), HINT_MS);
    return () => clearTimeout(timer);
  }, [hint]);
  return [hint?.text, useCallback((text: string) => setHint({ text }), [])] as const;
}
