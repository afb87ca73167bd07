/** Used until enough rows have been measured. */
const FIRST_GUESS_PX = 60;
const ENOUGH_ROWS = 20;

interface Row {
  id: number;
}

/** A part of the list by position; the end is not included. */
export interface Span {
  start: number;
  end: number;
}

/**
 * Remembers how high rows were when they were last drawn, and guesses the height of all others. The guess is made
 * once: with every new one, all that was never drawn would change its height.
 */
export class RowHeights {
  private readonly known = new Map<number, number>();
  private guess = FIRST_GUESS_PX;

  set(id: number, height: number): void {
    if (this.known.size === ENOUGH_ROWS && !this.known.has(id)) {
      const total = [...this.known.values()].reduce((sum, one) => sum + one, 0);
      this.guess = total / ENOUGH_ROWS;
    }
    this.known.set(id, height);
  }

  of(id: number): number {
    return this.known.get(id) ?? this.guess;
  }

  sum(rows: readonly Row[], { start, end }: Span): number {
    let height = 0;
    for (let i = start; i < end; i++) height += this.of((rows[i] as Row).id);
    return height;
  }

  /** The rows that fill a stretch above and below the top edge of one. */
  around(rows: readonly Row[], index: number, abovePx: number, belowPx: number): Span {
    let start = index;
    let end = index;
    for (let left = abovePx; start > 0 && left > 0; start--) left -= this.of((rows[start - 1] as Row).id);
    for (let left = belowPx; end < rows.length && left > 0; end++) left -= this.of((rows[end] as Row).id);
    return { start, end };
  }

  /** The row at a height below the top edge of the first row of a span. */
  at(rows: readonly Row[], { start, end }: Span, px: number): number {
    let index = start;
    for (let left = px; index < end - 1; index++) {
      left -= this.of((rows[index] as Row).id);
      if (left < 0) break;
    }
    return index;
  }
}
