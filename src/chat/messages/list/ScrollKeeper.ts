import { type Glide, glideLeft, isMotionReduced } from './glide';

/** The list counts as read to its end when it is this close to it. */
const NEAR_END_PX = 80;
const NEAR_TOP_PX = 80;
/** Space left above a message that the list is opened at. */
const TOP_SPACE_PX = 12;
/** Rows are drawn anew when fewer than this many pixels of them are left beyond the edge. */
const READY_PX = 500;

/** A row that must be drawn, with the distance of its top edge from the top of the list. */
export interface Place {
  id: number;
  offset: number;
}

/** A row that is drawn, with its top edge measured from the beginning of all that scrolls. */
interface DrawnRow extends Place {
  height: number;
  element: HTMLElement;
}

type Hold =
  /** Follows what is added at the end. */
  | { kind: 'end' }
  /** One row stays at an offset, which is settled once its height is known. */
  | { kind: 'row'; id: number; offset: number | null }
  /** Whichever of these rows still exists stays where it is. */
  | { kind: 'reading'; rows: readonly Place[] };

interface KeeperEvents {
  /** Rows around a place are needed, or the last ones; at once when the person would see a gap. */
  draw: (place: Place | null, atOnce: boolean) => void;
  /** The row that belongs at some height into a gap. */
  rowInGap: (gap: HTMLElement, px: number) => number | undefined;
  atEnd: (atEnd: boolean) => void;
  /** The person has scrolled to the beginning. */
  reachTop: () => void;
}

/**
 * Holds what a person reads in its place while rows are added, removed, drawn and resized around it. Browsers'
 * own scroll anchoring is switched off for the list: not all have it, and two of them would move it twice.
 */
export class ScrollKeeper {
  private hold: Hold = { kind: 'end' };
  private glide: Glide | null = null;
  /** Where the list was last put: any other position is the person's doing. */
  private putAt = 0;
  /** The same before the browser rounded it, so that many small corrections do not add up to a shift. */
  private exactTop = 0;
  private isAtEnd = true;
  private readonly sizes: ResizeObserver;
  private readonly onScroll = () => this.scrolled();

  constructor(
    private readonly scroller: HTMLElement,
    private readonly content: HTMLElement,
    private readonly events: KeeperEvents,
    private readonly measured: (id: number, height: number) => void,
  ) {
    scroller.addEventListener('scroll', this.onScroll, { passive: true });
    this.sizes = new ResizeObserver(() => this.settle());
    this.sizes.observe(scroller);
    this.sizes.observe(content);
  }

  stop(): void {
    this.sizes.disconnect();
    this.glide = null;
    this.scroller.removeEventListener('scroll', this.onScroll);
  }

  /** To be called after every change of the rows, before it is painted. */
  settle(): void {
    // A key that moves the focus also scrolls to it, and the focused row may change before that is announced.
    if (this.isMovedByPerson()) this.scrolled();
    const rows = this.drawnRows();
    for (const { id, height } of rows) this.measured(id, height);
    this.keepStill(rows);
    this.look(rows);
  }

  showEnd(smooth: boolean): void {
    this.hold = { kind: 'end' };
    this.events.draw(null, smooth);
    this.go(smooth);
  }

  show(id: number, at: 'top' | 'centre', smooth: boolean): void {
    this.hold = { kind: 'row', id, offset: at === 'top' ? TOP_SPACE_PX : null };
    this.events.draw({ id, offset: at === 'top' ? TOP_SPACE_PX : this.scroller.clientHeight / 2 }, smooth);
    this.go(smooth);
  }

  private go(smooth: boolean): void {
    this.glide = null;
    const before = this.scroller.scrollTop;
    this.putAt = before;
    this.settle();
    const way = before - this.scroller.scrollTop;
    if (!smooth || Math.abs(way) < 1 || isMotionReduced()) return;
    // Rows further off may not be drawn: the last screenful of the way is enough to show the direction.
    const most = this.scroller.clientHeight / 2;
    this.glide = { fromPx: Math.max(-most, Math.min(most, way)), startedAt: performance.now() };
    this.step();
  }

  private step(): void {
    if (!this.glide) return;
    const rows = this.drawnRows();
    this.keepStill(rows);
    if (glideLeft(this.glide, performance.now()) === 0) {
      this.glide = null;
      this.look(rows);
    } else requestAnimationFrame(() => this.step());
  }

  /** When content shrinks, the browser moves the list back to what is left of it. */
  private isCutShort(): boolean {
    return this.putAt > this.scroller.scrollHeight - this.scroller.clientHeight + 1;
  }

  private isMovedByPerson(): boolean {
    return !this.isCutShort() && Math.abs(this.scroller.scrollTop - this.putAt) > 1;
  }

