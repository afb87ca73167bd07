import { isTextField } from './keepFocus';
import { BUTTON, hasTurned, meaningOf } from './secondPress';

/** As systems count double clicks. After that, people may have changed their mind. */
const DOUBLE_MS = 500;
/** On a button or in a field that is gone by then, a slow second Enter sends no half-written message. */
const SLOW_DOUBLE_MS = 1000;
/** Held down, they would go on to press, delete or send something where the focus has moved meanwhile. */
const ACTS = /^(Enter| |Backspace|Delete)$/;
/** Such as "Remove friend", the first item of its menu. */
const DELETES = '[role^="menuitem"].danger';

/** The last key that was pressed, and not dropped. */
let last: { key: string; target: Element; meaning: string | undefined; at: number } | undefined;
let isSecond = false;

/**
 * Whoever presses a key twice, or holds it down, means one thing. The rest of the press would go on to what comes next:
 * send the half-written message in the field that has the focus by then, discard an edit, unmute.
 */
function isUnmeant(event: KeyboardEvent): boolean {
  const { key, repeat } = event;
  const target = event.target as Element;
  const button = target.closest(BUTTON);
  const hasMoved = target !== last?.target;
  // Such as the key that walks in a 3D room, as a field comes up there.
  if (repeat && hasMoved && key.length === 1 && isTextField(target)) return true;
  // On a button, browsers count each repeat of Enter as a press: a sound would play for everybody as often.
  if (repeat) return key === 'Escape' || (ACTS.test(key) && (hasMoved || !!button));
  if (!isSecond) return false;
  if (key === 'Escape') return isTextField(target);
  if (key !== 'Enter' && key !== ' ') return false;
  if (!hasMoved) return hasTurned(button, last?.meaning);
  // What the first press closed gives the focus back, as to "Confirm resign" behind a call that was declined.
  return !last?.target.isConnected || isTextField(target) || target.matches(DELETES);
}

window.addEventListener(
  'keydown',
  (event) => {
    const { key, timeStamp: at } = event;
    const target = event.target as Element;
    const isBehindGone =
      key === 'Enter' &&
      isTextField(target) &&
      !!last?.target.matches('button, input, textarea') &&
      !last.target.isConnected;
    isSecond = key === last?.key && at - last.at < (isBehindGone ? SLOW_DOUBLE_MS : DOUBLE_MS);
    // While letters are composed, these are for those alone. Safari tells of the last Enter only afterwards, by its code.
    if ((key === 'Enter' || key === 'Escape') && (event.isComposing || event.keyCode === 229))
      event.stopImmediatePropagation();
    else if (isUnmeant(event)) {
      event.preventDefault();
      event.stopImmediatePropagation();
      return;
    }
    last = { key, target, meaning: meaningOf(target.closest(BUTTON)), at };
  },
  true,
);
// Seen late, where the page had much to do. A button that is back after a slow save, such as "Add entry", is meant.
document.addEventListener('focusin', ({ target, timeStamp }) => {
  if (last && !(target as Element).matches('button')) last.at = timeStamp;
});
// Whoever has written or pressed something there since means that field. Escape itself takes back what is being composed.
for (const type of ['input', 'pointerdown']) {
  document.addEventListener(
    type,
    (event) => {
      if (last && !(event as InputEvent).isComposing) last.key = '';
    },
    true,
  );
}

/** Whether the Escape that is being handled comes so soon after another one that it may have been meant for the same. */
export const isSecondEscape = (): boolean => isSecond;
