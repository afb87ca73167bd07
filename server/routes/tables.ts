/** Text channels that show a shared table in place of their chat. Both are kept when the mode changes. */
import { Permission } from '@/core/wire/permissions';
import type { ChannelTable, ChannelTableEntry, TableRevision } from '@/core/wire/tables';
import { MAX_TABLE_ENTRIES } from '@/core/wire/tables';
import { channelFor, may, readersOf } from '../access';
import type { Area } from '../area';
import { withReaction } from '../reactions';
import { badRequest, forbidden, notFound, Refusal } from '../refusal';
import { type ChannelRecord, type ChannelTableRecord, newId, now, type UserRecord } from '../state';
import { tableCells } from '../tableChecks';

/**
 * Limits the title sent along with the news of an entry, not the cell that it is taken from.
 */
const MAX_TITLE_LENGTH = 100;
/**
 * 409 tells a client that its view is out of date, as opposed to a request that is wrong or not
 * allowed.
 */
const outdated = (message: string) => new Refusal(409, message);
/** Revisions come back as JSON or as query text; a table that was never set up has none. */
const isSame = (given: TableRevision, revision: TableRevision): boolean =>
  String(given || 0) === String(revision || 0);

export function tableRoutes({ handle, world, hub }: Area): void {
  // A channel of another type is answered as if the table did not exist.
  function textChannel(user: UserRecord, channelId: string): ChannelRecord {
    const channel = channelFor(world, user, channelId);
    if (channel.type !== 'Text') throw notFound('That table');
    return channel;
  }

  // Only the channel's id is sent. Rights differ between readers, so each has to ask for the table
  // as they may see it.
  const changed = (channel: ChannelRecord) =>
    hub.toUsers(readersOf(world, channel.serverId), 'ChannelTableChanged', { channelId: channel.id });

  // Worked out anew for each request and for the whole server, so a changed role counts from the
  // next call on.
  const rightsOf = ({ id }: UserRecord, { serverId }: ChannelRecord) => ({
    canAdd: may(world, id, serverId, Permission.SendMessages),
    canModerate: may(world, id, serverId, Permission.ManageMessages),
    canManage: may(world, id, serverId, Permission.ManageChannels),
  });

  /** The table that a channel shows now. */
  function openTable(user: UserRecord, channelId: string) {
    const channel = textChannel(user, channelId);
    const table = world.channelTables.get(channel.id);
    // Also covers a channel whose table was never set up, as `table` is undefined then.
    if (!table?.enabled) throw outdated('This channel is no longer a table.');
    return { channel, table, ...rightsOf(user, channel) };
  }

  function entryOf(table: ChannelTableRecord, rowId: string): ChannelTableEntry {
    const entry = table.rows.find(({ id }) => id === rowId);
    if (!entry) throw notFound('That entry');
    return entry;
  }

  /** An entry that somebody wants to change, as long as it still is what they have seen. */
  function ownEntry(user: UserRecord, params: { channelId: string; rowId: string }, revision: TableRevision) {
    // The order decides the answer: first the table must be open, then the entry must exist, then
    // the user must be allowed to change it. Only then are revisions compared, so somebody without
    // the right gets a refusal, not a conflict.
    const open = openTable(user, params.channelId);
    const entry = entryOf(open.table, params.rowId);
    if (entry.authorId !== user.id && !open.canModerate) {
      throw forbidden('You can change only your own entries.');
    }
    // If two people open an entry at revision 3 and one saves, it is at 4. The other still sends 3
    // and is refused, so the first change is not overwritten.
    if (!isSame(revision, entry.revision)) {
      throw outdated('Someone else has changed this entry in the meantime.');
    }
    return { ...open, entry };
  }

  // The table's revision counts changes to its settings, not to its entries. Without this check,
  // cells filled in for old columns would be measured against new ones.
  function checkColumnsSeen(table: ChannelTableRecord, revision: TableRevision): void {
    if (!isSame(revision, table.revision)) {
      throw outdated('The settings of this table have changed in the meantime.');
    }
  }

  handle('channelTable', ({ user, params }): ChannelTable => {
    const channel = textChannel(user, params.channelId);
    const table = world.channelTables.get(channel.id);
    const rights = rightsOf(user, channel);
    // Sent without a revision, which `isSame` takes for 0, so the first setup can go through.
    if (!table) {
      return { enabled: false, maxRows: MAX_TABLE_ENTRIES, columns: [], rows: [], rowCount: 0, ...rights };
    }
    const { enabled, revision, maxRows, columns, rows } = table;
    // Every open chat asks now and then whether it still is one, and needs no entries for that.
    const shown = enabled ? rows : [];
    // `rowCount` counts the kept entries even while the table is off and `rows` is empty.
    return { enabled, revision, maxRows, columns, rows: shown, rowCount: rows.length, ...rights };
  });

  handle('configureChannelTable', ({ user, params, body }) => {
    const channel = textChannel(user, params.channelId);
    if (!rightsOf(user, channel).canManage) {
      throw forbidden('You need Manage Channels permission to change this channel.');
    }
    const table = world.channelTables.get(channel.id);
    // Before the first setup there is no record, so only a missing revision or 0 matches.
    if (!isSame(body.revision, table?.revision)) {
      throw outdated('Someone else has changed these settings in the meantime.');
    }
    const { enabled, maxRows, columns } = body;
    // Only switching on is refused: a table in such a category can still be switched off.
    if (enabled && channel.categoryId && world.categories.get(channel.categoryId)?.isBots) {
      throw badRequest('Bot channels always use Chat.');
    }
    // The same rows move into the new record, so switching a table off and on again loses no
    // entries.
    const rows = table?.rows ?? [];
    const isKept = ({ id }: { id: string }) => columns.some((column) => column.id === id);
    // Compared by id alone, so columns may be added, moved or renamed. Removing one is possible
    // only while the table has no entries.
    if (rows.length > 0 && !table?.columns.every(isKept)) {
      throw badRequest('Columns with saved entries cannot be removed.');
    }
    // With 12 entries a limit of 12 passes and 11 is refused, so lowering the limit never cuts off
    // entries.
    if (maxRows < rows.length) {
      throw badRequest(`The entry limit must be a whole number from ${rows.length} to ${MAX_TABLE_ENTRIES}.`);
    }
    // Replaces the whole record. The revision rises with each save, even one that changes nothing,
    // so forms opened earlier become outdated.
    world.channelTables.set(channel.id, {
      id: channel.id,
      serverId: channel.serverId,
      enabled,
      revision: (table?.revision ?? 0) + 1,
      maxRows,
      columns,
      rows,
    });
    changed(channel);
    // Lists of channels tell chats from tables.
    if (enabled !== (table?.enabled ?? false)) {
      hub.toUsers(readersOf(world, channel.serverId), 'ChannelsChanged');
    }
  });

  handle('addTableRow', ({ user, params, body }) => {
    const { channel, table, canAdd } = openTable(user, params.channelId);
    if (!canAdd) throw forbidden('You can’t add entries here.');
    // Comes before the cells are read, because `tableCells` is given the columns as they are now.
    checkColumnsSeen(table, body.schemaRevision);
    if (table.rows.length >= table.maxRows) {
      throw badRequest(`This table is full: it holds ${table.maxRows} entries.`);
    }
    const cells = tableCells(body.cells, table.columns);
    const rowId = newId();
    // An entry has its own revision, starting at 1 and independent of the table's.
    table.rows.push({ id: rowId, authorId: user.id, createdAt: now(), revision: 1, cells, reactions: [] });
    changed(channel);

    // The first text column with more than blanks in it gives the title. If the first is blank and
    // the second holds " Soup ", the title is "Soup"; if all are blank, it stays empty.
    const title = table.columns.find(({ id, type }) => type === 'text' && cells[id]?.trim());
    // The author gets the general change event above, but not this news of their own entry.
    hub.toUsers(
      readersOf(world, channel.serverId).filter((id) => id !== user.id),
      'ChannelTableEntryAdded',
      {
        serverId: channel.serverId,
        channelId: channel.id,
        rowId,
        channelName: channel.name,
        serverName: world.servers.get(channel.serverId)?.name ?? '',
        authorName: user.displayName,
        entryTitle: title ? (cells[title.id] ?? '').trim().slice(0, MAX_TITLE_LENGTH) : '',
      },
    );
  });

  handle('updateTableRow', ({ user, params, body }) => {
    // Two revisions have to match: the entry's here and the table's below. A moderator who may not
    // add entries can't edit them either.
    const { channel, table, entry, canAdd } = ownEntry(user, params, body.revision);
    if (!canAdd) throw forbidden('You can’t change entries here.');
    checkColumnsSeen(table, body.schemaRevision);
    entry.cells = tableCells(body.cells, table.columns, entry.cells);
    // `Number` keeps this an addition: with a revision held as text, "3" + 1 would give "31".
    entry.revision = Number(entry.revision) + 1;
    changed(channel);
  });

  handle('deleteTableRow', ({ user, params, query }) => {
    // The revision comes from the query as text, and `isSame` lets "3" match 3. The table's
    // revision is not asked for, as no cells are written.
    const { channel, table, entry } = ownEntry(user, params, query.revision);
    table.rows = table.rows.filter((one) => one !== entry);
    changed(channel);
  });

  handle('setTableRowReaction', ({ user, params, body }) => {
    const { channel, table } = openTable(user, params.channelId);
    // Reacting has a permission of its own and works on anybody's entry, so `ownEntry` is not used
    // here.
    if (!may(world, user.id, channel.serverId, Permission.AddReactions)) {
      throw forbidden('You can’t react here.');
    }
    const entry = entryOf(table, params.rowId);
    const reactions = withReaction(entry.reactions, body.emoji, user.id, body.selected);
    // Compares the arrays themselves, not their contents: getting the same array back counts as no
    // change, and nobody is notified.
    if (reactions !== entry.reactions) {
      // The entry's revision stays: a reaction must not get in the way of somebody's edit.
      entry.reactions = reactions;
      changed(channel);
    }
    return reactions;
  });
}
