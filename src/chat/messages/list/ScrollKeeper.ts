import { isOwnDoing, SETTLE_MS } from '@/core/ui/settleMoved';
import { type Glide, glideLeft, isMotionReduced } from './glide';

/** The list counts as read to its end when it is this close to it. */
const NEAR_END_PX = 80;
const NEAR_TOP_PX = 80;
/** More rows are asked for when fewer than this many pixels of them are left beyond an edge. */
const READY_PX = 500;

/** A scroll that no event has told of yet can only be the person's this soon after a sign of one. */
const SCROLLING_MS = 300;
const SIGNS_OF_SCROLLING = ['wheel', 'touchmove', 'keydown', 'pointerdown', 'focusin'] as const;

/** Where a message stands on screen. */
interface Place {
  id: number;
  /** From the top edge of the list down to the message. */
  offset: number;
}

/** A row that is on the page, measured from the beginning of all that scrolls. */
interface DrawnRow {
  id: number;
  /** Of the message itself: its day and the like stand above it. */
  top: number;
  bottom: number;
}

interface KeeperEvents {
  /** The rows around `place` have to be drawn before the next frame. */
  redraw: () => void;
  /** The row that belongs at some height into a gap. */
  rowInGap: (gap: HTMLElement, px: number) => number | undefined;
  measured: (id: number, height: number) => void;
  atEnd: (atEnd: boolean) => void;
  /** The person has scrolled to the beginning. */
  reachTop: () => void;
}

/**
 * Holds what a person reads in its place while rows are added, removed, drawn and resized around it. It notes where
 * the messages on screen stand, and after every change scrolls so that they stand there again.
 *
 * Browsers' own scroll anchoring is switched off for the list: not all have it, and two of them would move it twice.
 */
export class ScrollKeeper {
  /** The list stays at its end, whatever is added there. */
  private followsEnd = true;
  /** The messages on screen. The first of them that still exists is the one that stays. */
  private seen: readonly Place[] = [];
  /** Where the list was last put: any other position is the person's doing. */
  private putAt = 0;
  /** The same before the browser rounded it, so that many small corrections do not add up to a shift. */
  private exactTop = 0;
  private wasAtEnd = true;
  /** What the list was last brought to, such as the first unread message. */
  private goalId: number | undefined;
  /** The last row, once all of it has been on screen. */
  private lastSeenId: number | undefined;
  /** How much the list could show at once then. */
  private seenHeight = 0;
  /** Where a smooth scroll begins, until its goal is drawn. */
  private glideFrom: number | null = null;
  private glide: Glide | null = null;
  private readonly sizes = new ResizeObserver(() => this.settle());
  private readonly onScroll = () => this.scrolled();
  /** Where the list itself begins on screen: what comes or goes above it moves all messages. */
  private edge = 0;
  /** Whoever turns the window, or puts a phone's keyboard away, moves the messages themselves. */
  private windowSize = '';
  /** When others have just moved the messages, and where those stood before. */
  private moves: readonly { at: number; from: readonly Place[]; edge: number }[] = [];
  private scrollingUntil = 0;
  private readonly onSign = () => {
    this.scrollingUntil = performance.now() + SCROLLING_MS;
  };

  constructor(
    private readonly scroller: HTMLElement,
    private readonly content: HTMLElement,
    private readonly events: KeeperEvents,
  ) {
    scroller.addEventListener('scroll', this.onScroll, { passive: true });
    for (const sign of SIGNS_OF_SCROLLING) scroller.addEventListener(sign, this.onSign, { passive: true });
    scroller.addEventListener('click', this.onClick, true);
    this.sizes.observe(scroller);
    this.sizes.observe(content);
  }

  stop(): void {
    this.sizes.disconnect();
    this.glide = null;
    this.scroller.removeEventListener('scroll', this.onScroll);
    for (const sign of SIGNS_OF_SCROLLING) this.scroller.removeEventListener(sign, this.onSign);
    this.scroller.removeEventListener('click', this.onClick, true);
  }

  /** The rows around it are to be drawn, or without one the last rows. */
  get place(): Place | null {
    return this.followsEnd ? null : (this.seen[0] ?? null);
  }

  /** Brings a message to a place, or the end into view. */
  show(goal: Place | 'end', smooth: boolean): void {
    this.followsEnd = goal === 'end';
    this.lastSeenId = undefined;
    this.goalId = goal === 'end' ? undefined : goal.id;
    if (goal !== 'end') this.seen = [goal];
    this.glide = null;
    this.putAt = this.scroller.scrollTop;
    this.glideFrom = smooth && !isMotionReduced() ? this.putAt : null;
    this.events.redraw();
  }

