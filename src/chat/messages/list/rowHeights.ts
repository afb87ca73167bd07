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
  /** The last sum, which mostly grows or shrinks by a few rows at its end. */
  private last = { firstId: 0, lastId: 0, start: 0, end: 0, height: 0 };

  set(id: number, height: number): void {
    if (this.known.size === ENOUGH_ROWS && !this.known.has(id)) {
      const total = [...this.known.values()].reduce((sum, one) => sum + one, 0);
      this.guess = total / ENOUGH_ROWS;
      this.last.end = 0;
    }
    if (id >= this.last.firstId && id <= this.last.lastId && this.known.get(id) !== height) this.last.end = 0;
    this.known.set(id, height);
  }

  of(id: number): number {
    return this.known.get(id) ?? this.guess;
  }

  sum(rows: readonly Row[], { start, end }: Span): number {
    const { last } = this;
    const isKnown =
      last.end > last.start &&
      start === last.start &&
      rows[start]?.id === last.firstId &&
      rows[last.end - 1]?.id === last.lastId;
    let height = isKnown ? last.height : 0;
    const from = isKnown ? last.end : start;
    for (let i = from; i < end; i++) height += this.of((rows[i] as Row).id);
    for (let i = end; i < from; i++) height -= this.of((rows[i] as Row).id);
    // Small gaps cost nothing, and would push out the one that does.
    if (end - start > ENOUGH_ROWS) {
      const [firstId, lastId] = [(rows[start] as Row).id, (rows[end - 1] as Row).id];
      this.last = { firstId, lastId, start, end, height };
    }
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
