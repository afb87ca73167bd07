/*
 * Draws one entry of a channel's table as a table row: its cells in the order of the columns, then
 * its reactions, who added it and the buttons. Values are looked up by column id, so an entry
 * without a value for a column shows an empty cell. The row keeps no state of its own and hands
 * the whole entry back through its callbacks.
 */
import { Pencil, Trash2 } from 'lucide-react';
import { memo } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { IconButton } from '@/core/ui/IconButton';
import type { ServerMember } from '@/core/wire/servers';
import type { ChannelTableColumn, ChannelTableEntry } from '@/core/wire/tables';
import { formatFullTime } from '../messages/messageTime';
import { TableCell } from './TableCell';
import { TableEntryReactions } from './TableEntryReactions';
import styles from './TableEntryRow.module.css';

interface TableEntryRowProps {
  channelId: string;
  entry: ChannelTableEntry;
  columns: ChannelTableColumn[];
  authorName: string;
  currentUserId: string;
  /**
   * Gives only the author's picture and colour here; the name comes in as authorName, so the row
   * still names somebody the map lacks.
   */
  usersById: ReadonlyMap<string, ServerMember>;
  /** Missing where this person may not. */
  onEdit?: (entry: ChannelTableEntry) => void;
  /**
   * Without a handler its button is not drawn, and neither handler depends on the other.
   */
  onDelete?: (entry: ChannelTableEntry) => void;
}

/**
 * memo compares props by identity, so a parent that passes newly made functions, columns or maps
 * draws the row again each time.
 */
export const TableEntryRow = memo(function TableEntryRow(props: TableEntryRowProps) {
  const { channelId, entry, columns, authorName, currentUserId, usersById, onEdit, onDelete } = props;
  const author = usersById.get(entry.authorId);
  return (
    <tr className={styles.entry}>
      {columns.map((column) => (
        <td key={column.id} data-label={column.name} className={styles[column.type]}>
          <TableCell column={column} value={entry.cells[column.id] ?? ''} />
        </td>
      ))}
      <td data-label="Reactions">
        <TableEntryReactions row={entry} {...{ channelId, currentUserId, usersById }} />
      </td>
      <td data-label="Added by" className={styles.addedBy}>
        <span className={styles.author} title={formatFullTime(entry.createdAt)}>
          <Avatar
            name={[...authorName.trim()][0] ?? ''}
            url={author?.avatarUrl}
            color={author?.accentColor}
            size={22}
          />
          <span className="cut">{authorName}</span>
        </span>
      </td>
      <td className={styles.actions}>
        <span>
          {onEdit && (
            <IconButton
              size="s"
              label="Edit entry"
              icon={<Pencil className="s" />}
              onClick={() => onEdit(entry)}
            />
          )}
          {onDelete && (
            <IconButton
              size="s"
              label="Delete entry"
              icon={<Trash2 className="s" />}
              onClick={() => onDelete(entry)}
            />
          )}
        </span>
      </td>
    </tr>
  );
});
