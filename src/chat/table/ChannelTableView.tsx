/*
 * Shows a channel's table with a search field, a sort choice and a row for each entry that
 * shownEntries returns, and opens the dialogs to edit and delete. Which entry is being edited
 * belongs to the parent, through editing and onEdit, while the search, the sort column and the
 * entry to delete are state of the view. Both dialogs get refresh, so a change comes back as a new
 * table prop and not as an edit to local rows. The kind of table and its entry count also go to a
 * shared store while the view is mounted.
 */
import { Plus } from 'lucide-react';
import { useDeferredValue, useEffect, useMemo, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { EmptyState } from '@/core/ui/EmptyState';
import { SearchField } from '@/core/ui/SearchField';
import { settleMoved } from '@/core/ui/settleMoved';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel, ServerMember } from '@/core/wire/servers';
import type { ChannelTable, ChannelTableEntry } from '@/core/wire/tables';
import { useTableMetaStore } from '../tableMetaStore';
import styles from './ChannelTableView.module.css';
import { entryCount, tableKind } from './columns';
import { DeleteEntryDialog } from './DeleteEntryDialog';
import { SelectField } from './SelectField';
import { shownEntries } from './shownEntries';
import { TableEntryEditor } from './TableEntryEditor';
import { TableEntryRow } from './TableEntryRow';

interface ChannelTableViewProps {
  table: ChannelTable;
  channel: Channel;
  currentUser: CurrentUser;
  /**
   * By user id. It may lack the author of an entry, so a lookup needs a fallback.
   */
  usersById: ReadonlyMap<string, ServerMember>;
  /** The entry in the open editor. */
  editing: ChannelTableEntry | 'new' | undefined;
  /**
   * An entry opens the editor for that entry, "new" opens it for one to add, and undefined closes
   * it.
   */
  onEdit: (entry: ChannelTableEntry | 'new' | undefined) => void;
  /** Loads the table anew and completes when that is done. */
  refresh: () => Promise<void>;
}

/** A channel that shows a shared table in place of a chat. */
export function ChannelTableView(props: ChannelTableViewProps) {
  const { table, channel, currentUser, usersById, editing, onEdit, refresh } = props;
  const [search, setSearch] = useState('');
  // The id of a column, or empty for "Oldest first".
  const [sortId, setSortId] = useState('');
  // Holds the entry itself and not its id or place, so the dialog stays with what was pressed when
  // a reload brings other rows.
  const [toDelete, setToDelete] = useState<ChannelTableEntry>();
  const { columns, canAdd, canModerate } = table;
  // Does not depend on the search, so the limit on the add button holds while a search hides rows.
  const count = entryCount(table);
  usePublishedMeta(channel.id, tableKind(table), count);

  // The column may have been taken away while the table was sorted by it.
  const sortedBy = columns.some(({ id }) => id === sortId) ? sortId : '';
  // Typing stays quick however long the table is.
  const wanted = useDeferredValue(search);
  // Taken out of the object so that the memo below depends on these two values, and a new
  // currentUser object with the same ones does not filter the table again.
  const { id: userId, displayName } = currentUser;
  const shown = useMemo(() => {
    // The member's name comes first, then the user's own name for their own entries, then "Former
    // member". With || an empty name is passed over like a missing one.
    const nameOf = ({ authorId }: ChannelTableEntry) =>
      usersById.get(authorId)?.displayName || (authorId === userId && displayName) || 'Former member';
    // The row gets its name from the same function as shownEntries, so the two can't differ about
    // an author.
    return shownEntries(table, wanted, sortedBy, nameOf).map((entry) => ({ entry, author: nameOf(entry) }));
  }, [table, wanted, sortedBy, usersById, userId, displayName]);

  // The empty state reads wanted and not search, because the rows were filtered by wanted. Its
  // text then fits the rows even while the deferred value lags behind the typing.
  return (
    <section className={styles.view} aria-label={`Entries of ${channel.name}`}>
      <div className={styles.tools}>
        <span className={cx('num', styles.count)}>
          {count} / {table.maxRows} entries
        </span>
        <SearchField label="Search entries" type="search" value={search} onChange={setSearch} />
        <SelectField
          label="Sort entries"
          hideLabel
          className={styles.sort}
          value={sortedBy}
          onChange={setSortId}
          options={[
            ['', 'Oldest first'],
            ...columns.map(({ id, name }) => [id, `${name}: ascending`] as const),
          ]}
        />
        {canAdd && (
          <Button variant="primary" disabled={count >= table.maxRows} onClick={() => onEdit('new')}>
            <Plus className="s" aria-hidden /> Add entry
          </Button>
        )}
      </div>
      <div className={cx('scroll', styles.scroll)}>
        <table>
          <thead>
            <tr>
              {columns.map(({ id, name }) => (
                <th key={id} scope="col">
                  {name}
                </th>
              ))}
              <th scope="col">Reactions</th>
              <th scope="col">Added by</th>
              <th scope="col">
                <span className="sr">Actions</span>
              </th>
            </tr>
          </thead>
          <tbody ref={settleMoved}>
            {shown.map(({ entry, author }) => {
              // Authors may change their own entries and moderators may change all of them.
              // Editing needs canAdd as well, so where canAdd is false an author can still delete
              // an entry but not edit it.
              const mayChange = canModerate || entry.authorId === userId;
              return (
                <TableEntryRow
                  key={entry.id}
                  channelId={channel.id}
                  authorName={author}
                  currentUserId={userId}
                  onEdit={mayChange && canAdd ? onEdit : undefined}
                  onDelete={mayChange ? setToDelete : undefined}
                  {...{ entry, columns, usersById }}
                />
              );
            })}
          </tbody>
        </table>
        {shown.length === 0 && (
          <EmptyState title={wanted.trim() ? 'No matching entries.' : 'No entries yet.'} />
        )}
      </div>
      {editing && (
        <TableEntryEditor
          channelId={channel.id}
          table={table}
          row={editing === 'new' ? undefined : editing}
          onClose={() => onEdit(undefined)}
          onSaved={refresh}
        />
      )}
      {toDelete && (
        <DeleteEntryDialog
          channelId={channel.id}
          entry={toDelete}
          // Rows move up when others delete theirs, and a press meant for one may meet the next.
          name={toDelete.cells[columns.find(({ type }) => type === 'text')?.id ?? '']}
          onClose={() => setToDelete(undefined)}
          onDeleted={refresh}
        />
      )}
    </section>
  );
}

/** Lets the header above say what kind of table this is, for as long as it is shown. */
function usePublishedMeta(channelId: string, kind: 'Watchlist' | 'Custom', count: number): void {
  // Merges one key into the store, so what is stored for other channels stays.
  useEffect(() => useTableMetaStore.setState({ [channelId]: { kind, count } }), [channelId, kind, count]);
  // Kept apart from the effect above, which runs again with each new count: a cleanup there would
  // take the channel out and put it back each time. The second argument replaces the whole state,
  // since a merge can't remove a key.
  useEffect(
    () => () => useTableMetaStore.setState(({ [channelId]: _gone, ...others }) => others, true),
    [channelId],
  );
}
