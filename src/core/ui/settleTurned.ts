import { BUTTON, meaningOf, STATES } from './secondPress';
import { ANSWER_MS, isOwnDoing, SETTLE_MS, settlePlace } from './settleMoved';

/** The last one, and until when what it has changed may change. */
let click: { button: Element | null; at: number; until: number } | undefined;
document.addEventListener(
  'click',
  ({ target }) => {
    const at = performance.now();
    click = { button: (target as Element).closest(BUTTON), at, until: at + ANSWER_MS };
  },
  true,
);

/**
 * A `ref` for a few controls that others work as well. When two people press "Pause" in the same moment, the second
 * press finds "Play" there, and was not meant for it. So a button that somebody else turns round takes none for a
 * moment; nor do the rest where one of them comes or goes, and another stands in its place.
 *
 * Two who press "Skip" would skip two songs: its `data-once` names the one that it is for.
 */
export function settleTurned(controls: Element | null) {
  if (!controls) return;
  const meanings = () =>
    new Map(
      Array.from(controls.querySelectorAll(BUTTON), (button) => [
        button,
        `${meaningOf(button)} ${button.getAttribute('data-once')}`,
      ]),
    );
  let now = meanings();
  let held: Element[] = [];
  let heldAt = 0;
  const watcher = new MutationObserver(() => {
    const before = now;
    now = meanings();
    const buttons = [...now.keys()];
    const turned = buttons.filter((button) => now.get(button) !== before.get(button));
    const areSame = before.size === now.size && buttons.every((button) => before.has(button));
    if (areSame && turned.length === 0) return;
    const at = performance.now();
    // Also where it has gone.
    const isAnswer = !!click?.button && now.get(click.button) !== before.get(click.button);
    if (click && at < (isAnswer ? click.until : click.at + SETTLE_MS)) {
      // An answer may come in parts. Later, somebody else has pressed the same.
      if (isAnswer) click.until = Math.min(click.until, at + SETTLE_MS);
      return;
    }
    held = areSame ? turned : buttons;
    heldAt = at;
    for (const one of held) one.animate?.({ pointerEvents: ['none', 'none'] }, SETTLE_MS);
  });
  watcher.observe(controls, {
    ...{ childList: true, characterData: true, subtree: true },
    attributeFilter: [...STATES, 'data-once'],
  });
  /** For keys, and for a press that had begun. Where a pointer finds no button now, it must not take the focus. */
  const drop = (event: Event) => {
    const pressed = event.target as Element;
    const button = pressed.closest(BUTTON);
    if (performance.now() - heldAt > SETTLE_MS || pressed.matches('input')) return;
    if (button && !held.includes(button)) return;
    event.preventDefault();
    event.stopPropagation();
  };
  for (const type of ['mousedown', 'click']) controls.addEventListener(type, drop, true);
  return () => {
    watcher.disconnect();
    for (const type of ['mousedown', 'click']) controls.removeEventListener(type, drop, true);
  };
}

/** Sooner than that, the mouse itself brings about what comes under it. */
const AIM_MS = 300;
const STILL_PX = 4;

/** Where the mouse rests, and the button under it. */
let rest = { x: 0, y: 0, at: 0, under: null as Element | null };

/**
 * What others do, or a late answer, may move another button under a mouse that rests: wherever that is, a press just
 * then was meant for the one before.
 */
function followMouse({ type, target, pointerType, clientX: x, clientY: y }: PointerEvent): void {
  if (pointerType !== 'mouse') return;
  const at = performance.now();
  const under = (target as Element).closest(BUTTON);
  // From the edge of a button, a few pixels lead to the next one.
  const hasLeft = () =>
    under !== rest.under && document.elementFromPoint?.(rest.x, rest.y)?.closest(BUTTON) === rest.under;
  if (Math.hypot(x - rest.x, y - rest.y) > STILL_PX || hasLeft()) {
    rest = { x, y, at, under };
  } else if (type === 'pointerover' && under !== rest.under) {
    // A hand may have moved a little since its press.
    const isAnswer =
      !!click && (click.at > rest.at || click.button === rest.under) && at - click.at < ANSWER_MS;
    if (rest.under && at - rest.at > AIM_MS && !isOwnDoing() && !isAnswer)
      settlePlace(new DOMRect(x - STILL_PX, y - STILL_PX, 2 * STILL_PX, 2 * STILL_PX));
    rest.under = under;
  }
}
for (const type of ['pointerover', 'pointermove'] as const)
  document.addEventListener(type, followMouse, true);
