import { isTextField } from './keepFocus';

/** Within this time, a second press is still meant for what the first one has taken away. */
const SAME_PRESS_MS = 1000;
const SAME_PLACE_PX = 24;
/** As systems count double clicks. After that, people may have changed their mind. */
const DOUBLE_MS = 500;

const BUTTON = 'button, [role^="menuitem"]';
/** Such as "Remove friend", the first item of its menu. */
const DELETES = '[role^="menuitem"].danger';

/** Words beside a switch or a checkbox work it as well. */
function buttonAt(pressed: Element): Element | null {
  const button = pressed.closest(BUTTON) ?? pressed.closest('label')?.control ?? null;
  return isTextField(button) ? null : button;
}

/** What a button says of itself. Its numbers may count on with presses that are all meant. */
const meaningOf = (button: Element | null): string | undefined =>
  button
    ? ['aria-label', 'aria-pressed', 'aria-checked', 'aria-expanded']
        .map((name) => button.getAttribute(name))
        .concat(button.textContent)
        .join()
        .replace(/[\d.]/g, '')
    : undefined;

/**
 * Whether a second press would undo what the first one did, or do it to the next song, episode or request as well. Where
 * nothing on the button tells, `data-once` does.
 */
const hasTurned = (button: Element | null, meaning: string | undefined): boolean =>
  meaningOf(button) !== meaning || !!button?.matches('[data-once], [type="checkbox"]');

/** Held down, they would go on to press, delete or send something where the focus has moved meanwhile. */
const ACTS = /^(Enter| |Backspace|Delete)$/;
let pressedOn: EventTarget | null = null;
let escapedAt = Number.NEGATIVE_INFINITY;
let isEscapedTwice = false;

// Escape that is held down, or pressed twice, closes one thing. The second one would go on to what lay behind: an edit, a
// reply, a room. While letters are composed it is for those alone.
window.addEventListener(
  'keydown',
  (event) => {
    const { key, target, repeat, timeStamp: at } = event;
    if (!repeat) pressedOn = target;
    // On a button, browsers count each repeat of Enter as a press: a sound would play for everybody as often.
    const onButton = key === 'Enter' && repeat && !!(target as Element).closest(BUTTON);
    let isDropped = repeat && ACTS.test(key) && (onButton || target !== pressedOn);
    if (isDropped) event.preventDefault();
    if (key === 'Escape') {
      const isComposing = event.isComposing || event.keyCode === 229;
      isEscapedTwice = at - escapedAt < DOUBLE_MS;
      isDropped = repeat || isComposing || (isEscapedTwice && isTextField(target as Element));
      if (isComposing || !isDropped) escapedAt = at;
    } else escapedAt = Number.NEGATIVE_INFINITY;
    if (isDropped) event.stopImmediatePropagation();
  },
  true,
);

/** Whether the Escape that is being handled comes so soon after another one that it may have been meant for the same. */
export const isSecondEscape = (): boolean => isEscapedTwice;

let enter: { key: string; target: Element; meaning: string | undefined; at: number } | undefined;

/**
 * Enter that is pressed twice, or held down, may arrive in a text field that has the focus only since the first press.
 * There it would send the half-written message that waits in it. On a button, it may undo what the first press did, and
 * in the menu that this one opened, delete something. So may space.
 */
document.addEventListener(
  'keydown',
  (event) => {
    const { key, timeStamp: at, repeat } = event;
    if (key !== 'Enter' && key !== ' ') {
      enter = undefined;
      return;
    }
    const target = event.target as Element;
    const button = target.closest(BUTTON);
    const isSame = target === enter?.target;
    const isSecond =
      key === enter?.key && (repeat || at - enter.at < (isTextField(target) ? SAME_PRESS_MS : DOUBLE_MS));
    const isHarm = repeat || isTextField(target) || !!button?.matches(DELETES);
    if (isSecond && (isSame ? hasTurned(button, enter?.meaning) : isHarm)) {
      event.preventDefault();
      event.stopPropagation();
    } else if (!isSecond || !isSame) enter = { key, target, meaning: meaningOf(button), at };
  },
  true,
);
// Seen late, where the page had much to do.
document.addEventListener('focusin', ({ timeStamp }) => {
  if (enter) enter.at = timeStamp;
});
// Whoever has written or pressed something there since means that field.
for (const type of ['input', 'pointerdown']) {
  document.addEventListener(
    type,
    (event) => {
      enter = undefined;
      // Escape itself takes back what is being composed.
      if (!(event as InputEvent).isComposing) escapedAt = Number.NEGATIVE_INFINITY;
    },
    true,
  );
}

let click:
  | { button: Element | null; meaning: string | undefined; at: number; x: number; y: number }
  | undefined;
/** Where the mouse went down first. A suggestion, for one, is chosen by that alone, and hears no click. */
let pressed: { element: Element; x: number; y: number } | undefined;
let isSecond = false;
let firstAt = 0;

/** A finger's quick taps count as double also where the second one is for the button beside. */
const covers = (button: Element, x: number, y: number): boolean => {
  const { left, right, top, bottom } = button.getBoundingClientRect();
  return left <= x && x <= right && top <= y && y <= bottom;
};

// On the window, before the words beside a switch pass the click on to it.
window.addEventListener(
  'click',
  (event) => {
    const { timeStamp: at, clientX: x, clientY: y, detail } = event;
    const target = event.target as Element;
    const button = buttonAt(target);
    const isRepeated = detail === 2 || detail === 3;
    const isGone = isRepeated && pressed?.element.isConnected === false;
    const isSame = button === click?.button && !isGone;
    isSecond =
      isGone ||
      (detail > 0 &&
        !!click &&
        !isSame &&
        at - click.at < SAME_PRESS_MS &&
        Math.hypot(x - click.x, y - click.y) < SAME_PLACE_PX);
    const area = target.closest(`${BUTTON}, label`);
    const first = pressed ?? click;
    const isDropped = isSame
      ? !!button && detail === 2 && hasTurned(button, click?.meaning)
      : isRepeated && isSecond && (!area || !first || covers(area, first.x, first.y));
    firstAt = click?.at ?? 0;
    // A third click is no more meant for the other button than the second.
    if (isDropped && !isSame && click) click.at = at;
    // Words beside a switch, while somebody writes, press it by program, which has no place.
    else if (detail || button !== click?.button) click = { button, meaning: meaningOf(button), at, x, y };
    // Many people click everything twice. Where the first click takes a row away, the second would accept or delete the
    // next one. Where it muted, the second would unmute.
    if (isDropped) {
      event.preventDefault();
      event.stopPropagation();
    }
  },
  true,
);

// Where the first click closed what it was in, or opened a window over it, the second would take the focus to whatever
// is there now: away from the window's field, or to a word for the next letter to replace.
document.addEventListener(
  'mousedown',
  (event) => {
    const { clientX: x, clientY: y, detail } = event;
    const target = event.target as Element;
    if (detail === 1) pressed = { element: buttonAt(target) ?? target, x, y };
    if (detail !== 2) return;
    if (click?.button?.contains(target) === false || pressed?.element.isConnected === false)
      event.preventDefault();
  },
  true,
);

// A message, for one, is answered only where both halves were meant for it.
window.addEventListener('dblclick', (event) => isSecond && event.stopPropagation(), true);

/**
 * Whether the click that is being handled was the second in one place, and the first went to another button there:
 * before `openedAt`, in the time of `performance.now()`, if that matters.
 */
export const isSecondClick = (openedAt = Number.POSITIVE_INFINITY): boolean => isSecond && firstAt < openedAt;
