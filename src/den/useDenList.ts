import { useEffect, useRef, useState } from 'react';

interface DenList<T> {
  /** Undefined until it is loaded; a later failure keeps what is known. */
  value: T | undefined;
  failed: boolean;
}

/** What a Den's server holds, loaded again whenever `version` grows. A late answer never covers a newer one. */
export function useDenList<T>(load: () => Promise<T>, version: number) {
  const [list, setList] = useState<DenList<T>>({ value: undefined, failed: false });
  const latest = useRef(0);

  async function reload(): Promise<void> {
    const run = ++latest.current;
    const next = await load().then(
      (value) => ({ value, failed: false }),
      () => null,
    );
    if (run === latest.current) setList((known) => next ?? { ...known, failed: true });
  }

  // The version is the reason to load, though nothing reads it.
  useEffect(() => {
    void reload();
    return () => {
      latest.current++;
    };
  }, [version]);

  return { ...list, reload };
}
