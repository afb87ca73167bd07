/** A film that nobody has played yet shows its first picture, which is a moment after its start. */
const START_S = 0.1;

/** What would be lost if the row went: a caret, an open menu, a half-written poll option, how far a film has played. */
function isInUse(row: HTMLElement): boolean {
  return (
    row.contains(document.activeElement) ||
    row.querySelector('.in-use, iframe') !== null ||
    [...row.querySelectorAll<HTMLMediaElement>('audio, video')].some(
      ({ paused, currentTime, ended }) => !paused || (currentTime > START_S && !ended),
    )
  );
}

/** The rows that have to stay drawn wherever the list is scrolled to. */
export function rowsInUse(content: HTMLElement): number[] {
  return [...content.querySelectorAll<HTMLElement>(':scope > [data-row]')]
    .filter(isInUse)
    .map(({ dataset }) => Number(dataset.row));
}
