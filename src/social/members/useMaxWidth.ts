import { type RefObject, useLayoutEffect, useState } from 'react';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';

const LIMIT_PX = 600;
/** However little room there is. */
const FLOOR_PX = 160;
/** What the column that takes the rest needs. */
const MAIN_PX = 280;

const px = (length: string) => Number.parseFloat(length) || 0;

/** The room that the columns beside a panel leave it. */
function measure(panel: HTMLElement, parent: HTMLElement): number {
  const { paddingLeft, paddingRight, columnGap } = getComputedStyle(parent);
  let room = parent.clientWidth - px(paddingLeft) - px(paddingRight) - MAIN_PX;
  let columns = 0;
  for (const child of parent.children) {
    const { display, position, flexGrow } = getComputedStyle(child);
    if (display === 'none' || position === 'fixed' || position === 'absolute') continue;
    columns += 1;
    if (child !== panel && flexGrow === '0') room -= (child as HTMLElement).offsetWidth;
  }
  room -= px(columnGap) * (columns - 1);
  return Math.round(Math.max(FLOOR_PX, Math.min(room, LIMIT_PX)));
}

/** How wide a side panel may be, as its neighbours come, go and change. Phones show it by itself. */
export function useMaxWidth(panel: RefObject<HTMLElement | null>): number {
  const isPhone = useMediaQuery();
  const [max, setMax] = useState(LIMIT_PX);
  useLayoutEffect(() => {
    const parent = panel.current?.parentElement;
    if (isPhone || !parent) return;
    const update = () => panel.current && setMax(measure(panel.current, parent));
    const observer = new ResizeObserver(update);
    for (const element of [parent, ...parent.children]) {
      if (element !== panel.current) observer.observe(element);
    }
    update();
    return () => observer.disconnect();
  }, [panel, isPhone]);
  return max;
}
