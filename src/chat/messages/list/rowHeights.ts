/** Used until the first row has been measured. */
const FIRST_GUESS_PX = 60;

interface Row {
  id: number;
}

/** A part of the list by position; the end is not included. */
export interface Span {
  start: number;
  end: number;
}

/** Remembers how high rows were when they were last drawn, and guesses the height of all others. */
export class RowHeights {
  private readonly known = new Map<number, number>();
  private total = 0;

  set(id: number, height: number): void {
    this.total += height - (this.known.get(id) ?? 0);
    this.known.set(id, height);
  }

  of(id: number): number {
    return this.known.get(id) ?? (this.known.size ? this.total / this.known.size : FIRST_GUESS_PX);
  }

  sum(rows: readonly Row[], { start, end }: Span): number {
    const guess = this.of(Number.NaN);
    let height = 0;
    for (let i = start; i < end; i++) height += this.known.get((rows[i] as Row).id) ?? guess;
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
