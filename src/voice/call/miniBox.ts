/** Where the small call window stands, and how large it is, once the person has moved or resized it. */
export interface MiniBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

interface Viewport {
  width: number;
  height: number;
}

const MIN_WIDTH = 220;
const MIN_HEIGHT = 160;
const EDGE_PX = 8;

export const MINI_EDGES = ['n', 's', 'e', 'w', 'ne', 'nw', 'se', 'sw'] as const;
export type MiniEdge = (typeof MINI_EDGES)[number];

/** Keeps the whole of it in view. */
export function movedBox(start: MiniBox, dx: number, dy: number, viewport: Viewport): MiniBox {
  const within = (value: number, max: number) => Math.max(0, Math.min(value, max));
  return {
    ...start,
    left: within(start.left + dx, viewport.width - start.width),
    top: within(start.top + dy, viewport.height - start.height),
  };
}

/** The box after the pointer has drawn an edge or corner that far. The opposite one stays. */
export function resizedBox(
  start: MiniBox,
  edge: MiniEdge,
  dx: number,
  dy: number,
  viewport: Viewport,
): MiniBox {
  const box = { ...start };
  const right = start.left + start.width;
  const bottom = start.top + start.height;
  if (edge.includes('e'))
    box.width = Math.min(viewport.width - EDGE_PX - start.left, Math.max(MIN_WIDTH, start.width + dx));
  if (edge.includes('s'))
    box.height = Math.min(viewport.height - EDGE_PX - start.top, Math.max(MIN_HEIGHT, start.height + dy));
  if (edge.includes('w')) {
    box.left = Math.min(right - MIN_WIDTH, Math.max(0, start.left + dx));
    box.width = right - box.left;
  }
  if (edge.includes('n')) {
    box.top = Math.min(bottom - MIN_HEIGHT, Math.max(0, start.top + dy));
    box.height = bottom - box.top;
  }
  return box;
}
