import { ChevronDown } from 'lucide-react';
import { type RefObject, useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { ImageLightbox, ShareForwardDialog } from '@/chat/lazyPieces';
import type { People } from '@/chat/messages/chatPerson';
import { daySeparatorLabel, isSameDay, shouldGroupMessages } from '@/chat/messages/grouping';
import { MessageList, type MessageListHandle } from '@/chat/messages/list/MessageList';
import { MessageRowMemo } from '@/chat/messages/row/MessageRow';
import { useMessageEdits } from '@/chat/messages/useMessageEdits';
import { useStableHandlers } from '@/chat/messages/useStableHandlers';
import { useReadReceipts } from '@/chat/receipts/useReadReceipts';
import { useAuthStore } from '@/core/auth/authStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import type { DirectMessage, PersonSummary } from '@/core/wire/records';
import { BUZZ_TYPE } from '../buzzStore';
import { BuzzLine } from './BuzzLine';
import { DmComposer } from './DmComposer';
import './DmConversation.css';
import { HistoryHead } from './HistoryHead';
import { useOlderPages } from './useOlderPages';

const NOTICE_MS = 2400;
const FLASH_MS = 1600;
const NONE: DirectMessage[] = [];

interface DmConversationProps {
  conversationId: string;
  other: PersonSummary;
  currentUserId: string;
}

/** What two people write to each other. Hosts give each conversation a view of its own. */
export function DmConversation({ conversationId, other, currentUserId }: DmConversationProps) {
  const loaded = useSocialStore(({ dmMessages }) => dmMessages[conversationId]);
  const typing = useSocialStore(({ dmTyping }) => dmTyping[conversationId]);
  const messages = loaded ?? NONE;
  const me = useAuthStore((state) => state.user);
  const people: People = useMemo(
    () => new Map([other, ...(me ? [me] : [])].map((person) => [person.id, person])),
    [other, me],
  );
  const selfNames = useMemo(
    () => (me ? [me.userName.toLowerCase(), me.displayName.toLowerCase()] : []),
    [me],
  );

  const list = useRef<MessageListHandle>(null);
  const scroller = useRef<HTMLElement>(null);
  const [atEnd, setAtEnd] = useState(true);
  const older = useOlderPages(conversationId);
  useStartAtUnread(conversationId, messages, list);
  const receipts = useReadReceipts('direct', conversationId, currentUserId, messages, scroller);
  const newestOwnId = messages.findLast(
    ({ authorId, systemType }) => authorId === currentUserId && !systemType,
  )?.id;

  const [replyTo, setReplyTo] = useState<DirectMessage | null>(null);
  const [forwarding, setForwarding] = useState<DirectMessage | null>(null);
  const [image, setImage] = useState<{ url: string; name: string | null } | null>(null);
  const [pickerFor, setPickerFor] = useState<number | null>(null);
  const [notice, setNotice] = useState<string>();
  const { editDm, deleteDm, pinDm, toggleDmReaction } = useSocialStore.getState();
  const edits = useMessageEdits(`dm:${conversationId}`, editDm);

  async function jumpTo(messageId: number) {
    if (!(await older.loadBackTo(messageId))) {
      setNotice('Couldn’t find the original message — it may be too old.');
      setTimeout(() => setNotice(undefined), NOTICE_MS);
      return;
    }
    list.current?.show(messageId, 'centre', true);
    requestAnimationFrame(() => {
      const row = scroller.current?.querySelector(`[data-mid="${messageId}"]`);
      row?.classList.add('dm-flash');
      setTimeout(() => row?.classList.remove('dm-flash'), FLASH_MS);
    });
  }

  const actions = useStableHandlers({
    onStartEdit: (message: DirectMessage) => edits.start(message),
    onCancelEdit: ({ id }: DirectMessage) => edits.cancel(id),
    onSaveEdit: ({ id }: DirectMessage) => void edits.save(id),
    setEditDraft: ({ id }: DirectMessage, text: string) => edits.write(id, text),
    onDelete: ({ id }: DirectMessage) => void deleteDm(conversationId, id),
    onTogglePin: ({ id, isPinned }: DirectMessage) => void pinDm(id, !isPinned),
    onReply: (message: DirectMessage) => setReplyTo(message),
    onForward: (message: DirectMessage) => setForwarding(message),
    onJumpToReply: (messageId: number) => void jumpTo(messageId),
    onToggleReaction: (messageId: number, emoji: string, mine: boolean) =>
      void toggleDmReaction(messageId, emoji, mine),
    onOpenImage: (url: string, name: string | null) => setImage({ url, name }),
    setPickerFor: (messageId: number | null) => setPickerFor(messageId),
    onOpenSettings: () => {},
  });

  const renderRow = useCallback(
    (message: DirectMessage, index: number, rows: readonly DirectMessage[]) => {
      const previous = rows[index - 1];
      const startsDay = !previous || !isSameDay(previous.createdAt, message.createdAt);
      const own = message.authorId === currentUserId;
      return (
        <>
          {startsDay && <div className="day">{daySeparatorLabel(message.createdAt)}</div>}
          {message.attachmentType === BUZZ_TYPE ? (
            <BuzzLine message={message} own={own} otherName={other.displayName} />
          ) : (
            <MessageRowMemo
              message={message}
              author={people.get(message.authorId)}
              usersById={people}
              grouped={
                previous?.attachmentType !== BUZZ_TYPE && shouldGroupMessages(previous, message, startsDay)
              }
              own={own}
              readers={message.id === newestOwnId ? receipts.get(message.id) : undefined}
              selfNames={selfNames}
              currentUserId={currentUserId}
              edit={edits.edits[message.id]}
              pickerOpen={pickerFor === message.id}
              actions={actions}
            />
          )}
        </>
      );
    },
    [currentUserId, other, people, newestOwnId, receipts, selfNames, edits.edits, pickerFor, actions],
  );

  return (
    <section className="dm-conversation" aria-label={`Conversation with ${other.displayName}`}>
      <MessageList
        ref={list}
        rows={messages}
        renderRow={renderRow}
        label="Messages"
        scroller={scroller}
        onAtEnd={setAtEnd}
        onReachTop={() => older.state === 'ready' && void older.loadOlder()}
        header={
          <HistoryHead
            conversationId={conversationId}
            other={other}
            isLoaded={!!loaded}
            isEmpty={messages.length === 0}
            state={older.state}
            onLoad={() => void older.loadOlder()}
          />
        }
      />
      <div className="dm-foot">
        {!atEnd && (
          <Button
            size="s"
            className="dm-present"
            title="Jump to the latest messages"
            onClick={() => list.current?.showEnd(true)}
          >
            Jump to Present
            <ChevronDown className="s" aria-hidden />
          </Button>
        )}
        <p className="dm-typing" role="status">
          {notice ??
            (typing && (
              <>
                <span className="dm-dots" aria-hidden>
                  <i />
                  <i />
                  <i />
                </span>
                <span className="cut">
                  <b>{other.displayName}</b> is typing
                </span>
              </>
            ))}
        </p>
        <DmComposer
          conversationId={conversationId}
          other={other}
          replyTo={replyTo}
          replyName={replyTo?.authorId === currentUserId ? 'yourself' : other.displayName}
          onCancelReply={() => setReplyTo(null)}
          onSent={() => list.current?.showEnd()}
          onEditLast={() => {
            const last = messages.findLast(
              ({ authorId, content, systemType }) => authorId === currentUserId && content && !systemType,
            );
            if (last) edits.start(last);
            return !!last;
          }}
        />
      </div>
      {image && (
        <ImageLightbox url={image.url} name={image.name ?? undefined} onClose={() => setImage(null)} />
      )}
      {forwarding && (
        <ShareForwardDialog source={forwardSource(forwarding)} onClose={() => setForwarding(null)} />
      )}
    </section>
  );
}

function forwardSource(message: DirectMessage) {
  const { attachmentUrl: url, attachmentName, attachmentType, attachmentSize } = message;
  const type = attachmentType ?? '';
  return {
    content: message.content,
    attachment: url ? { url, name: attachmentName ?? '', type, size: attachmentSize ?? 0 } : null,
    authorName: message.authorDisplayName,
    isImage: type.startsWith('image/'),
  };
}

/** Opens at the first message that is new, if there are older ones to show above it. */
function useStartAtUnread(
  conversationId: string,
  messages: readonly DirectMessage[],
  list: RefObject<MessageListHandle | null>,
) {
  const placed = useRef(false);
  useLayoutEffect(() => {
    if (placed.current || messages.length === 0) return;
    placed.current = true;
    const unread = useSocialStore.getState().openUnread[conversationId] ?? 0;
    const first = unread > 0 && unread < messages.length ? messages.at(-unread) : undefined;
    if (first) list.current?.show(first.id, 'top');
  }, [conversationId, messages, list]);
}
