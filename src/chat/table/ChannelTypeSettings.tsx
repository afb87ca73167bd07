/*
 * Loads a channel's table and opens the editor once the table says that the user can manage it.
 * Until then a plain dialog shows that it is loading, that the permission is missing, or an error
 * with a retry.
 */
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { Channel } from '@/core/wire/servers';
import { ChannelTypeEditor } from './ChannelTypeEditor';
import { TableDialog } from './TableDialog';
import { useChannelTable } from './useChannelTable';

interface ChannelTypeSettingsProps {
  channel: Channel;
  onClose: () => void;
}

/** Where a manager decides whether a text channel is a chat or a table. */
export function ChannelTypeSettings({ channel, onClose }: ChannelTypeSettingsProps) {
  const { table, error, load } = useChannelTable(channel.id);

  // Comes before the look at error, so as long as a table is at hand, a failed reload does not
  // replace the open editor and lose what was typed there.
  if (table?.canManage) {
    return <ChannelTypeEditor channelId={channel.id} table={table} onClose={onClose} onSaved={load} />;
  }
  return (
    <TableDialog title={`Channel type · #${channel.name}`} onClose={onClose}>
      {error ? (
        <ErrorNote onRetry={() => void load()}>{error}</ErrorNote>
      ) : (
        <p className="dialog-note" role="status">
          {table
            ? 'You need Manage Channels permission to change this channel.'
            : 'Loading channel settings...'}
        </p>
      )}
    </TableDialog>
  );
}
