import { ChevronDown } from 'lucide-react';
import { type KeyboardEvent, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import '@/chat/ChannelMessageView.css';
import { Composer, type ComposerHandle } from '@/chat/composer/Composer';
import { draftFor } from '@/chat/composer/draft';
import { useFileDrop } from '@/chat/composer/useFileDrop';
import { ImageLightbox, preloadMessageParts, ShareForwardDialog } from '@/chat/lazyPieces';
import type { People } from '@/chat/messages/chatPerson';
import { daySeparatorLabel, isSameDay, shouldGroupMessages } from '@/chat/messages/grouping';
import { MessageList, type MessageListHandle } from '@/chat/messages/list/MessageList';
import { MessageRowMemo } from '@/chat/messages/row/MessageRow';
import type { MessageActions } from '@/chat/messages/row/messageActions';
import { TypingLine } from '@/chat/messages/TypingLine';
import { useFirstPosition } from '@/chat/messages/useFirstPosition';
import { useHistoryPaging } from '@/chat/messages/useHistoryPaging';
import { useJump } from '@/chat/messages/useJump';
import { useMessageEdits } from '@/chat/messages/useMessageEdits';
import { useOwnNames } from '@/chat/messages/useOwnNames';
import { useStableHandlers } from '@/chat/messages/useStableHandlers';
import { useReadReceipts } from '@/chat/receipts/useReadReceipts';
import { findMessage } from '@/core/social/messageLists';
import { useSocialStore } from '@/core/social/socialStore';
import type { CurrentUser, DirectMessage, PersonSummary } from '@/core/wire/records';
import { BUZZ_TYPE } from '../buzzStore';
import { BuzzLine } from './BuzzLine';
import './DmConversation.css';
import { DmHistoryHead } from './DmHistoryHead';
import { forwardSource } from './forwardSource';

const NO_MESSAGES: DirectMessage[] = [];
const NOBODY: string[] = [];

interface DmConversationProps {
  conversationId: string;
  other: PersonSummary;
  currentUser: CurrentUser;
  onOpenSettings: () => void;
}

/** What two people write to each other. Another conversation gets a view of its own. */
export function DmConversation({ conversationId, other, currentUser, onOpenSettings }: DmConversationProps) {
  const social = useSocialStore.getState();
  const loaded = useSocialStore(({ dmMessages }) => dmMessages[conversationId]);
  const complete = useSocialStore(({ dmHistoryComplete }) => dmHistoryComplete[conversationId] ?? false);
  const isTyping = useSocialStore(({ dmTyping }) => dmTyping[conversationId]);
  const messages = loaded ?? NO_MESSAGES;
  const people: People = useMemo(
    () => new Map([other, currentUser].map((person) => [person.id, person])),
    [other, currentUser],
  );

  const list = useRef<MessageListHandle>(null);
  const scroller = useRef<HTMLElement>(null);
  const composer = useRef<ComposerHandle>(null);
  const draft = draftFor(conversationId);
  const selfNames = useOwnNames(currentUser);
  const [atEnd, setAtEnd] = useState(true);
  const [pickerFor, setPickerFor] = useState<number | null>(null);
  const [forwarding, setForwarding] = useState<DirectMessage | null>(null);
  const [image, setImage] = useState<{ url: string; name?: string } | null>(null);
  const { dragging, dropHandlers } = useFileDrop(draft.addFiles);
  useEffect(preloadMessageParts, []);

  const unread = useCallback(
    () => useSocialStore.getState().openUnread[conversationId] ?? 0,
    [conversationId],
  );
  // What arrived before the conversation was opened may be there without anything older.
  useFirstPosition({ list, messages, ready: complete || messages.length > unread(), unread });

  const paging = useHistoryPaging({
    complete,
    hasMessages: messages.length > 0,
    loadOlder: () => social.loadOlderDm(conversationId),
  });
  const loadPage = () => void paging.loadPage().catch(() => undefined);
  const { status, jumpToMessage } = useJump({
    list,
    scroller,
    isLoaded: (id) => !!findMessage(useSocialStore.getState().dmMessages[conversationId] ?? NO_MESSAGES, id),
    loadPage: paging.loadPage,
    onFound: () => {},
  });
  const edits = useMessageEdits(conversationId, social.editDm);

  const handlers = useStableHandlers({
    onOpenSettings,
    onOpenImage: (url, name) => setImage({ url, name: name ?? undefined }),
    onJumpToReply: (id) => void jumpToMessage(id),
    onToggleReaction(id, emoji, mine) {
      void social.toggleDmReaction(id, emoji, mine);
      setPickerFor(null);
    },
    setPickerFor,
    onStartEdit: edits.start,
    onCancelEdit({ id }) {
      edits.cancel(id);
      composer.current?.focus();
    },
    onSaveEdit({ id }) {
      void edits.save(id);
      composer.current?.focus();
    },
    setEditDraft: ({ id }, text) => edits.write(id, text),
    onDelete: ({ id }) => void social.deleteDm(conversationId, id),
    onTogglePin: ({ id, isPinned }) => void social.pinDm(id, !isPinned),
    onReply(message) {
      draft.reply(message);
      composer.current?.focus();
    },
    onForward: setForwarding,
    onReachTop: () => {
      // After a failure only the button tries again.
      if (paging.state === 'ready') loadPage();
    },
    onLoadOlder: loadPage,
  } satisfies MessageActions<DirectMessage> & Record<string, unknown>);

  const receipts = useReadReceipts('direct', conversationId, currentUser.id, messages, scroller);
  const newestOwnId = useMemo(
    () => messages.findLast(({ authorId, systemType }) => authorId === currentUser.id && !systemType)?.id,
    [messages, currentUser.id],
  );
  const newestReaders = newestOwnId === undefined ? undefined : receipts.get(newestOwnId);

  const renderRow = useCallback(
    (message: DirectMessage, index: number, rows: readonly DirectMessage[]) => {
      const previous = rows[index - 1];
      const startsDay = !previous || !isSameDay(previous.createdAt, message.createdAt);
      const own = message.authorId === currentUser.id;
      const followsBuzz = previous?.attachmentType === BUZZ_TYPE;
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
              grouped={!followsBuzz && shouldGroupMessages(previous, message, startsDay)}
              own={own}
              readers={message.id === newestOwnId ? (newestReaders ?? []) : undefined}
              selfNames={selfNames}
              currentUserId={currentUser.id}
              edit={edits.edits[message.id]}
              pickerOpen={pickerFor === message.id}
              actions={handlers}
              pollActions={POLL_ACTIONS}
            />
          )}
        </>
      );
    },
    [
      currentUser.id,
      other.displayName,
      people,
      newestOwnId,
      newestReaders,
      selfNames,
      edits.edits,
      pickerFor,
      handlers,
    ],
  );

  /** In an empty field, the arrow leads to what was written last. */
  function onKeyDown(event: KeyboardEvent) {
    const field = event.target as HTMLElement;
    if (event.key !== 'ArrowUp' || event.defaultPrevented || !field.matches('.composer textarea')) return;
    if (draft.getState().text) return;
    const last = messages.findLast(
      ({ authorId, content, systemType }) => authorId === currentUser.id && content && !systemType,
    );
    if (!last) return;
    event.preventDefault();
    edits.start(last);
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears the keys of the field inside
    <div className="dm-conversation" onKeyDown={onKeyDown} {...dropHandlers}>
      <MessageList
        ref={list}
        rows={messages}
        renderRow={renderRow}
        label={`Messages with ${other.displayName}`}
        scroller={scroller}
        onAtEnd={setAtEnd}
        onReachTop={handlers.onReachTop}
        header={
          <DmHistoryHead
            conversationId={conversationId}
            other={other}
            isLoaded={!!loaded}
            isEmpty={messages.length === 0}
            isComplete={complete}
            state={paging.state}
            onLoad={handlers.onLoadOlder}
          />
        }
      />
      <TypingLine names={isTyping ? [other.displayName] : NOBODY} />
      <Composer
        ref={composer}
        draft={draft}
        placeName={`@${other.displayName}`}
        pollPlace={other.displayName}
        target={useMemo(() => ({ conversationId }), [conversationId])}
        people={people}
        currentUserId={currentUser.id}
        deliver={(...message) => social.sendDm(conversationId, ...message)}
        onTyping={() => void social.notifyDmTyping(conversationId)}
        onCreatePoll={(...poll) => social.createDmPoll(conversationId, ...poll)}
        onSend={() => list.current?.showEnd()}
      >
        <div className="jump-line">
          <p role="status">{status}</p>
          {!atEnd && (
            <button
              type="button"
              className="btn sm jump"
              title="Jump to the latest messages"
              onClick={() => list.current?.showEnd(true)}
            >
              Jump to Present <ChevronDown className="s" aria-hidden />
            </button>
          )}
        </div>
      </Composer>
      {dragging && <div className="drop-here">Drop files to attach</div>}
      {image && <ImageLightbox {...image} onClose={() => setImage(null)} />}
      {forwarding && (
        <ShareForwardDialog source={forwardSource(forwarding)} onClose={() => setForwarding(null)} />
      )}
    </div>
  );
}

const POLL_ACTIONS = {
  vote: (pollId: string, optionId: string) => useSocialStore.getState().voteDmPoll(pollId, optionId),
  addOption: (pollId: string, text: string) => useSocialStore.getState().addDmPollOption(pollId, text),
  end: (pollId: string) => useSocialStore.getState().endDmPoll(pollId),
};
