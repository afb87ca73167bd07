import { useEffect, useState } from 'react';

const CONFIRMED_FOR_MS = 1500;

/** Copies text, and tells for a moment that it did. */
export function useCopy() {
  const [copied, setCopied] = useState(false);

  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), CONFIRMED_FOR_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy(text: string) {
    try {
      await navigator.clipboard.writeText(text);
      setCopied(true);
    } catch {
      // The browser may refuse.
    }
  }
  return { copied, copy };
}
