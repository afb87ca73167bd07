import { useEffect, useState } from 'react';

/** True once the flag has stayed on for that long; false as soon as it goes off. */
export function useDelayedFlag(flag: boolean, delayMs: number): boolean {
  const [lasted, setLasted] = useState(false);
  useEffect(() => {
    if (!flag) return;
    const timer = setTimeout(() => setLasted(true), delayMs);
    return () => {
      clearTimeout(timer);
      setLasted(false);
    };
  }, [flag, delayMs]);
  return flag && lasted;
}
