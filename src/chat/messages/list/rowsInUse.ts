/** What would be lost if the row went: a caret, an open menu, a half-written poll option, a film that plays. */
function isInUse(row: HTMLElement): boolean {
  return (
    row.contains(document.activeElement) ||
    row.querySelector('.in-use, iframe') !== null ||
    [...row.querySelectorAll<HTMLMediaElement>('audio, video')].some((media) => !media.paused)
  );
}

/** The rows that have to stay drawn wherever the list is scrolled to. */
export function rowsInUse(content: HTMLElement): number[] {
  return [...content.querySelectorAll<HTMLElement>(':scope > [data-row]')]
    .filter(isInUse)
    .map(({ dataset }) => Number(dataset.row));
}
