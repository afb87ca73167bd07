import { isTextField } from './keepFocus';
import { BUTTON } from './secondPress';

export const SETTLE_MS = 500;
/** On a slow line, what was pressed may change so late because of that. */
export const ANSWER_MS = 5000;
/** A press that follows a change sooner was no answer to it. */
export const REACTION_MS = 250;

/** So soon after a press, a drop or a turn of the wheel, rows move because of it. */
let pressedAt = Number.NEGATIVE_INFINITY;
/** The last click, and the first one on the same thing. */
let click = { on: null as Node | null, at: pressedAt, firstAt: pressedAt };
for (const type of ['click', 'contextmenu', 'drop', 'keydown', 'wheel']) {
  document.addEventListener(
    type,
    (event) => {
      if (type === 'click') {
        const [on, at] = [event.target as Node, performance.now()];
        click = { on, at, firstAt: on === click.on ? click.firstAt : at };
      }
      const { key } = event as KeyboardEvent;
      const isInMenu = /^Arrow/.test(key) && (event.target as Element).matches('[role^=menu]');
      // On the way to an answer, one changes nothing.
      if (!isInMenu && !/^(Tab|Shift)$/.test(key)) pressedAt = performance.now();
    },
    true,
  );
}

/** Whether the person has just brought about what changes. */
export const isOwnDoing = () => performance.now() - pressedAt < SETTLE_MS;

/** Whether what the person has clicked lately is gone, perhaps late, and because of that. */
const hasClickedGone = () => performance.now() - click.at < ANSWER_MS && !click.on?.isConnected;

/**
 * Whoever goes through a list, such as of requests, presses the next row as soon as the last one has gone. One that only
 * changes its place counts as removed as well, and is still there.
 */
const isAnswer = (changes: MutationRecord[]) =>
  hasClickedGone() &&
  changes.some(({ removedNodes }) => [...removedNodes].some((row) => row.contains(click.on)));

const canBePressed = (row: Element | undefined): boolean =>
  !!row && (row.matches('button, [role=option]') || !!row.querySelector('button, select'));

/**
 * A `ref` for a list whose rows come, go and change places by what others do. A press on a row that has just taken
 * another one's place was meant for that one, so for a moment it goes nowhere. Rows that fill a list which was loading
 * take it at once. `.sudden` does it for what appears alone.
 *
 * @param growsUp its last row keeps its place when others come or go
 * @param within matches rows that are no children of it, as those of several lists below each other
 */
export function settleMoved(list: Element | null, growsUp = false, within?: string) {
  if (!list) return;
  const rowsNow = () => {
    const rows = [...(within ? list.querySelectorAll(within) : list.children)];
    return growsUp ? rows.reverse() : rows;
  };
  let before = rowsNow();
  let height = growsUp ? list.clientHeight : 0;
  const watcher = new MutationObserver((changes) => {
    const rows = rowsNow();
    const grown = growsUp ? list.clientHeight - height : 0;
    height += grown;
    const moved = rows.filter((row, place) => row !== before[place] && canBePressed(before[place]));
    before = rows;
    // Whoever sees nothing happen for so long presses again, perhaps just as the next row has come there.
    const isLate = isAnswer(changes) && performance.now() - click.firstAt > SETTLE_MS;
    if (isOwnDoing() && !isLate) return;
    for (const row of moved)
      row.animate?.({ pointerEvents: ['none', 'none'] }, isLate ? REACTION_MS : SETTLE_MS);
    if (!grown) return;
    // Its top has come over what lies above it, or has gone from there.
    const { x, y, width } = list.getBoundingClientRect();
    settlePlace(new DOMRect(x, y, width, grown));
  });
  watcher.observe(list, { childList: true, subtree: !!within });
  return () => watcher.disconnect();
}

let gone: { at: number; place: DOMRect; focused: Element | null; within: Node }[] = [];

/**
 * What is pressed there for a moment was meant for something that has gone.
 *
 * @param focused what had the keyboard: a key that another element gets was meant for it, too
 * @param within drops its own presses alone: what lies over it, such as a call, hears them all
 */
export function settlePlace(place: DOMRect, focused: Element | null = null, within: Node = document): void {
  const at = performance.now();
  gone = [...gone.filter((one) => at - one.at < SETTLE_MS), { at, place, focused, within }];
}

