/** The lists of the chat tools, one for each tab. */
import { Clock } from 'lucide-react';
import { useCallback, useState } from 'react';
import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ChatMessage } from '@/core/wire/records';
import type { People } from '../messages/chatPerson';
import { formatShortDateTime } from '../messages/messageTime';
import { OPEN_THREAD_EVENT, type OpenThreadDetail } from '../messages/openThread';
import { LoadedPart } from './LoadedPart';
import { PinnedMessageCard } from './PinnedMessageCard';
import { useLoaded } from './useLoaded';
import { useSavedMessagesStore } from './useSavedMessagesStore';

/**
 * Lists that take just these props mix messages of several channels, so `channelNames` has to
 * cover each channel whose name should show on a card.
 */
export interface ListProps {
  usersById: People;
  channelNames: ReadonlyMap<string, string>;
  onJump: (message: ChatMessage) => void;
}

/**
 * For lists bound to one channel, where the cards need no channel name.
 */
interface ChannelListProps extends ListProps {
  channelId: string;
}

/**
 * Stands in for a channel without loaded messages, as the same array on each render.
 */
const NO_MESSAGES: ChatMessage[] = [];

export const JumpButton = ({ onClick }: { onClick: () => void }) => (
  <Button size="s" onClick={onClick}>
    Jump
  </Button>
);

/**
 * The cards of this list lead to a thread and not to a place in the chat, so there is no `onJump`.
 */
interface ThreadsListProps extends Omit<ChannelListProps, 'onJump'> {
  onClose: () => void;
}

