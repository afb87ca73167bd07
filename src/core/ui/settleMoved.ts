import { BUTTON, meaningOf, STATES } from './secondPress';

const SETTLE_MS = 500;

/** So soon after a press or a drop, rows move because of it. */
let pressedAt = Number.NEGATIVE_INFINITY;
for (const type of ['click', 'drop', 'keydown']) {
  document.addEventListener(
    type,
    () => {
      pressedAt = performance.now();
    },
    true,
  );
}

const canBePressed = (row: Element | undefined): boolean =>
  !!row && (row.matches('button') || !!row.querySelector('button'));

/**
 * A `ref` for a list whose rows come, go and change places by what others do. A press on a row that has just taken
 * another one's place was meant for that one, so for a moment it goes nowhere. Rows that fill a list which was loading
 * take it at once. `.sudden` does it for what appears alone.
 *
 * @param growsUp its last row keeps its place when others come or go
 */
export function settleMoved(list: Element | null, growsUp = false) {
  if (!list) return;
  const rowsNow = () => (growsUp ? [...list.children].reverse() : [...list.children]);
  let before = rowsNow();
  const watcher = new MutationObserver(() => {
    const rows = rowsNow();
    const moved = rows.filter((row, place) => row !== before[place] && canBePressed(before[place]));
    before = rows;
    if (performance.now() - pressedAt < SETTLE_MS) return;
    for (const row of moved) row.animate?.({ pointerEvents: ['none', 'none'] }, SETTLE_MS);
  });
  watcher.observe(list, { childList: true });
  return () => watcher.disconnect();
}

/** On a slow line, a button may say so late what its own press has done. */
const ANSWER_MS = 5000;

let click: { button: Element | null; at: number } | undefined;
document.addEventListener(
  'click',
  ({ target }) => {
    click = { button: (target as Element).closest(BUTTON), at: performance.now() };
  },
  true,
);

/**
 * A `ref` for a few controls that others work as well. When two people press "Pause" in the same moment, the second
 * press finds "Play" there, and was not meant for it. So a button that somebody else turns round takes none for a
 * moment; nor do the rest where one of them comes or goes, and another stands in its place.
 */
export function settleTurned(controls: Element | null) {
  if (!controls) return;
  const meanings = () =>
    new Map(Array.from(controls.querySelectorAll(BUTTON), (button) => [button, meaningOf(button)]));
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
    const { button = null, at = Number.NEGATIVE_INFINITY } = click ?? {};
    const isAnswer = !!button && turned.includes(button);
    if (performance.now() - at < (isAnswer ? ANSWER_MS : SETTLE_MS)) return;
    held = areSame ? turned : buttons;
    heldAt = performance.now();
    for (const one of held) one.animate?.({ pointerEvents: ['none', 'none'] }, SETTLE_MS);
  });
  watcher.observe(controls, {
    ...{ childList: true, characterData: true, subtree: true },
    attributeFilter: STATES,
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

let gone: { at: number; place: DOMRect; hadFocus: boolean } | undefined;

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
  return () => {
    answers.removeEventListener('click', answer);
    const at = performance.now();
    if (isAnswered || at - pressedAt < SETTLE_MS) return;
    const hadFocus = answers.contains(document.activeElement);
    gone = { at, place: answers.getBoundingClientRect(), hadFocus };
  };
}

function isTooLate(event: Event): boolean {
  if (!gone || performance.now() - gone.at > SETTLE_MS) return false;
  if (event instanceof KeyboardEvent) return gone.hadFocus && (event.key === 'Enter' || event.key === ' ');
  const { clientX: x, clientY: y } = event as PointerEvent;
  const { left, right, top, bottom } = gone.place;
  return left <= x && x <= right && top <= y && y <= bottom;
}

/** A press is dropped as a whole, however long it lasts, and no click that the program makes after it. */
let isDropped = false;
for (const type of ['pointerdown', 'keydown', 'mousedown', 'click']) {
  window.addEventListener(
    type,
    (event) => {
      if (type === 'pointerdown') isDropped = isTooLate(event);
      if (type === 'keydown' ? !isTooLate(event) : !isDropped) return;
      if (type === 'click') isDropped = false;
      event.preventDefault();
      event.stopPropagation();
    },
    true,
  );
}
