/** What may stand in a channel's table: its columns, and the text of each kind of cell. */
import type { ChannelTableColumn, TableFieldType } from '@/core/wire/tables';
import {
  MAX_CELL_LENGTH,
  MAX_COLUMN_NAME_LENGTH,
  MAX_TABLE_COLUMNS,
  TABLE_FIELD_TYPES,
} from '@/core/wire/tables';
import { list, oneOf, text } from './checks';
import { badRequest } from './refusal';

const MAX_OPTIONS = 100;
const MAX_OPTION_LENGTH = 100;
const COLUMN_ID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

type Fields = Record<string, unknown>;

const fieldsOf = (value: unknown, label: string): Fields => {
  if (typeof value !== 'object' || value === null) throw badRequest(`${label} can’t be read.`);
  return value as Fields;
};

export function tableColumns(value: unknown): ChannelTableColumn[] {
  const columns = list(value, 'Columns', MAX_TABLE_COLUMNS, column);
  if (columns.length === 0) throw badRequest('A table needs at least one column.');
  if (new Set(columns.map(({ id }) => id)).size < columns.length) {
    throw badRequest('Two columns have the same id.');
  }
  return columns;
}

function column(value: unknown): ChannelTableColumn {
  const given = fieldsOf(value, 'The column');
  const id = text(given.id, 'Column id', { max: 36 });
  if (!COLUMN_ID.test(id)) throw badRequest('A column id is not usable.');
  const name = text(given.name, 'A column’s name', { min: 1, max: MAX_COLUMN_NAME_LENGTH });
  const type = oneOf(given.type, 'Column type', TABLE_FIELD_TYPES);
  if (type !== 'select') return { id, name, type, options: [] };
  const lines = list(given.options, 'Options', MAX_OPTIONS, (option) =>
    text(option, 'An option', { max: MAX_OPTION_LENGTH }),
  );
  const options = [...new Set(lines.filter(Boolean))];
  if (options.length === 0) throw badRequest(`“${name}” needs at least one option.`);
  return { id, name, type, options };
}

function isDate(value: string): boolean {
  const time = /^\d{4}-\d\d-\d\d$/.test(value) ? Date.parse(value) : Number.NaN;
  // The 31st of February would otherwise pass as a day of March.
  return !Number.isNaN(time) && new Date(time).toISOString().startsWith(value);
}

const FITS: Record<TableFieldType, (value: string, options: string[]) => boolean> = {
  text: () => true,
  select: (value, options) => options.includes(value),
  checkbox: (value) => value === 'true' || value === 'false',
  date: isDate,
  number: (value) => value.trim() !== '' && Number.isFinite(Number(value)),
  rating: (value) => /^[1-5]$/.test(value),
};

/** The cells that are set. */
export function tableCells(
  value: unknown,
  columns: ChannelTableColumn[],
  before: Readonly<Record<string, string>> = {},
): Record<string, string> {
  const given = fieldsOf(value, 'The entry');
  const cells: Record<string, string> = {};
  for (const { id, name, type, options } of columns) {
    const cell = text(given[id] ?? '', `“${name}”`, { max: MAX_CELL_LENGTH, trim: false });
    if (!cell) continue;
    // What was valid before its column changed is no reason to refuse an edit of the other cells.
    if (cell !== before[id] && !FITS[type](cell, options)) throw badRequest(`“${name}” can’t be “${cell}”.`);
    cells[id] = cell;
  }
  return cells;
}
