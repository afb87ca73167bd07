import {
  type ComponentProps,
  type MouseEvent,
  type RefObject,
  useCallback,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from 'react';
import { isTextField, returnPaths } from './keepFocus';
import { playLeaving } from './playLeaving';
import { isOwnDoing, settleAnswered, settleKeys } from './settleMoved';
import { isTypingTarget } from './window/isTypingTarget';

function currentPath(): HTMLElement[] {
  const active = document.activeElement;
  if (!(active instanceof HTMLElement) || active === document.body) return [];
  for (let around: Element | null = active; around; around = around.parentElement) {
    const path = returnPaths.get(around);
    if (path) return [active, ...path];
  }
  return [active];
}

/** Tells who lost the focus where the page around them was taken away first. */
let lastFocused: HTMLElement | null = null;
/** The focus has moved on from there, or the person pressed something that takes none: it was not lost. */
let hasLeft = true;
/** What stood around each element that has had the focus, nearest first, as far as its layer reaches. */
const surroundings = new WeakMap<HTMLElement, HTMLElement[]>();

const isOff = (element: HTMLElement) => element.matches(':disabled');

/** The field in which the last press wrote, and when. Null once its writer has sent, left or pressed anything else. */
let unfinished: Element | null = null;
let writtenAt = 0;
/** What would have had the keyboard again, if the last press was an answer to a call. */
let interrupted: Element | null | undefined;
/** Whether a field has gone under somebody who was writing in it: the next letters are the rest of their words. */
export const hasLostField = () => !!unfinished && !unfinished.isConnected;
/** Whether the field that had the keyboard has gone with words in it, however long after the last letter. */
export const hasLostWords = () =>
  isTextField(lastFocused) && !lastFocused.isConnected && !!(lastFocused as HTMLInputElement).value;
/** Whether somebody is in the middle of their words there, which may be half-written since long ago. */
export const isBeingWritten = (field: Element | null) => field === unfinished;

document.addEventListener('focusin', ({ target }) => {
  if (!(target instanceof HTMLElement)) return;
  lastFocused = target;
  hasLeft = false;
  const around: HTMLElement[] = [];
  for (let at = target.parentElement; at && at !== document.body; at = at.parentElement) {
    around.push(at);
    if (returnPaths.has(at)) break;
  }
  surroundings.set(target, around);
});
// Ahead of whoever changes the page in answer: between two elements, the focus is nowhere for a moment.
document.addEventListener(
  'focusout',
  ({ relatedTarget }) => {
    if (relatedTarget) hasLeft = true;
    // What is being taken away is still there while this is told.
    queueMicrotask(() => {
      if (isNowhere() && lastFocused?.isConnected && !isOff(lastFocused)) hasLeft = true;
    });
  },
  true,
);

/** The focus never falls to the page's top: what was only switched off for a while gets it back. */
new MutationObserver(() => {
  const lost = lastFocused;
  if (!lost || hasLeft || !isNowhere()) return;
  if (!lost.isConnected) {
    hasLeft = true;
    // By the second frame, whoever takes over by a rule of its own has done so. Beside a call, frames may come ahead of
    // the timer that leads the focus back.
    const goOn = () => {
      if (orphaned) requestAnimationFrame(goOn);
      else if (isNowhere()) focusFirst([lost]);
    };
    requestAnimationFrame(() => requestAnimationFrame(goOn));
  } else if (!isOff(lost)) lost.focus({ preventScroll: true });
}).observe(document, { childList: true, subtree: true, attributeFilter: ['disabled'] });

/** So soon after a letter, space and Enter belong to what is being written. */
const WRITING_MS = 1000;
/** The hand comes back from the mouse first. */
const HAND_BACK_MS = 2000;
/** After a longer pause, a press is no interruption of one's words. */
const PAUSE_MS = 5000;
/** The last thing pressed, if that was a letter, or anything by mouse or finger in the middle of somebody's words. */
let letter: Event | null = null;
/** Whether somebody has left their words by mouse or finger, and pressed no key since: they may go on with them. */
export const isInMidSentence = () => letter?.type === 'pointerdown';
/**
 * Only there, and in a panel of a 3D room, has the focus been led to a button. Elsewhere, whoever presses one by key after
 * the mouse has gone to it.
 */
const isInOpenedWindow = (button: Element) =>
  button.closest('[role$="dialog"], [data-keeps-keys]')?.contains(letter?.target as Node) === false;

// What is typed in a window while its field is switched off, as for a save, is for nobody: a shortcut of one letter
// would unmute. Nor is the rest of a sentence whose field others have taken away: it would get people up from a game.
window.addEventListener(
  'keydown',
  (event) => {
    const { key, timeStamp } = event;
    const isTyped = key.length === 1 && !event.ctrlKey && !event.metaKey;
    const target = event.target as Element;
    const isOnButton = /^(Enter| )$/.test(key) && target.matches('button');
    // Whoever writes on as the focus is led to a button, such as a new window's "Close", would press it with the next
    // space, and send the rest of the sentence alone. A letter that did something was no writing.
    const writesFor = !isInMidSentence() ? WRITING_MS : isInOpenedWindow(target) ? HAND_BACK_MS : 0;
    if (isOnButton && letter && !letter.defaultPrevented && timeStamp - letter.timeStamp < writesFor)
      event.preventDefault();
    else if (key !== 'Shift' && !event.repeat) letter = isTyped && !isOnButton ? event : null;
    const isRest = hasLostField() && timeStamp - writtenAt < WRITING_MS;
    if (isRest && (isTyped || /^(Enter|Shift)$/.test(key)) && !isTypingTarget(event.target)) {
      // A key that is held is meant to walk.
      if (!event.repeat) writtenAt = timeStamp;
      event.preventDefault();
      event.stopImmediatePropagation();
      return;
    }
    if (!isTyped || hasLeft || event.target !== document.body) return;
    const isWaiting = isTextField(lastFocused) && isOff(lastFocused);
    if (isWaiting && lastFocused?.closest('[data-layer]')?.isConnected) event.stopImmediatePropagation();
  },
  true,
);

const isNowhere = () => !document.activeElement || document.activeElement === document.body;

/**
 * Set while something that has the focus is being taken out of the page: where that may return to, unless another
 * part of the same change takes over.
 */
let orphaned: HTMLElement[] | null = null;

/**
 * Where the focus was returned to, until something is pressed or the focus moves on: what takes over may have yet to
 * load.
 */
let untouched: HTMLElement[] | null = null;
/** The last press worked a control by keyboard. It was neither the pointer's nor a letter that somebody wrote. */
let isWorkedByKeys = false;
/** The last press was by mouse or finger. */
let isPointed = false;
for (const event of ['keydown', 'pointerdown', 'click', 'focusin'] as const) {
  document.addEventListener(
    event,
    (pressed) => {
      untouched = null;
      if (event === 'focusin') return;
      if (event === 'pointerdown') {
        const isInterrupted = (unfinished || isInMidSentence()) && pressed.timeStamp - writtenAt < PAUSE_MS;
        letter = isInterrupted ? pressed : null;
      }
      if (event !== 'click') isPointed = event === 'pointerdown';
      isWorkedByKeys = event === 'click' && pressed.detail === 0;
      // By itself, it neither writes nor ends anything.
      if (pressed instanceof KeyboardEvent && pressed.key === 'Shift') return;
      const field = pressed.target as HTMLInputElement;
      const ring = field.closest?.('.call-modal-overlay [data-layer]');
      interrupted = ring && returnPaths.get(ring)?.find((element) => element.isConnected);
      // Whoever answers a call is still in the middle of their words.
      if (ring) return;
      const isPartOfWords =
        pressed instanceof KeyboardEvent &&
        // A shortcut may be the one that hangs up.
        !pressed.ctrlKey &&
        !pressed.metaKey &&
        !/^(Enter|Escape|Tab)$/.test(pressed.key) &&
        // While it is being saved, it takes no letter.
        !field.readOnly;
      unfinished = isPartOfWords && isTextField(field) ? field : null;
      writtenAt = pressed.timeStamp;
    },
    true,
  );
}

function orphan(owner: HTMLElement, path: HTMLElement[], afterwards?: () => void): void {
  if (!owner.contains(isNowhere() ? lastFocused : document.activeElement)) return;
  orphaned = path;
  setTimeout(() => {
    if (orphaned !== path) return;
    orphaned = null;
    afterwards?.();
  });
}

/** Focus that has already moved on is left alone. */
function giveBack(path: HTMLElement[], isCutOff?: boolean): void {
  if (!isNowhere()) return;
  // What others close under somebody who writes in it, or is about to: their words are no message, nor is Enter for
  // one, nor does their "v" start a camera.
  const isLost =
    ((isCutOff || hasLostField()) && isTextField(path[0])) ||
    (isTextField(interrupted) && !interrupted.isConnected);
  if (!isLost) {
    // On a slow line, one closes long after its last words were sent by Enter, and its writer goes on at once.
    if (!isTextField(lastFocused)) settleKeys(lastFocused);
    focusFirst(path);
  }
  untouched = path;
}

/**
 * The first of them that can have it; in place of one that is gone, the nearest thing that stood around it and still
 * does.
 */
function focusFirst(path: HTMLElement[]): void {
  for (const element of path) {
    const target = element.isConnected
      ? element
      : surroundings.get(element)?.find((around) => around.isConnected);
    if (!target) continue;
    letFocus(target, target !== element && !isPointed);
    target.focus({ preventScroll: true });
    if (document.activeElement === target) return;
    // Behind a window that is still open, keys would work what nobody sees.
    if (isOff(element) && element.closest('[data-layer]')) break;
  }
  // Such as the button for a call, until that one is quite over.
  const later = path.find((element) => element.isConnected && isOff(element));
  if (later) {
    lastFocused = later;
    hasLeft = false;
  }
}

/** Gives a list or a window the focus that one of its own parts had, for as long as it stays there. */
function letFocus(place: HTMLElement, isFramed: boolean): void {
  if (place.tabIndex >= 0 || place.hasAttribute('tabindex')) return;
  place.tabIndex = -1;
  // Browsers frame it, which may be the whole page, for whoever wrote before that press or comes back from a dialog.
  if (!isFramed) place.style.outline = 'none';
  const end = () => {
    // Whoever looks into another window comes back to it.
    if (!isNowhere()) return;
    place.removeEventListener('focusout', end);
    place.removeAttribute('tabindex');
    place.style.outline = '';
  };
  place.addEventListener('focusout', end);
}

/**
 * For controls that come in place of others, such as a call's in place of the ring's. Who works by keyboard is led from
 * those to these, and when they go, back to where the focus was before. For everybody else it returns there at once:
 * whoever writes must not work a call.
 */
export function useFocusTakeover(controls: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const element = controls.current;
    if (!element) return;
    const lost = (isNowhere() && orphaned) || untouched;
    const path = lost ?? currentPath();
    returnPaths.set(element, path);
    // Whoever answers a call in the middle of their words writes on, and would start their camera with the next "v".
    const isHalfWritten = isTextField(interrupted) && !!(interrupted as HTMLInputElement).value;
    if (
      lost &&
      isWorkedByKeys &&
      !isHalfWritten &&
      !path.some((element) => element.isConnected && element.closest('[data-layer]'))
    ) {
      element.focus({ preventScroll: true });
      orphaned = null;
    }
    // With what belongs to them, such as the pictures of a call.
    const view = element.closest<HTMLElement>('section, aside') ?? element;
    // A view that goes on, such as a voice channel's once one is in it, still has keys of its own.
    return () => orphan(view, path, () => giveBack(view.isConnected ? [view] : path));
  }, [controls]);
}

