import { type RefObject, useEffect, useState } from 'react';

/** Which child of a list stands at the top of what is in view; `contents` names what the list shows. */
export function useTopGroup(list: RefObject<HTMLElement | null>, contents: string): number {
  const [top, setTop] = useState(0);

  useEffect(() => {
    const groups = [...(list.current?.children ?? [])];
    const inView = new Set<Element>();
    const observer = new IntersectionObserver(
      (changes) => {
        for (const { target, isIntersecting } of changes) {
          if (isIntersecting) inView.add(target);
          else inView.delete(target);
        }
        const first = groups.findIndex((group) => inView.has(group));
        if (first >= 0) setTop(first);
      },
      // A line near the top, which one group at a time crosses.
      { root: list.current?.closest('.scroll'), rootMargin: '-30% 0px -69%' },
    );
    for (const group of groups) observer.observe(group);
    return () => observer.disconnect();
  }, [list, contents]);

  return top;
}
