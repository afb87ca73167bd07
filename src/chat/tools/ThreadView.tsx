/*
 * Shows a thread in a dialog: its first message, the replies and a field for another reply. The
 * server's answer for the thread is merged by `threadMessages` with the channel's messages from
 * the chat store, so live replies and edits show without another request. `ThreadView` also
 * watches whether the first message has been deleted and passes that to `ReplyBox`. `ReplyBox`
 * keeps the text in a draft store that belongs to the thread, and sends it through the channel's
 * delivery.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { getHubConnection } from '@/core/hub/hub';
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { useHoldsUnsaved } from '@/core/ui/leaveDialog';
import type { ChatMessage } from '@/core/wire/messages';
import { MAX_MESSAGE_LENGTH } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import type { ServerMember } from '@/core/wire/servers';
import { channelDelivery, channelHistory } from '../channelDelivery';
import { draftFor } from '../composer/draft';
import { useToldElsewhere } from '../composer/tellElsewhere';
import { threadDraft, useLostWords } from '../composer/useLostWords';
import { isComposingText } from '../messages/isComposingText';
import { isDeleted } from '../messages/useDeletedTargets';
import { ReadReceiptBadge } from '../receipts/ReadReceiptBadge';
import { useReadReceipts } from '../receipts/useReadReceipts';
import { useAutoGrowTextarea } from '../text/useAutoGrowTextarea';
import { LoadedPart } from './LoadedPart';
import { PinnedMessageCard } from './PinnedMessageCard';
import styles from './ThreadView.module.css';
import { threadMessages } from './threadMessages';

/**
 * One shared array, since a new one on each render would defeat the `useMemo` that builds the
 * thread.
 */
const NO_MESSAGES: ChatMessage[] = [];

interface ThreadViewProps {
  /** The message that starts the thread. */
  root: ChatMessage;
  channelName: string;
  currentUser: CurrentUser;
  usersById: ReadonlyMap<string, ServerMember>;
  onClose: () => void;
}

/** A message with all its replies, and a field for another one. */
export function ThreadView({ root, channelName, currentUser, usersById, onClose }: ThreadViewProps) {
  const { channelId, id: rootId } = root;
  const field = useRef<HTMLTextAreaElement>(null);
  const body = useRef<HTMLDivElement>(null);
  const loaded = useLoaded(useCallback(() => api.thread(channelId, rootId), [channelId, rootId]));
  const inChannel = useChatStore((state) => state.messages[channelId]) ?? NO_MESSAGES;
  // Until the answer is there, or if it fails, the thread is built from the first message and what
  // the channel has loaded.
  const answer = loaded.state === 'ready' ? loaded.value : NO_MESSAGES;
  const messages = useMemo(() => threadMessages(root, answer, inChannel), [root, answer, inChannel]);

  // A channel without an entry counts as not completely loaded.
  const complete = useChatStore((state) => state.historyComplete[channelId] ?? false);
  const [isToldGone, setToldGone] = useState(false);
  // Nobody tells of what was deleted while the line was lost.
  const isRootGone = isToldGone || isDeleted(rootId, inChannel, complete);
  useEffect(() => {
    const hub = getHubConnection();
    // Named, because `off` has to be given the same function as `on`. Messages of other threads
    // and channels pass by here too, hence the comparison of ids.
    const deleted = ({ messageId }: { messageId: number }) => messageId === rootId && setToldGone(true);
    hub.on('MessageDeleted', deleted);
    return () => hub.off('MessageDeleted', deleted);
  }, [rootId]);

  const receipts = useReadReceipts('channel', channelId, currentUser.id, messages, body);
  // The messages are sorted by ascending id, so the last own one is the newest; the first message
  // of the thread counts as well. Without an own message this is undefined and no badge is drawn.
  const newestOwnId = messages.findLast(({ authorId }) => authorId === currentUser.id)?.id;

  // The effect depends on the number of messages and not on the array, which is also rebuilt when
  // a message is merely edited.
  const { length } = messages;
  // Only another message is a reason to scroll.
  useEffect(() => {
    // The browser limits the value to the largest possible offset, so the full height means the
    // bottom.
    if (body.current) body.current.scrollTop = body.current.scrollHeight;
  }, [length, loaded.state]);

  return (
    <Dialog
      title="🧵 Thread"
      note={`#${channelName}`}
      mark="pins-overlay"
      className={styles.thread}
      closeLabel="Close"
      initialFocus={field}
      onClose={onClose}
    >
      <div className={styles.messages} ref={body}>
        {messages.map((message) => (
          <div key={message.id}>
            {message.id === rootId && isRootGone ? (
              <i className="dim">Original message was deleted</i>
            ) : (
              <PinnedMessageCard
                message={message}
                usersById={usersById}
                actions={message.id === rootId && <span>Original message</span>}
              />
            )}
            {message.id === newestOwnId && (
              <ReadReceiptBadge readers={receipts.get(message.id)} people={usersById} />
            )}
          </div>
        ))}
        <LoadedPart loaded={loaded}>{() => null}</LoadedPart>
      </div>
      <ReplyBox
        field={field}
        channelId={channelId}
        channelName={channelName}
        rootId={rootId}
        isRootGone={isRootGone}
        author={currentUser.displayName}
      />
    </Dialog>
  );
}