/**
 * Gives focus back when a layer closes. The element that had it may be gone by then, such as the menu item that
 * opened a dialog: then whatever opened the menu gets it. Focus that has already moved on is left alone.
 */
export function useFocusReturn(
  trigger?: RefObject<HTMLElement | null>,
  /** The window that this one was opened from. */
  below?: RefObject<HTMLElement | null>,
) {
  const [path] = useState(() => {
    const found = currentPath();
    const window = below?.current;
    // Of two that open in the same moment, the lower one has yet to take the focus from what it covers.
    return window && !found.some((element) => window.contains(element)) ? [window, ...found] : found;
  });
  /** Whoever was writing goes on with that, even if the layer belongs to a button. */
  const pathBack = () => (trigger?.current && !isTextField(path[0]) ? [trigger.current, ...path] : path);

  const layer = useRef<HTMLElement>(null);
  /** Known as it closes: a busy device gives the focus back late, and a letter pressed until then would hide it. */
  const isCutOff = useRef(false);
  /**
   * A field with words in it had the keyboard, and nothing had just been pressed. An answer on a slow line may have closed
   * it. An empty field has the keyboard by itself: whoever only plays sounds goes on with their message.
   */
  const isUnasked = useRef(false);

  const ref = useCallback(
    (element: HTMLElement | null) => {
      if (!element && layer.current) {
        isCutOff.current = layer.current.contains(unfinished);
        const hasWords = isTextField(lastFocused) && !!(lastFocused as HTMLInputElement).value;
        isUnasked.current = !isOwnDoing() && hasWords && layer.current.contains(lastFocused);
        orphan(layer.current, returnPaths.get(layer.current) ?? path);
        playLeaving(layer.current);
        // In place of a ring, "Mute" may come, which is meant at once.
        if (!layer.current.closest('.call-modal-overlay')) settleAnswered(layer.current);
      }
      layer.current = element;
      if (element) returnPaths.set(element, pathBack());
    },
    [path, trigger],
  );

  /** @param isOwnerGone what it belongs to went with it, which no answer does: others have closed it */
  function onCloseAutoFocus(event: Event, isOwnerGone = false) {
    event.preventDefault();
    giveBack(pathBack(), isCutOff.current || (isOwnerGone && isUnasked.current));
  }

  return { layer, layerProps: { ref, 'data-layer': '' }, onCloseAutoFocus };
}

type ButtonProps = ComponentProps<'button'>;

const ignorePress = (event: MouseEvent) => {
  event.preventDefault();
  event.stopPropagation();
};

/**
 * For every kind of button: one that is switched off while it has the focus keeps it, and ignores presses, until the
 * person moves on. "Save" would otherwise lose it for good, as nothing is left to save afterwards.
 */
export function useKeptFocus({ disabled, onFocus, onBlur, ...button }: ButtonProps): ButtonProps {
  const hasFocus = useRef(false);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const isHeld = !!disabled && hasFocus.current;
  return {
    ...button,
    ...(isHeld && {
      'aria-disabled': true,
      onClick: ignorePress,
      onPointerDown: undefined,
      onKeyDown: undefined,
    }),
    disabled: disabled && !isHeld,
    onFocus(event) {
      hasFocus.current = true;
      onFocus?.(event);
    },
    onBlur(event) {
      // A window in the background keeps its place.
      if (document.activeElement !== event.currentTarget) {
        hasFocus.current = false;
        if (isHeld) redraw();
      }
      onBlur?.(event);
    },
  };
}
