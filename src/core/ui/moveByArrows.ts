import type { KeyboardEvent } from 'react';

/** `any`: every arrow leads to a neighbour. `grid`: up and down lead to the next row, and the edges are the end. */
type Layout = 'row' | 'column' | 'any' | 'grid';

/**
 * For the key presses of a group, such as a tab list: the arrows move the focus among its items. Gives the item that
 * has it now, for groups that choose on the way.
 */
export function moveByArrows(
  event: KeyboardEvent<HTMLElement>,
  items: string,
  layout: Layout,
): HTMLElement | undefined {
  const all = [...event.currentTarget.querySelectorAll<HTMLElement>(items)];
  const at = all.indexOf(event.target as HTMLElement);
  const step = stepOf(event.key, layout, all);
  if (!step || at < 0) return undefined;
  event.preventDefault();
  const next = layout === 'grid' ? all[at + step] : all[(at + step + all.length) % all.length];
  next?.focus();
  return next;
}

function stepOf(key: string, layout: Layout, items: readonly HTMLElement[]): number | undefined {
  const across = { ArrowLeft: -1, ArrowRight: 1 }[key];
  const down = { ArrowUp: -1, ArrowDown: 1 }[key];
  if (layout === 'row') return across;
  if (layout === 'column') return down;
  return across ?? (down && layout === 'grid' ? down * columnsOf(items) : down);
}

function columnsOf(items: readonly HTMLElement[]): number {
  const top = (item?: HTMLElement) => item?.getBoundingClientRect().top;
  const firstBelow = items.findIndex((item) => top(item) !== top(items[0]));
  return firstBelow < 0 ? items.length : firstBelow;
}

/** For tab lists. The arrows only move the focus: what a tab shows may take it away. */
export const moveAmongTabs = (event: KeyboardEvent<HTMLElement>) =>
  void moveByArrows(event, '[role="tab"]', 'row');
