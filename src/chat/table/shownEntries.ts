import type { ChannelTable, ChannelTableEntry } from '@/core/wire/tables';

// Digit runs count as numbers, so that 9 comes before 10.
const { compare } = new Intl.Collator(undefined, { numeric: true });

/** The entries that match a search, in the server's order or by the text of one column. */
export function shownEntries(
  { columns, rows }: Pick<ChannelTable, 'columns' | 'rows'>,
  search: string,
  sortColumnId: string,
  authorName: (entry: ChannelTableEntry) => string,
): ChannelTableEntry[] {
  const wanted = search.trim().toLocaleLowerCase();
  const cell = (entry: ChannelTableEntry, columnId: string) => entry.cells[columnId] ?? '';
  const shown = rows.filter(
    (entry) =>
      !wanted ||
      [authorName(entry), ...columns.map(({ id }) => cell(entry, id))].some((text) =>
        text.toLocaleLowerCase().includes(wanted),
      ),
  );
  return sortColumnId ? shown.sort((a, b) => compare(cell(a, sortColumnId), cell(b, sortColumnId))) : shown;
}
