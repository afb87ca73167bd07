const RATIO = 16 / 9;

/** The size at which so many equal 16:9 tiles fill a stage best. */
export function largestTileSize(count: number, width: number, height: number, gap: number) {
  let best = 0;
  for (let columns = 1; columns <= count; columns++) {
    const rows = Math.ceil(count / columns);
    const byWidth = (width - gap * (columns - 1)) / columns;
    const byHeight = ((height - gap * (rows - 1)) / rows) * RATIO;
    best = Math.max(best, Math.min(byWidth, byHeight));
  }
  const tileWidth = Math.floor(best * 100) / 100;
  return { width: tileWidth, height: tileWidth / RATIO };
}
