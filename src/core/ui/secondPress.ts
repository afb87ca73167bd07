import { isTextField } from './keepFocus';

/** Within this time, a second press is still meant for what the first one has taken away. */
const SAME_PRESS_MS = 1000;
const SAME_PLACE_PX = 24;

let enter: { target: EventTarget | null; at: number } | undefined;

/**
 * Enter that is pressed twice, or held down, may arrive in a text field that has the focus only since the first press.
 * There it would send the half-written message that waits in it.
 */
document.addEventListener(
  'keydown',
  (event) => {
    const { key, target, timeStamp, repeat } = event;
    if (key !== 'Enter') enter = undefined;
    else if (!enter || !(repeat || timeStamp - enter.at < SAME_PRESS_MS)) enter = { target, at: timeStamp };
    else if (target !== enter.target && isTextField(target as Element)) {
      event.preventDefault();
      event.stopPropagation();
    }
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
    () => {
      enter = undefined;
    },
    true,
  );
}

const BUTTON = 'button, [role^="menuitem"]';

let click: { button: Element | null; at: number; x: number; y: number } | undefined;
let isSecond = false;
let firstAt = 0;

document.addEventListener(
  'click',
  (event) => {
    const { target, timeStamp: at, clientX: x, clientY: y, detail } = event;
    const button = (target as Element).closest(BUTTON);
    isSecond =
      detail > 0 &&
      !!click &&
      button !== click.button &&
      at - click.at < SAME_PRESS_MS &&
      Math.hypot(x - click.x, y - click.y) < SAME_PLACE_PX;
    firstAt = click?.at ?? 0;
    click = { button, at, x, y };
    // Many people click everything twice. Where the first click takes a row away, the second would accept or delete the
    // next one.
    if (isSecond && button && detail === 2) {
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
    if (event.detail === 2 && click?.button?.contains(event.target as Node) === false) event.preventDefault();
  },
  true,
);

/**
 * Whether the click that is being handled was the second in one place, and the first went to another button there:
 * before `openedAt`, in the time of `performance.now()`.
 */
export const isSecondClick = (openedAt: number): boolean => isSecond && firstAt < openedAt;
