import { isTextField } from './keepFocus';

export const BUTTON = 'button, [role^="menuitem"]';

/** Words beside a switch or a checkbox work it as well. */
function buttonAt(pressed: Element): Element | null {
  const button = pressed.closest(BUTTON) ?? pressed.closest('label')?.control ?? null;
  return isTextField(button) ? null : button;
}

export const STATES = ['aria-label', 'aria-pressed', 'aria-checked', 'aria-expanded'];

/** What a button says of itself. Its numbers may count on with presses that are all meant. */
export const meaningOf = (button: Element | null): string | undefined =>
  button
    ? STATES.map((name) => button.getAttribute(name))
        .concat(button.textContent)
        .join()
        .replace(/[\d.]/g, '')
    : undefined;

/**
 * Whether a second press would undo what the first one did, or do it to the next song, episode or request as well. Where
 * nothing on the button tells, `data-once` does.
 */
export const hasTurned = (button: Element | null, meaning: string | undefined): boolean =>
  meaningOf(button) !== meaning || !!button?.matches('[data-once], [type="checkbox"]');

/** What a press in it may close. Of several who knock at a Den, the next one comes there, and is not let in unasked. */
const CLOSABLE = '[data-layer], .scrim > *, [data-knocks] li, [data-closable], .lounge-overlay';

/** A phone's drawer stays in the page as it closes, and only its backdrop goes. */
const openDrawer = () => document.querySelector('[data-under-drawer]');

function pressOf(event: MouseEvent) {
  const { target, timeStamp: at, clientX: x, clientY: y } = event;
  const button = buttonAt(target as Element);
  const element = button ?? (target as Element);
  const path = event.composedPath();
  const closable = element.closest(CLOSABLE) ?? (element.matches(VEIL) ? null : openDrawer());
  return { event, element, path, closable, button, meaning: meaningOf(button), at, x, y };
}
type Press = ReturnType<typeof pressOf>;

/** A finger comes down less exactly than a mouse. */
const FINGER_PX = 24;
const layerOf = (element: Element) => element.closest('[data-layer]');

/** The first press of a quick row. */
let first: Press | undefined;

/**
 * Many people click everything twice. Where the first click muted, the second would unmute. Where it took a row or a
 * window away, the second would delete the next row, or answer the message below.
 */
function isUnmeant({ target, detail, clientX: x, clientY: y }: MouseEvent): boolean {
  // Whoever goes on clicking means it.
  if (!first || detail < 2 || detail > 3) return false;
  const pressed = target as Element;
  const button = buttonAt(pressed);
  if (button === first.button && first.element.isConnected)
    return detail === 2 && hasTurned(button, first.meaning);
  // A finger's quick taps count as double also where the second one is for the button beside.
  const { left, right, top, bottom } = (
    pressed.closest(`${BUTTON}, label`) ?? pressed
  ).getBoundingClientRect();
  if (left <= first.x && first.x <= right && top <= first.y && first.y <= bottom) return true;
  // Phones give a finger's tap to the nearest button, such as the one that confirms what the first tap has asked for.
  const isBeside = first.element.isConnected && layerOf(first.element) === layerOf(pressed);
  return !isBeside && Math.hypot(x - first.x, y - first.y) < FINGER_PX;
}

let click: Press | undefined;
let clickBefore: Press | undefined;

// On the window, before the words beside a switch pass the click on to it. A suggestion is chosen, and gone, by the mouse
// going down; and where that goes down, the focus goes, away from where somebody writes.
for (const type of ['mousedown', 'click', 'dblclick'] as const) {
  window.addEventListener(
    type,
    (event) => {
      if (type === 'click') [clickBefore, click] = [click, pressOf(event)];
      if (event.detail === 1) first = pressOf(event);
      if (!isUnmeant(event) && !(type === 'click' && isBelowClosed())) return;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}

// Whoever opens a menu in between means what they choose there, in the same place as before.
window.addEventListener(
  'contextmenu',
  () => {
    click = undefined;
  },
  true,
);

/** A press here only closes what lies over it. The next one is for what could be seen below. */
export const VEIL = '.scrim, .menu-backdrop, [data-under-drawer]';

/** Within this time and place, a second click is still meant for what the first one has taken away. */
const SAME_PRESS_MS = 1000;
/** A mouse may have moved on to a small button beside. */
const samePlacePx = ({ pointerType }: PointerEvent) => (pointerType === 'mouse' ? 8 : FINGER_PX);

/**
 * Whether the click that is being handled was the second in one place, and the first went to another button there:
 * before `openedAt`, in the time of `performance.now()`, where that matters. Slow ones count too.
 *
 * @param within for a second click in there, `openedAt` only matters if the first was there as well
 */
export const isSecondClick = (openedAt = Number.POSITIVE_INFINITY, within?: Element): boolean =>
  !!click &&
  !!clickBefore &&
  // Keys press in no place, and `secondKey` looks after theirs.
  click.event.detail > 0 &&
  clickBefore.event.detail > 0 &&
  click.button !== clickBefore.button &&
  (clickBefore.at < openedAt ||
    (!!within &&
      click.path.includes(within) &&
      !clickBefore.path.includes(within) &&
      !clickBefore.element.matches(VEIL))) &&
  click.at - clickBefore.at < SAME_PRESS_MS &&
  Math.hypot(click.x - clickBefore.x, click.y - clickBefore.y) < samePlacePx(click.event as PointerEvent);

/** Windows have "Close" in one place, and notices "Dismiss": whoever has closed one goes on with the next. */
const closes = (press: Press | undefined) =>
  !!press?.button?.matches('[aria-label^="Close"], [aria-label^="Dismiss"]');

/**
 * The slow second tap on what has closed a menu, a drawer, a window, a question or a 3D room: below "Remove friend", it
 * would call the next one, and below "Accept", hang up. "Mute" is meant at once wherever it comes up, unless it is for a
 * channel's messages.
 */
const isBelowClosed = (): boolean =>
  !!clickBefore?.closable &&
  // A phone only hides Home's list below the conversation.
  !(clickBefore.closable.isConnected && clickBefore.closable.checkVisibility?.() !== false) &&
  !click?.button?.matches('[aria-label^="Mute"]:not([aria-label="Mute channel"])') &&
  !(closes(clickBefore) && closes(click)) &&
  // From a server to Home's list: "Friends" in the drawer, then "Back" in the same corner.
  !(clickBefore.closable.matches('[data-under-drawer]') && click?.button?.matches('[aria-label^="Back"]')) &&
  isSecondClick();

/** An `onClickCapture` for what phones may open right under the finger: the second tap presses nothing in there. */
export function dropSecondClick(
  event: Pick<MouseEvent, 'preventDefault' | 'stopPropagation'> & { currentTarget: Element },
) {
  if ((closes(clickBefore) && closes(click)) || !isSecondClick(0, event.currentTarget)) return;
  event.preventDefault();
  event.stopPropagation();
}
