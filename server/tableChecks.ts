/** What may stand in the cells of a channel's table: each column has its kind of text. */
import * as v from 'valibot';
import { text } from '@/core/wire/input/fields';
import type { ChannelTableColumn, TableFieldType } from '@/core/wire/tables';
import { MAX_CELL_LENGTH } from '@/core/wire/tables';
import { admit } from './door';
import { badRequest } from './refusal';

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
  given: Readonly<Record<string, unknown>>,
  columns: ChannelTableColumn[],
  before: Readonly<Record<string, string>> = {},
): Record<string, string> {
  const cells: Record<string, string> = {};
  for (const { id, name, type, options } of columns) {
    const cell = admit(v.nullish(text(`“${name}”`, { max: MAX_CELL_LENGTH, trim: false }), ''), given[id]);
    if (!cell) continue;
    // What was valid before its column changed is no reason to refuse an edit of the other cells.
    if (cell !== before[id] && !FITS[type](cell, options)) throw badRequest(`“${name}” can’t be “${cell}”.`);
    cells[id] = cell;
  }
  return cells;
}
