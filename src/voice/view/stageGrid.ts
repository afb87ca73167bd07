/** How many tiles stand side by side. */
export function stageColumns(count: number, isPhone: boolean): number {
  if (isPhone) return count <= 2 ? 1 : 2;
  if (count === 1) return 1;
  if (count === 2 || count === 4) return 2;
  if (count <= 9) return 3;
  if (count <= 16) return 4;
  return Math.ceil(Math.sqrt(count));
}

/** Where a tile stands in a cell taller than itself: leaning towards the middle row, so that rows stay together. */
export function leanOf(index: number, count: number, columns: number): 'start' | 'center' | 'end' {
  const rowsBelow = Math.ceil(count / columns) - 1 - Math.floor(index / columns);
  const rowsAbove = Math.floor(index / columns);
  if (rowsAbove === rowsBelow) return 'center';
  return rowsAbove < rowsBelow ? 'end' : 'start';
}

/**
 * Where a tile stands in a grid of half columns, so that a short last row can be centred. Nothing for the tiles that
 * simply follow the one before.
 */
export function gridColumnOf(index: number, count: number, columns: number): string | undefined {
  const inLastRow = count % columns;
  return inLastRow > 0 && index === count - inLastRow ? `${columns - inLastRow + 1} / span 2` : undefined;
}
