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
 */
export function settleMoved(list: Element | null) {
  if (!list) return;
  let before = [...list.children];
  const watcher = new MutationObserver(() => {
    const rows = [...list.children];
    const moved = rows.filter((row, place) => row !== before[place] && canBePressed(before[place]));
    before = rows;
    if (performance.now() - pressedAt < SETTLE_MS) return;
    for (const row of moved) row.animate?.({ pointerEvents: ['none', 'none'] }, SETTLE_MS);
  });
  watcher.observe(list, { childList: true });
  return () => watcher.disconnect();
}
