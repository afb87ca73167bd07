import type { TableFieldType } from './records';

/** What the client's forms and the server's checks agree on for channels that are tables. */
export const TABLE_FIELD_TYPES: readonly TableFieldType[] = [
  'text',
  'select',
  'checkbox',
  'date',
  'number',
  'rating',
];
export const MAX_TABLE_ENTRIES = 500;
export const MAX_TABLE_COLUMNS = 12;
export const MAX_COLUMN_NAME_LENGTH = 40;
export const MAX_CELL_LENGTH = 1000;
