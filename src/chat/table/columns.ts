/*
 * Makes the columns of a new table and tells from a table's columns whether they still follow the
 * watchlist template. The kind is not stored but worked out from the names and their order.
 */
import type { ChannelTable, ChannelTableColumn, TableFieldType } from '@/core/wire/tables';

const WATCHLIST: [name: string, type: TableFieldType, options?: string[]][] = [
  ['Title', 'text'],
  ['Status', 'select', ['Planned', 'Watching', 'Finished', 'Dropped']],
  ['Rating', 'rating'],
  ['Notes', 'text'],
];

/**
 * The options are copied so that columns made from one template never share an array.
 */
export const newColumn = (
  name: string,
  type: TableFieldType = 'text',
  options: string[] = [],
): ChannelTableColumn => ({ id: crypto.randomUUID(), name, type, options: [...options] });

/** The columns of a list of things to watch. */
export const watchlistColumns = (): ChannelTableColumn[] => WATCHLIST.map((column) => newColumn(...column));

/**
 * A renamed, moved or added column makes it Custom; other types or options do not.
 */
export function tableKind({ columns }: Pick<ChannelTable, 'columns'>): 'Watchlist' | 'Custom' {
  const isWatchlist =
    columns.length === WATCHLIST.length && WATCHLIST.every(([name], index) => columns[index]?.name === name);
  return isWatchlist ? 'Watchlist' : 'Custom';
}

/** The name people see for a type. */
export const fieldTypeName = (type: TableFieldType): string =>
  type === 'select' ? 'Dropdown' : type.charAt(0).toUpperCase() + type.slice(1);

/**
 * A rowCount of 0 counts as an answer; only a missing one falls back to the rows.
 */
export const entryCount = ({ rowCount, rows }: ChannelTable): number => rowCount ?? rows.length;
