/*
 * Checks the set-up of a table channel and the changes to its rows. The set-up is judged from the
 * inside out: options are cleaned, a column is judged with its cleaned options, and the
 * configuration then compares the columns with each other. Rows carry revisions beside their
 * cells.
 */
import * as v from 'valibot';
import { MAX_COLUMN_NAME_LENGTH, MAX_TABLE_COLUMNS, MAX_TABLE_ENTRIES, TABLE_FIELD_TYPES } from '../tables';
import { flag, list, oneOf, record, text, whole } from './fields';
import { emoji } from './messages';

const MAX_OPTIONS = 100;

/** Compared only for equality; a table that was never set up has none. */
export const tableRevision = v.nullish(v.union([v.string(), v.number()], 'The revision must be a number.'));

/**
 * Drops empty lines and repetitions while keeping the first order: ['A', '', 'A', 'B'] becomes
 * ['A', 'B']. The limit applies to the list as sent, before this.
 */
const options = v.pipe(
  list('Options', MAX_OPTIONS, text('An option', { max: 100 })),
  v.transform((lines) => [...new Set(lines.filter(Boolean))]),
);

/**
 * The order of steps matters. Options are already cleaned when the check runs, so a select column
 * with [''] counts as having none and is refused. Afterwards the other types lose their options,
 * so leftovers from a former select are not passed on.
 */
export const tableColumn = v.pipe(
  record({
    id: v.pipe(
      text('Column id', { max: 36 }),
      v.regex(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i, 'A column id is not usable.'),
    ),
    name: text('A column’s name', { min: 1, max: MAX_COLUMN_NAME_LENGTH }),
    type: oneOf('Column type', TABLE_FIELD_TYPES),
    options: v.optional(options, []),
  }),
  v.check(
    ({ type, options }) => type !== 'select' || options.length > 0,
    ({ input }) => `“${input.name}” needs at least one option.`,
  ),
  v.transform((column) => (column.type === 'select' ? column : { ...column, options: [] })),
);

/**
 * The set of ids shrinks when one occurs twice: three columns with two different ids give 2
 * against 3 and are refused.
 */
export const tableConfig = record({
  enabled: flag('The channel type'),
  revision: tableRevision,
  maxRows: whole('The entry limit', 1, MAX_TABLE_ENTRIES),
  columns: v.pipe(
    list('Columns', MAX_TABLE_COLUMNS, tableColumn),
    v.minLength(1, 'A table needs at least one column.'),
    v.check(
      (columns) => new Set(columns.map(({ id }) => id)).size === columns.length,
      'Two columns have the same id.',
    ),
  ),
});

/** What fits into a cell depends on its column, which the table knows. */
const cells = v.record(v.string(), v.unknown(), 'The entry can’t be read.');

/**
 * An update names two revisions, the one of the columns and the one of the row itself; a new row
 * has only the first.
 */
export const tablesBodies = {
  configureChannelTable: tableConfig,
  addTableRow: record({ schemaRevision: tableRevision, cells }),
  updateTableRow: record({ schemaRevision: tableRevision, revision: tableRevision, cells }),
  setTableRowReaction: record({ emoji, selected: flag('Selected') }),
};

export const tablesQueries = {
  deleteTableRow: record({ revision: tableRevision }),
};