  /** To be called after every change of the rows, before it is painted. */
  settle(): void {
    // The person may have scrolled in the very moment of the change, which is told only later. Without a sign of it
    // the browser has moved the list: rows that shrink before others are added leave it cut short for a moment.
    if (performance.now() < this.scrollingUntil && this.isMovedByPerson()) this.followPerson();
    const rows = this.drawnRows();
    // Opened at a message near the end, the list shows all there is: whoever reads that sees what is added, too, and
    // still sees it after a call or a keyboard took some of the room.
    const last = rows.at(-1)?.id;
    if (this.lastSeenId !== undefined && last !== undefined) {
      if (last > this.lastSeenId || this.scroller.clientHeight < this.seenHeight) this.followsEnd = true;
    }
    const before = { from: this.seen, edge: this.edge };
    const windowSize = `${innerWidth} ${innerHeight}`;
    const isOwn = isOwnDoing() || windowSize !== this.windowSize;
    this.windowSize = windowSize;
    this.putBack(rows);
    if (this.glideFrom !== null) this.startGlide(this.glideFrom);
    this.look(rows);
    if (isOwn || !this.seen.some(({ id }) => Math.abs(this.wayFrom(before, id)) > 1)) return;
    this.moves = [...this.newMoves(), { at: performance.now(), ...before }];
  }

  private newMoves() {
    return this.moves.filter(({ at }) => performance.now() - at < SETTLE_MS);
  }

  /** How far a message has moved down on screen since it stood among those places. */
  private wayFrom({ from, edge }: { from: readonly Place[]; edge: number }, id: number): number {
    const offsetIn = (all: readonly Place[]) => all.find((one) => one.id === id)?.offset;
    return this.edge - edge + (offsetIn(this.seen) ?? Number.NaN) - (offsetIn(from) ?? Number.NaN);
  }

  /**
   * A new message moves all others up. A tap that comes just then on another button than the one that stood there was
   * not meant for it: it would vote for the next answer of a poll, or end that. Who uses a mouse is looked after
   * everywhere.
   */
  private readonly onClick = (event: MouseEvent) => {
    const button = (event.target as Element).closest('button');
    const row = button?.closest<HTMLElement>('[data-row]');
    // Keys have no place.
    if (!button || !row || !event.detail || (event as PointerEvent).pointerType === 'mouse') return;
    const [first] = this.newMoves();
    if (!first) return;
    const { top, bottom } = button.getBoundingClientRect();
    const aimedAt = event.clientY + this.wayFrom(first, Number(row.dataset.row));
    if (top <= aimedAt && aimedAt <= bottom) return;
    // Whoever taps where only words stood has followed the button.
    const stood = Number.isNaN(aimedAt) ? null : document.elementFromPoint(event.clientX, aimedAt);
    if (this.content.contains(stood) && !stood?.closest('a, button')) return;
    event.preventDefault();
    event.stopPropagation();
  };

  private scrolled(): void {
    if (this.isCutShort()) this.settle();
    else if (this.isMovedByPerson()) {
      // A swipe glides on without any other sign.
      this.onSign();
      this.followPerson();
      this.look(this.drawnRows());
    }
  }

  /** When content shrinks, the browser moves the list back to what is left of it. */
  private isCutShort(): boolean {
    return this.putAt > this.scroller.scrollHeight - this.scroller.clientHeight + 1;
  }

  private isMovedByPerson(): boolean {
    return !this.isCutShort() && Math.abs(this.scroller.scrollTop - this.putAt) > 1;
  }

  private followPerson(): void {
    this.moves = [];
    this.lastSeenId = undefined;
    const { scrollTop } = this.scroller;
    const moved = scrollTop - this.putAt;
    this.followsEnd = moved > 0 && this.distanceToEnd() < NEAR_END_PX;
    this.seen = this.seen.map(({ id, offset }) => ({ id, offset: offset - moved }));
    this.glide = null;
    this.glideFrom = null;
    this.putAt = scrollTop;
    this.exactTop = scrollTop;
    if (scrollTop < NEAR_TOP_PX) this.events.reachTop();
  }

  private distanceToEnd(): number {
    const { scrollHeight, scrollTop, clientHeight } = this.scroller;
    return scrollHeight - scrollTop - clientHeight;
  }

