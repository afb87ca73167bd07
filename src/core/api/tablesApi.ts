/*
 * Reads and sets up a channel's table and changes its rows, all through `call`. Rows carry a
 * revision, which is sent along when one is changed or deleted.
 */
import type { ChannelTableConfig, ChannelTableEntry, TableRevision } from '@/core/wire/tables';
import { call } from './request';

/** Channels that are tables. */
export const tablesApi = {
  /** Status 404 means a plain chat channel. */
  channelTable: (channelId: string) => call('channelTable', { channelId }),
  configureChannelTable: (channelId: string, config: ChannelTableConfig) =>
    call('configureChannelTable', { channelId }, { body: config }),
  // With a row this updates it and sends its revision beside the table's. Null or no row adds a
  // new one.
  saveTableRow: (
    channelId: string,
    schemaRevision: TableRevision,
    cells: Record<string, string>,
    row?: Pick<ChannelTableEntry, 'id' | 'revision'> | null,
  ) =>
    row
      ? call(
          'updateTableRow',
          { channelId, rowId: row.id },
          { body: { schemaRevision, revision: row.revision, cells } },
        )
      : call('addTableRow', { channelId }, { body: { schemaRevision, cells } }),
  // `queryText` drops undefined but would write null as `revision=null`, hence the `??`, which
  // also keeps a 0.
  deleteTableRow: (channelId: string, row: Pick<ChannelTableEntry, 'id' | 'revision'>) =>
    call('deleteTableRow', { channelId, rowId: row.id }, { query: { revision: row.revision ?? undefined } }),
  setTableRowReaction: (channelId: string, rowId: string, emoji: string, selected: boolean) =>
    call('setTableRowReaction', { channelId, rowId }, { body: { emoji, selected } }),
};