  private scrolled(): void {
    if (this.isCutShort()) {
      this.settle();
      return;
    }
    const { scrollTop } = this.scroller;
    const moved = scrollTop - this.putAt;
    const byPerson = this.isMovedByPerson();
    if (byPerson) {
      this.glide = null;
      this.putAt = scrollTop;
      this.exactTop = scrollTop;
      const reachedEnd = moved > 0 && this.distanceToEnd() < NEAR_END_PX;
      if (reachedEnd !== (this.hold.kind === 'end')) {
        this.hold = reachedEnd ? { kind: 'end' } : { kind: 'reading', rows: [] };
        if (reachedEnd) this.events.draw(null, false);
        else this.events.draw(this.placeOf(this.visible(this.drawnRows())), false);
      } else if (this.hold.kind === 'row') this.hold = { kind: 'reading', rows: [] };
    }
    this.look(this.drawnRows());
    if (byPerson && scrollTop < NEAR_TOP_PX) this.events.reachTop();
  }

  private distanceToEnd(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.scroller;
    return scrollHeight - scrollTop - clientHeight;
  }

  private drawnRows(): DrawnRow[] {
    const origin = this.scroller.getBoundingClientRect().top - this.scroller.scrollTop;
    return [...this.content.querySelectorAll<HTMLElement>(':scope > [data-row]')].map((element) => {
      const { top, height } = element.getBoundingClientRect();
      return { id: Number(element.dataset.row), offset: top - origin, height, element };
    });
  }

  private keepStill(rows: readonly DrawnRow[]): void {
    const { hold } = this;
    let top: number | undefined;
    if (hold.kind === 'end') {
      top = this.scroller.scrollHeight - this.scroller.clientHeight;
    } else if (hold.kind === 'row') {
      const row = rows.find(({ id }) => id === hold.id);
      if (!row) return;
      // Its day and the like stand above the message itself.
      const message = row.element.querySelector('[data-mid]') ?? row.element;
      const lead = message.getBoundingClientRect().top - row.element.getBoundingClientRect().top;
      hold.offset ??= Math.max(TOP_SPACE_PX, (this.scroller.clientHeight - row.height + lead) / 2);
      top = row.offset + lead - hold.offset;
    } else {
      for (const { id, offset } of hold.rows) {
        const row = rows.find((one) => one.id === id);
        if (!row) continue;
        top = this.exactTop + row.offset - offset;
        break;
      }
    }
    if (top === undefined) return;
    if (this.glide) top += glideLeft(this.glide, performance.now());
    const exact = Math.max(0, Math.min(top, this.scroller.scrollHeight - this.scroller.clientHeight));
    this.exactTop = exact;
    if (Math.abs(exact - this.scroller.scrollTop) >= 0.5) this.scroller.scrollTop = exact;
    this.putAt = this.scroller.scrollTop;
  }

  /** Rows on screen; those that begin there come first, as a change inside the others moves only their own end. */
  private visible(rows: readonly DrawnRow[]): DrawnRow[] {
    const top = this.scroller.scrollTop;
    const bottom = top + this.scroller.clientHeight;
    const seen = rows.filter(({ offset, height }) => offset + height > top && offset < bottom);
    const first = seen[0];
    return first && first.offset < top && seen.length > 1 ? [...seen.slice(1), first] : seen;
  }

  private placeOf(visible: readonly DrawnRow[]): Place | null {
    const row = visible[0];
    return row ? { id: row.id, offset: row.offset - this.scroller.scrollTop } : this.placeInGap();
  }

  /** Takes note of what is on screen, and asks for rows where they are about to be missing. */
  private look(rows: readonly DrawnRow[]): void {
    // Not laid out, as behind another screen.
    if (this.scroller.clientHeight === 0) return;
    const visible = this.visible(rows);
    if (this.hold.kind === 'reading') this.hold = { kind: 'reading', rows: visible };

    const atEnd = this.distanceToEnd() < NEAR_END_PX;
    if (atEnd !== this.isAtEnd) {
      this.isAtEnd = atEnd;
      this.events.atEnd(atEnd);
    }

    if (this.glide || this.gapsWithin(READY_PX).length === 0) return;
    this.events.draw(this.hold.kind === 'end' ? null : this.placeOf(visible), this.gapsWithin(0).length > 0);
  }

  private gapsWithin(px: number): HTMLElement[] {
    const view = this.scroller.getBoundingClientRect();
    return [...this.content.querySelectorAll<HTMLElement>(':scope > [data-gap]')].filter((gap) => {
      const { top, bottom } = gap.getBoundingClientRect();
      return bottom > view.top - px && top < view.bottom + px;
    });
  }

  /** After a leap to where nothing is drawn. */
  private placeInGap(): Place | null {
    const gap = this.gapsWithin(0)[0];
    if (!gap) return null;
    const into = this.scroller.getBoundingClientRect().top - gap.getBoundingClientRect().top;
    const id = this.events.rowInGap(gap, Math.max(0, into));
    return id === undefined ? null : { id, offset: 0 };
  }
}