  private drawnRows(): DrawnRow[] {
    const origin = this.scroller.getBoundingClientRect().top - this.scroller.scrollTop;
    return [...this.content.querySelectorAll<HTMLElement>(':scope > [data-row]')].map((row) => {
      const id = Number(row.dataset.row);
      const { top, bottom, height } = row.getBoundingClientRect();
      this.events.measured(id, height);
      const message = row.querySelector('[data-mid]');
      return { id, top: (message?.getBoundingClientRect().top ?? top) - origin, bottom: bottom - origin };
    });
  }

  /** Scrolls to where everything stands as it did. */
  private putBack(rows: readonly DrawnRow[]): void {
    const end = this.scroller.scrollHeight - this.scroller.clientHeight;
    // What the last message gains, such as a reaction or a line, is seen as long as that hides nothing unread.
    const hasRoom =
      this.lastSeenId !== undefined && rows.some(({ id, top }) => id === this.goalId && top >= end);
    const top = this.followsEnd || hasRoom ? end : this.topThatKeeps(rows);
    if (top === undefined) return;
    const onItsWay = this.glide ? glideLeft(this.glide, performance.now()) : 0;
    this.exactTop = Math.max(0, Math.min(top + onItsWay, end));
    if (Math.abs(this.exactTop - this.scroller.scrollTop) >= 0.5) this.scroller.scrollTop = this.exactTop;
    this.putAt = this.scroller.scrollTop;
  }

  private topThatKeeps(rows: readonly DrawnRow[]): number | undefined {
    for (const { id, offset } of this.seen) {
      const row = rows.find((one) => one.id === id);
      if (row) return row.top - offset;
    }
  }

  private startGlide(from: number): void {
    const way = from - this.scroller.scrollTop;
    // Rows further off may not be drawn: the last half screen of the way is enough to show the direction.
    const most = this.scroller.clientHeight / 2;
    this.glide = { fromPx: Math.max(-most, Math.min(most, way)), startedAt: performance.now() };
    this.glideFrom = null;
    this.step();
  }

  private step(): void {
    if (!this.glide) return;
    const rows = this.drawnRows();
    this.putBack(rows);
    if (glideLeft(this.glide, performance.now()) === 0) {
      this.glide = null;
      this.look(rows);
    } else requestAnimationFrame(() => this.step());
  }

  /** Notes what is on screen, and asks for rows where they are about to be missing. */
  private look(rows: readonly DrawnRow[]): void {
    const { clientHeight } = this.scroller;
    // Not laid out, as behind another screen.
    if (clientHeight === 0) return;

    const atEnd = this.followsEnd || this.distanceToEnd() < NEAR_END_PX;
    if (atEnd !== this.wasAtEnd) {
      this.wasAtEnd = atEnd;
      this.events.atEnd(atEnd);
    }

    // On its way, the list still holds on to where it is going.
    if (this.glide) return;
    this.edge = this.scroller.getBoundingClientRect().top;
    // Once seen, it may grow, as by a reaction: so close to the end, nothing would tell of what is written next.
    const near = this.lastSeenId === undefined ? 1 : NEAR_END_PX - 1;
    this.lastSeenId = this.distanceToEnd() <= near ? rows.at(-1)?.id : undefined;
    this.seenHeight = clientHeight;
    const seen = rows
      .filter(({ top, bottom }) => bottom > this.exactTop && top < this.exactTop + clientHeight)
      .map(({ id, top }) => ({ id, offset: top - this.exactTop }));
    // One that begins on screen is the better hold: a change inside the others moves only their own end.
    const begun = seen.findIndex(({ offset }) => offset >= 0);
    this.seen = seen.length > 0 ? [...seen.slice(begun), ...seen.slice(0, begun)] : this.placeInGap();

    if (this.gapsWithin(READY_PX).length > 0) this.events.redraw();
  }

  private gapsWithin(px: number): HTMLElement[] {
    const view = this.scroller.getBoundingClientRect();
    return [...this.content.querySelectorAll<HTMLElement>(':scope > [data-gap]')].filter((gap) => {
      const { top, bottom } = gap.getBoundingClientRect();
      return bottom > view.top - px && top < view.bottom + px;
    });
  }

  /** After a leap to where nothing is drawn. */
  private placeInGap(): Place[] {
    const gap = this.gapsWithin(0)[0];
    if (!gap) return [];
    const into = this.scroller.getBoundingClientRect().top - gap.getBoundingClientRect().top;
    const id = this.events.rowInGap(gap, Math.max(0, into));
    return id === undefined ? [] : [{ id, offset: 0 }];
  }
}