/** The same for the whole window, as when something comes or goes that fills it. */
export const settleWindow = (focused?: Element | null) =>
  settlePlace(new DOMRect(0, 0, innerWidth, innerHeight), focused);

/**
 * A `ref` for what comes and goes above a list by itself: the conversations or a table's entries below move. A press just
 * then would open another conversation, and the words go there, or vote for another entry. A chat looks after its messages
 * itself.
 */
export function settleBelow(above: Element | null) {
  if (!above) return;
  const settle = () => {
    const list = above.parentElement?.querySelector(':scope > ul, .scroll:has(> table)');
    // Once it has moved, or gone with the whole page.
    if (list && !isOwnDoing()) queueMicrotask(() => settlePlace(list.getBoundingClientRect(), null, list));
  };
  settle();
  return settle;
}

/**
 * As others end the 3D room under somebody's hands: the next press would send what is half written below. What lies over
 * the room, such as the tablet or a call, stays and goes on to hear, and so does a field there in which somebody writes.
 */
export function settleRoom(): void {
  if (document.querySelector('.lounge-overlay:not([inert])')) settleWindow(document.activeElement);
}

/**
 * A `ref` for answers that go by themselves, as when a caller gives up. A press that comes just too late was meant for
 * them: it must not vote for what lay below, nor send the half-written message to which the focus returns.
 */
export function settleGone(answers: Element | null) {
  if (!answers) return;
  // On a slow line they go later. "Mute" may then stand in their place, and is meant.
  let isAnswered = false;
  const answer = () => {
    isAnswered = true;
  };
  answers.addEventListener('click', answer);
  answers.setAttribute('data-closable', '');
  return () => {
    answers.removeEventListener('click', answer);
    if (isAnswered || isOwnDoing()) return;
    const { activeElement } = document;
    settlePlace(answers.getBoundingClientRect(), answers.contains(activeElement) ? activeElement : null);
  };
}

/**
 * The same for one of several notices below each other. When it goes, the next ones move up: a press where one of them
 * has just been would dismiss another, or reach what lies below, such as a profile, which closes by that.
 */
export function settleNotice(notice: Element | null) {
  const settle = settleGone(notice);
  return () => {
    settle?.();
    for (let next = notice?.nextElementSibling; next; next = next.nextElementSibling)
      settlePlace(next.getBoundingClientRect());
  };
}

/**
 * To be called as a window goes. On a slow line that is late, and whoever sees nothing happen for so long presses its
 * button again, perhaps just then: after "Join", they would be heard in the voice channel below.
 */
export function settleAnswered(window: Element): void {
  const { on, at, firstAt } = click;
  const now = performance.now();
  // By Escape, it goes at once.
  const isByKey = isOwnDoing() && now - at > SETTLE_MS;
  // A click on a field or on text waits for no answer.
  const button = window.contains(on) && (on as Element).closest(BUTTON);
  if (button && !isByKey && now - firstAt > SETTLE_MS) settlePlace(button.getBoundingClientRect());
}

/**
 * To be called as the keyboard goes on from a window that has closed. If others have closed it, Enter for its button
 * would send what stands half-written below.
 */
export function settleKeys(lost: Element | null): void {
  if (!isOwnDoing() && !hasClickedGone()) settlePlace(new DOMRect(), lost);
}

function isTooLate(event: Event): boolean {
  return gone.some(({ at, place: { left, right, top, bottom }, focused, within }) => {
    if (performance.now() - at > SETTLE_MS) return false;
    if (event instanceof KeyboardEvent) {
      // In a field, a space presses nothing, and may be the first key of somebody who writes on.
      const isPress = event.key === 'Enter' || (event.key === ' ' && !isTextField(event.target as Element));
      return !!focused && event.target !== focused && isPress;
    }
    const { clientX: x, clientY: y } = event as PointerEvent;
    return left <= x && x <= right && top <= y && y <= bottom && within.contains(event.target as Node);
  });
}

/** A press is dropped as a whole, however long it lasts, and no click that the program makes after it. */
let isDropped = false;
for (const type of ['pointerdown', 'keydown', 'mousedown', 'click']) {
  window.addEventListener(
    type,
    (event) => {
      if (type === 'pointerdown') isDropped = isTooLate(event);
      // A right click, or a press that ended elsewhere, has no click that could be dropped.
      if (type === 'keydown') isDropped = false;
      if (type === 'keydown' ? !isTooLate(event) : !isDropped) return;
      if (type === 'click') isDropped = false;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
