import { useCallback, useEffect, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { getHubConnection } from '@/core/hub/hub';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { Channel, ChannelTable } from '@/core/wire/records';
import { tableErrorText } from '../tableErrorText';
import { ChannelTypeEditor } from './ChannelTypeEditor';
import { TableDialog } from './TableDialog';

interface ChannelTypeSettingsProps {
  channel: Channel;
  onClose: () => void;
}

/** Where a manager decides whether a text channel is a chat or a table. */
export function ChannelTypeSettings({ channel, onClose }: ChannelTypeSettingsProps) {
  const [table, setTable] = useState<ChannelTable>();
  const [error, setError] = useState('');
  /** Only the newest load counts; none does once the dialog has closed. */
  const newest = useRef(0);

  const load = useCallback(async () => {
    const mine = ++newest.current;
    try {
      const loaded = await api.channelTable(channel.id);
      if (mine !== newest.current) return;
      setTable(loaded);
      setError('');
    } catch (reason) {
      if (mine === newest.current) setError(tableErrorText(reason));
    }
  }, [channel.id]);

  useEffect(() => {
    void load();
    const onChange = (change: { channelId: string }) => {
      if (change.channelId === channel.id) void load();
    };
    const hub = getHubConnection();
    hub.on('ChannelTableChanged', onChange);
    return () => {
      newest.current++;
      hub.off('ChannelTableChanged', onChange);
    };
  }, [channel.id, load]);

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
