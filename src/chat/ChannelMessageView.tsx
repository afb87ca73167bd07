import { useCallback, useEffect, useMemo, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { API_BASE_URL } from '@/core/config';
import { findMessage } from '@/core/messages/messageLists';
import { onPageEvent } from '@/core/pageEvents';
import { useServerRights } from '@/core/servers/serverRights';
import type { ChatMessage } from '@/core/wire/messages';
import { ChannelBeginning } from './ChannelBeginning';
import type { ChannelViewProps } from './ChannelView';
import { channelSource } from './channelSource';
import { Conversation } from './conversation/Conversation';
import { RemindMeDialog, ThreadView } from './lazyPieces';
import { DealTabs } from './messages/DealTabs';
import { type DealFilter, passesFilter } from './messages/dealKinds';
import { JoinWelcomeRow } from './messages/row/JoinWelcomeRow';
import { useDealTabs } from './messages/useDealTabs';

const NO_MESSAGES: ChatMessage[] = [];

function renderJoinLine(message: ChatMessage, say: (text: string) => void) {
  return message.systemType === 'join' && <JoinWelcomeRow message={message} onWave={() => say('👋')} />;
}

/** The chat of one text channel. Another channel gets a view of its own. */
export function ChannelMessageView(props: ChannelViewProps) {
  const { channel, currentUser, usersById } = props;
  const channelId = channel.id;
  const source = useMemo(() => channelSource(channelId), [channelId]);
  const messages = useChatStore((state) => state.messages[channelId]);
  const complete = useChatStore((state) => state.historyComplete[channelId] ?? false);
  const notice = useChatStore(({ sendNotice }) =>
    sendNotice?.channelId === channelId ? sendNotice.text : null,
  );
  const jumpTarget = useChatStore((state) =>
    state.jumpTarget?.channelId === channelId ? state.jumpTarget.messageId : undefined,
  );
  const rights = useServerRights(channel.serverId);
  const [filter, setFilter] = useState<DealFilter>('all');
  const [thread, setThread] = useState<ChatMessage | null>(null);
  const [reminder, setReminder] = useState<ChatMessage | null>(null);

  useEffect(() => void useChatStore.getState().join(channelId), [channelId]);
  useEffect(
    () =>
      onPageEvent('velmora:open-thread', (wanted) => {
        if (wanted?.channelId !== channelId) return;
        const message = findMessage(source.loaded() ?? NO_MESSAGES, wanted.messageId);
        if (message) setThread(message);
      }),
    [channelId, source],
  );

  const tabs = useDealTabs(messages ?? NO_MESSAGES);
  const shown = useMemo(
    () => (filter === 'all' ? messages : messages?.filter((message) => passesFilter(message, filter))),
    [messages, filter],
  );

  return (
    <>
      <Conversation
        source={source}
        messages={messages}
        complete={complete}
        currentUser={currentUser}
        people={usersById}
        typingNames={props.typingNames}
        label={`Messages in #${channel.name}`}
        placeName={`#${channel.name}`}
        pollPlace={channel.name}
        scheduleTarget={useMemo(() => ({ channelId }), [channelId])}
        serverId={channel.serverId}
        hasCommands={rights.canUseCommands}
        refusesVoiceMessages={!rights.canSendVoiceMessages}
        canMentionAll={rights.canMentionAll}
        notice={notice}
        background={channel.backgroundUrl ? API_BASE_URL + channel.backgroundUrl : undefined}
        shown={shown}
        onHiddenWanted={() => setFilter('all')}
        renderLine={renderJoinLine}
        beginning={useCallback(
          (isEmpty: boolean) => <ChannelBeginning name={channel.name} isEmpty={isEmpty} />,
          [channel.name],
        )}
        top={
          <>
            {tabs.length > 0 && <DealTabs tabs={tabs} filter={filter} onChange={setFilter} />}
            {filter !== 'all' && shown?.length === 0 && (
              <p className="channel-no-deals">No deals in this category right now.</p>
            )}
          </>
        }
        jumpTarget={jumpTarget}
        onJumped={() => useChatStore.getState().setJumpTarget(null)}
        canPin={rights.canPin}
        onOpenThread={setThread}
        onRemind={setReminder}
        onOpenSettings={props.onOpenSettings}
        onMessageUser={props.onMessageUser}
      />
      {reminder && <RemindMeDialog message={reminder} onClose={() => setReminder(null)} />}
      {thread && (
        <ThreadView
          root={thread}
          channelName={channel.name}
          currentUser={currentUser}
          usersById={usersById}
          onClose={() => setThread(null)}
        />
      )}
    </>
  );
}
