/*
 * Declares the contract for channels that are tables: their columns and rows, the limits on both,
 * the change events and the endpoints. Column, configuration and revision types are inferred from
 * valibot schemas, so a change there reaches the types here. A table arrives whole, its rows
 * beside its configuration, while edits go out row by row.
 */
import type { InferOutput } from 'valibot';
import { get, send } from './endpoint';
import type { tableColumn, tableConfig, tableRevision } from './input/tables';
import type { Reaction } from './messages';
import type { IsoTime } from './values';

/** Compared only for equality and sent back unchanged. */
export type TableRevision = InferOutput<typeof tableRevision>;

export type ChannelTableColumn = InferOutput<typeof tableColumn>;

export interface ChannelTableEntry {
  id: string;
  authorId: string;
  createdAt: IsoTime;
  revision: TableRevision;
  /** Column id to the cell's text; missing or empty means not set. */
  cells: Record<string, string>;
  reactions: Reaction[];
}

export type ChannelTableConfig = InferOutput<typeof tableConfig>;

export interface ChannelTable extends ChannelTableConfig {
  rows: ChannelTableEntry[];
  /**
   * May be missing, which is not the same as zero rows.
   */
  rowCount?: number;
  canAdd: boolean;
  canModerate: boolean;
  canManage: boolean;
}

/** What the client's forms and the server's checks agree on for channels that are tables. */
export const TABLE_FIELD_TYPES = ['text', 'select', 'checkbox', 'date', 'number', 'rating'] as const;
/**
 * Taken from the array above, so a new kind is added there alone; without `as const` this would
 * widen to plain `string`.
 */
export type TableFieldType = (typeof TABLE_FIELD_TYPES)[number];
export const MAX_TABLE_ENTRIES = 500;
export const MAX_TABLE_COLUMNS = 12;
export const MAX_COLUMN_NAME_LENGTH = 40;
export const MAX_CELL_LENGTH = 1000;

export interface TablesEvents {
  /**
   * Names only the channel, so a listener needs `channelTable` for the new content and revisions.
   */
  ChannelTableChanged(change: { channelId: string }): void;
  ChannelTableEntryAdded(entry: {
    serverId: string;
    channelId: string;
    rowId: string;
    channelName: string;
    serverName: string;
    authorName: string;
    entryTitle: string;
  }): void;
}

export const tablesEndpoints = {
  channelTable: get<ChannelTable>()('/api/channels/{channelId}/table/'),
  configureChannelTable: send()('PUT', '/api/channels/{channelId}/table/'),
  addTableRow: send()('POST', '/api/channels/{channelId}/table/rows'),
  updateTableRow: send()('PUT', '/api/channels/{channelId}/table/rows/{rowId}'),
  deleteTableRow: send()('DELETE', '/api/channels/{channelId}/table/rows/{rowId}'),
  setTableRowReaction: send<Reaction[]>()('PUT', '/api/channels/{channelId}/table/rows/{rowId}/reactions'),
} as const;