interface ReplyBoxProps {
  field: React.RefObject<HTMLTextAreaElement | null>;
  channelId: string;
  channelName: string;
  rootId: number;
  /**
   * Does not stop replying; it only matters to what happens to unsent words.
   */
  isRootGone: boolean;
  author: string;
}

/**
 * The reply form of a thread. It subscribes to the draft itself, so a key press draws this form
 * again and not the list of messages above it.
 */
function ReplyBox({ field, channelId, channelName, rootId, isRootGone, author }: ReplyBoxProps) {
  // Kept beyond the view, so that a refused reply has somewhere to return to.
  const place = threadDraft(rootId);
  const draft = draftFor(place, false, channelHistory(channelId));
  // `sending` is a number, and neither the field nor the button is blocked while it is above zero.
  const { text, sending, error } = useStore(draft);
  useToldElsewhere(draft, { channelId }, 'Your reply in a thread was not sent');
  useLostWords({ channelId, channelName, draft: place, rootId, isRootGone });
  // Nothing leads back to a thread without its first message, nor to what is written here.
  useHoldsUnsaved(isRootGone && (!!text.trim() || sending > 0));
  useAutoGrowTextarea(field, text);

  function send() {
    // The delivery is the channel's own; `rootId` as its last argument is what ties the message to
    // this thread.
    const deliver = channelDelivery(channelId);
    void draft.send((content, attachment) => deliver(content, attachment, rootId));
  }

  return (
    <form
      className={styles.reply}
      onSubmit={(event) => {
        // Without this the browser would submit the form and load a page. React events also bubble
        // through parent components, so a form further up would otherwise take this submit for its
        // own.
        event.preventDefault();
        event.stopPropagation();
        send();
      }}
    >
      {error && <ErrorNote>{error}</ErrorNote>}
      <span className="input tall">
        <textarea
          ref={field}
          rows={1}
          value={text}
          maxLength={MAX_MESSAGE_LENGTH}
          placeholder={`Reply as ${author}…`}
          aria-label="Reply in thread"
          onChange={(event) => draft.write(event.target.value)}
          onKeyDown={(event) => {
            // Shift+Enter makes a new line, and an Enter that confirms text still being composed,
            // as with a Japanese keyboard, must not send.
            if (event.key !== 'Enter' || event.shiftKey || isComposingText(event)) return;
            // Keeps the line break of this Enter out of the field.
            event.preventDefault();
            send();
          }}
        />
      </span>
      <Button type="submit" variant="primary" disabled={!text.trim()}>
        Send
      </Button>
    </form>
  );
}
