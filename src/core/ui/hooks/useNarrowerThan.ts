import { useCallback, useState } from 'react';

/** Whether the element that gets the returned ref has at most `widthPx` of content width. */
export function useNarrowerThan(widthPx: number) {
  const [narrow, setNarrow] = useState(false);
  const ref = useCallback(
    (element: HTMLElement | null) => {
      if (!element) return;
      const observer = new ResizeObserver(([entry]) => {
        if (entry) setNarrow(entry.contentRect.width <= widthPx);
      });
      observer.observe(element);
      return () => observer.disconnect();
    },
    [widthPx],
  );
  return [ref, narrow] as const;
}
