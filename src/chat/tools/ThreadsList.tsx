/*
 * Lists the threads of a channel, found among the messages the chat store has loaded for it, with
 * their number of replies. It makes no request of its own and follows the store as messages arrive
 * or change. Opening a thread is left to whoever listens for the page event; the list only
 * announces the thread and then closes its surroundings through `onClose`.
 */
import { MessagesSquare } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { sendPageEvent } from '@/core/pageEvents';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import type { ChatMessage } from '@/core/wire/messages';
import { MarkedMessageArt } from '../emptyArt';
import type { ChannelListProps } from './listProps';
import { PinnedMessageCard } from './PinnedMessageCard';
import tools from './tools.module.css';

const NO_MESSAGES: ChatMessage[] = [];

/**
 * No `onJump`, since these cards open a thread instead.
 */
interface ThreadsListProps extends Omit<ChannelListProps, 'onJump'> {
  onClose: () => void;
}

/** Only threads whose first message is among the loaded ones. */
export function ThreadsList({ channelId, channelNames, usersById, onClose }: ThreadsListProps) {
  const messages = useChatStore((state) => state.messages[channelId]) ?? NO_MESSAGES;
  // `filter` makes a new array, so `reverse` leaves the store's own order alone. The store holds
  // the oldest first: of messages 3, 5 and 8 with 2, 0 and 1 replies, 8 is shown above 3.
  const threads = messages.filter(({ replyCount }) => replyCount > 0).reverse();

  function open(messageId: number) {
    sendPageEvent('velmora:open-thread', { channelId, messageId });
    onClose();
  }

  if (threads.length === 0) {
    return (
      <EmptyState
        art={<MarkedMessageArt icon={MessagesSquare} />}
        title={`No threads in #${channelNames.get(channelId) ?? 'this channel'} yet.`}
        text="Open a message’s ⋯ menu and choose Open thread."
      />
    );
  }
  return (
    <>
      <p className={tools.count}>Threads · {threads.length}</p>
      {threads.map((message) => (
        <PinnedMessageCard
          key={message.id}
          message={message}
          usersById={usersById}
          actions={
            <>
              <span>
                {message.replyCount} {message.replyCount === 1 ? 'reply' : 'replies'}
              </span>
              <Button size="s" onClick={() => open(message.id)}>
                Open thread
              </Button>
            </>
          }
        />
      ))}
    </>
  );
}