/** Only threads whose first message is among the loaded ones. */
export function ThreadsList({ channelId, channelNames, usersById, onClose }: ThreadsListProps) {
  // The fallback is applied outside the selector, which thereby returns only what the store holds.
  const messages = useChatStore((state) => state.messages[channelId]) ?? NO_MESSAGES;
  // Only a message with replies starts a thread here. Reversing the copy made by `filter` puts the
  // latest first message on top and does not disturb the store.
  const threads = messages.filter(({ replyCount }) => replyCount > 0).reverse();

  function open(messageId: number) {
    const detail: OpenThreadDetail = { channelId, messageId };
    // Listeners run during `dispatchEvent`, so they have the request before `onClose` can take
    // this list away.
    window.dispatchEvent(new CustomEvent(OPEN_THREAD_EVENT, { detail }));
    onClose();
  }

  // Also the case while the channel's messages are not loaded yet, as both give an empty array.
  if (threads.length === 0) {
    return (
      <p className="chat-tools-text">
        No threads in #{channelNames.get(channelId) ?? 'this channel'} yet. Open a message’s ⋯ menu and choose
        Open thread.
      </p>
    );
  }
  return (
    <>
      <p className="chat-tools-count">Threads · {threads.length}</p>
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

/**
 * Draws the channel's pins from the chat store; `useLoaded` only starts the load and tells of its
 * progress or failure. An unpinned card goes when the store's entry changes, since nothing is
 * removed here.
 */
export function PinnedMessagesList({ channelId, channelNames, usersById, onJump }: ChannelListProps) {
  const pinned = useChatStore((state) => state.pinned[channelId]);
  const loaded = useLoaded(
    useCallback(async () => {
      await useChatStore.getState().loadPins(channelId);
      // Looks at the store afterwards, because that is where the result is expected. An empty
      // array is truthy and counts as loaded; only a missing entry becomes an error.
      if (!useChatStore.getState().pinned[channelId]) {
        throw new Error('The pinned messages could not be loaded.');
      }
    }, [channelId]),
  );

  // Pins already in the store are shown at once, whatever the load is doing. The child function
  // returns null, as the load itself yields no value to draw.
  if (!pinned) return <LoadedPart loaded={loaded}>{() => null}</LoadedPart>;
  if (pinned.length === 0) {
    return (
      <p className="chat-tools-text">
        No pinned messages in #{channelNames.get(channelId) ?? 'this channel'} yet. Open a message’s ⋯ menu to
        pin it.
      </p>
    );
  }
  return (
    <>
      <p className="chat-tools-count">Pinned · {pinned.length}</p>
      {pinned.map((message) => (
        <PinnedMessageCard
          key={message.id}
          message={message}
          usersById={usersById}
          actions={
            <>
              <JumpButton onClick={() => onJump(message)} />
              <Button
                size="s"
                variant="quiet"
                onClick={() => void useChatStore.getState().pin(message.id, false)}
              >
                Unpin
              </Button>
            </>
          }
        />
      ))}
    </>
  );
}

/**
 * Reads the store when called, and stays the same function between renders.
 */
const fetchSaved = () => useSavedMessagesStore.getState().fetch();

/**
 * Joins a fetched list of messages with the store's live set of saved ids, so that a removal shows
 * without fetching again.
 */
export function SavedMessagesList({ channelNames, usersById, onJump }: ListProps) {
  const loaded = useLoaded(fetchSaved);
  /** Follows what is saved: a refused removal brings its card back. */
  const ids = useSavedMessagesStore((state) => state.ids);
  return (
    <LoadedPart loaded={loaded}>
      {(messages) => {
        // Messages 1 and 2 fetched with only 2 left in `ids` give one card. The empty notice below
        // goes by this result, so it also appears once the last card is removed.
        const saved = messages.filter(({ id }) => ids.has(id));
        if (saved.length === 0) {
          return (
            <p className="chat-tools-text">
              Nothing saved yet. Open a message’s ⋯ menu and choose Save message.
            </p>
          );
        }
        return saved.map((message) => (
          <PinnedMessageCard
            key={message.id}
            message={message}
            channelName={channelNames.get(message.channelId)}
            usersById={usersById}
            actions={
              <>
                <JumpButton onClick={() => onJump(message)} />
                <Button
                  size="s"
                  variant="quiet"
                  onClick={() => void useSavedMessagesStore.getState().toggle(message.id)}
                >
                  Remove
                </Button>
              </>
            }
          />
        ));
      }}
    </LoadedPart>
  );
}

/**
 * Kept outside the component for a steady identity, as with `fetchSaved`.
 */
const fetchReminders = () => api.reminders();

/**
 * Lists the reminders with their time and message. The fetched list is not altered on a cancel:
 * the ids in `cancelled` are left out when drawing, which makes it easy to bring one back.
 */
export function RemindersList({ channelNames, usersById, onJump }: ListProps) {
  const loaded = useLoaded(fetchReminders);
  // Ids hidden because their removal is under way or done. They last as long as the component, so
  // a successful cancel needs no new fetch.
  const [cancelled, setCancelled] = useState<readonly string[]>([]);
  // One flag for the whole list; the note stays until the next cancel is pressed.
  const [failed, setFailed] = useState(false);

  // Hides the reminder at once and asks the server afterwards; a refusal shows it again together
  // with the note.
  async function cancel(id: string) {
    setFailed(false);
    // The updater form matters when cancels overlap, as each then builds on the latest list and
    // not on the one from its own render.
    setCancelled((ids) => [...ids, id]);
    try {
      await api.deleteReminder(id);
    } catch {
      // Takes back just this id: if `a` and `b` are being cancelled and `a` is refused, `b` stays
      // hidden.
      setCancelled((ids) => ids.filter((one) => one !== id));
      setFailed(true);
    }
  }

  return (
    <LoadedPart loaded={loaded}>
      {(all) => {
        // Runs on each render over the fetched list, so a returned reminder appears in its old
        // place.
        const reminders = all.filter(({ id }) => !cancelled.includes(id));
        return (
          <>
            {failed && <ErrorNote>The reminder could not be cancelled.</ErrorNote>}
            {reminders.length === 0 && (
              <p className="chat-tools-text">No reminders. Open a message’s ⋯ menu and choose Remind me.</p>
            )}
            {reminders.map(({ id, remindAt, message }) => (
              <div key={id} className="chat-tools-reminder">
                <time dateTime={remindAt}>
                  <Clock className="s" aria-hidden /> {formatShortDateTime(remindAt)}
                </time>
                <PinnedMessageCard
                  message={message}
                  channelName={channelNames.get(message.channelId)}
                  usersById={usersById}
                  actions={
                    <>
                      <JumpButton onClick={() => onJump(message)} />
                      <Button size="s" variant="quiet" onClick={() => void cancel(id)}>
                        Cancel
                      </Button>
                    </>
                  }
                />
              </div>
            ))}
          </>
        );
      }}
    </LoadedPart>
  );
}
