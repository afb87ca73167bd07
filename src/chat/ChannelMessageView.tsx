/*
 * Joins the general conversation view to one text channel. The channel's id picks the message
 * source, and its record and the user's rights become the place that the conversation describes.
 * Threads and reminders are kept here as state: the conversation or a page event sets the message,
 * and the matching view opens beside the conversation until it is closed.
 */
import { useEffect, useMemo, useState } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { API_BASE_URL } from '@/core/config';
import { findMessage } from '@/core/messages/messageLists';
import { onPageEvent } from '@/core/pageEvents';
import { type ServerRights, useServerRights } from '@/core/servers/serverRights';
import type { ChatMessage } from '@/core/wire/messages';
import type { Channel } from '@/core/wire/servers';
import { ChannelBeginning } from './ChannelBeginning';
import type { ChannelViewProps } from './ChannelView';
import { channelSource } from './channelSource';
import { Conversation, type ConversationParts } from './conversation/Conversation';
import type { ConversationPlace } from './conversation/ConversationPlace';
import { RemindMeDialog, ThreadView } from './lazyPieces';
import { JoinWelcomeRow } from './messages/row/JoinWelcomeRow';
import { useDealFilter } from './useDealFilter';

/**
 * Gives false for every message that isn't a join. A wave is sent through `say`, as a message of
 * its own.
 */
function renderJoinLine(message: ChatMessage, say: (text: string) => void) {
  return message.systemType === 'join' && <JoinWelcomeRow message={message} onWave={() => say('👋')} />;
}

/**
 * `backgroundUrl` is a path on the API's host, so the base goes in front; without one, the
 * background stays undefined rather than becoming the bare base address.
 */
function channelPlace({ name, serverId, backgroundUrl }: Channel, rights: ServerRights): ConversationPlace {
  return {
    label: `Messages in #${name}`,
    name: `#${name}`,
    pollName: name,
    serverId,
    background: backgroundUrl ? API_BASE_URL + backgroundUrl : undefined,
    rights,
  };
}

const channelParts = (name: string): ConversationParts<ChatMessage> => ({
  beginning: (isEmpty) => <ChannelBeginning name={name} isEmpty={isEmpty} />,
  renderLine: renderJoinLine,
});

/** The chat of one text channel. Another channel gets a view of its own. */
export function ChannelMessageView(props: ChannelViewProps) {
  const { channel, currentUser, usersById } = props;
  const channelId = channel.id;
  const source = useMemo(() => channelSource(channelId), [channelId]);
  // Undefined while the jump is meant for another channel, so this view leaves that target alone.
  const jumpTarget = useChatStore((state) =>
    state.jumpTarget?.channelId === channelId ? state.jumpTarget.messageId : undefined,
  );
  const rights = useServerRights(channel.serverId);
  const [thread, setThread] = useState<ChatMessage | null>(null);
  const [reminder, setReminder] = useState<ChatMessage | null>(null);

  // `void` drops what join returns, since React would take a returned value for a cleanup
  // function.
  useEffect(() => void useChatStore.getState().join(channelId), [channelId]);
  useEffect(
    () =>
      onPageEvent('velmora:open-thread', (wanted) => {
        // The event goes to the whole page, so requests for other channels are ignored here.
        if (wanted?.channelId !== channelId) return;
        // Messages are read when the event comes, not when the listener was added, so new ones
        // need no new listener. One that isn't among those loaded opens nothing.
        const message = findMessage(source.current().messages ?? [], wanted.messageId);
        if (message) setThread(message);
      }),
    [channelId, source],
  );

  // Hooks are also called within this JSX, so no early return may come before it. The memos keep
  // `place` and `parts` the same objects until the channel or the rights change.
  return (
    <>
      <Conversation
        source={source}
        place={useMemo(() => channelPlace(channel, rights), [channel, rights])}
        parts={useMemo(() => channelParts(channel.name), [channel.name])}
        currentUser={currentUser}
        people={usersById}
        typingNames={props.typingNames}
        filter={useDealFilter(source.useCurrent().messages)}
        jump={{ to: jumpTarget, onJumped: () => useChatStore.getState().setJumpTarget(null) }}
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
