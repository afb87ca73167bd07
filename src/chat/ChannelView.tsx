import { useLayoutEffect, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { Bones } from '@/core/ui/Bones';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { LoadFailed } from '@/core/ui/LoadFailed';
import { settleBelow } from '@/core/ui/settleMoved';
import type { CurrentUser } from '@/core/wire/people';
import type { Channel, ServerMember } from '@/core/wire/servers';
import type { ChannelTableEntry } from '@/core/wire/tables';
import { ChannelMessageView } from './ChannelMessageView';
import styles from './ChannelView.module.css';
import { useLostWords } from './composer/useLostWords';
import { ChannelTableView } from './lazyPieces';
import { useChannelTable } from './table/useChannelTable';

export interface ChannelViewProps {
  channel: Channel;
  currentUser: CurrentUser;
  /** Names of the other people typing here. */
  typingNames: string[];
  usersById: ReadonlyMap<string, ServerMember>;
  onOpenSettings: () => void;
  onMessageUser: (userId: string) => void;
}

/** A text channel: a chat, or a shared table, as its managers have chosen for everyone. */
export function ChannelView(props: ChannelViewProps) {
  const { channel, currentUser, usersById } = props;
  const { table, isPlainChat, error, load } = useChannelTable(channel.id);
  // Nearly every channel is a chat, whose messages need not wait for the word that it is one.
  useLayoutEffect(() => void useChatStore.getState().loadHistory(channel.id), [channel.id]);

  /** What somebody is writing stays until they close it, even if the table is made a chat meanwhile. */
  const [editing, setEditing] = useState<ChannelTableEntry | 'new'>();

  // The channel's own record tells until the table itself has come, and also when news of it does not come:
  // nobody should write into a chat that everybody else sees as a table.
  const isTable = !isPlainChat && (table?.enabled || ((!table || error) && channel.isTable));
  const [wasTable, setWasTable] = useState(false);
  if (table?.enabled && !wasTable) setWasTable(true);
  const isChat = !isTable && !editing;
  useLostWords({ channelId: channel.id, channelName: channel.name, draft: channel.id, isChat });
  if (isChat) {
    const chat = <ChannelMessageView {...props} />;
    // Whoever was writing in the table may still be typing, and must not post that.
    return wasTable ? (
      <div className={styles.movedOn} data-moved-on>
        {chat}
      </div>
    ) : (
      chat
    );
  }
  if (!table || !(table.enabled || editing)) {
    return error ? (
      <LoadFailed className={styles.failed} onRetry={load}>
        {error}
      </LoadFailed>
    ) : (
      <div className={styles.loading} role="status">
        <Bones rows={6} label="Loading channel..." />
      </div>
    );
  }
  return (
    <>
      {error && (
        <div ref={settleBelow}>
          <ErrorNote onRetry={load}>{error}</ErrorNote>
        </div>
      )}
      <ChannelTableView
        {...{ table, channel, currentUser, usersById, editing }}
        onEdit={setEditing}
        refresh={load}
      />
    </>
  );
}
