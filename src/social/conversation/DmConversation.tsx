import {
  type KeyboardEvent,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import '@/chat/ChannelMessageView.css';
import { Composer, type ComposerHandle } from '@/chat/composer/Composer';
import { draftFor } from '@/chat/composer/draft';
import { useFileDrop } from '@/chat/composer/useFileDrop';
import { forwardSource } from '@/chat/forward/forwardSource';
import { ImageLightbox, preloadMessageParts, ShareForwardDialog } from '@/chat/lazyPieces';
import type { People } from '@/chat/messages/chatPerson';
import { DaySeparator } from '@/chat/messages/DaySeparator';
import { isSameDay, shouldGroupMessages } from '@/chat/messages/grouping';
import { JumpLine } from '@/chat/messages/JumpLine';
import { MessageList, type MessageListHandle } from '@/chat/messages/list/MessageList';
import { NewMessagesSpoken } from '@/chat/messages/NewMessagesSpoken';
import { MessageRowMemo } from '@/chat/messages/row/MessageRow';
import type { RowActions } from '@/chat/messages/row/rowActions';
import { TypingLine } from '@/chat/messages/TypingLine';
import { useDeletedTargets } from '@/chat/messages/useDeletedTargets';
import { useFirstPosition } from '@/chat/messages/useFirstPosition';
import { useHistoryPaging } from '@/chat/messages/useHistoryPaging';
import { useJump } from '@/chat/messages/useJump';
import { useMessageEdits } from '@/chat/messages/useMessageEdits';
import { useOwnNames } from '@/chat/messages/useOwnNames';
import { useStableHandlers } from '@/chat/messages/useStableHandlers';
import { writingHandlers } from '@/chat/messages/writingHandlers';
import { useNewestReaders } from '@/chat/receipts/useNewestReaders';
import { failureText } from '@/core/api/failureText';
import { lastEditableOwnMessage } from '@/core/messages/lastEditableOwnMessage';
import { findMessage } from '@/core/messages/messageLists';
import { useSocialStore } from '@/core/social/socialStore';
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import type { DirectMessage } from '@/core/wire/social';
import { BuzzLine } from './BuzzLine';
import './DmConversation.css';
import { directDelivery } from '@/core/social/directDelivery';
import { DmHistoryHead } from './DmHistoryHead';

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
  const deliver = useMemo(() => directDelivery(conversationId), [conversationId]);
  const selfNames = useOwnNames(currentUser);
  const [atEnd, setAtEnd] = useState(true);
  const [pickerFor, setPickerFor] = useState<number | null>(null);
  const [forwarding, setForwarding] = useState<DirectMessage | null>(null);
  const [image, setImage] = useState<{ url: string; name?: string } | null>(null);
  const { dragging, dropHandlers } = useFileDrop(draft.addFiles);
  useEffect(preloadMessageParts, []);

  const [firstPage, loadFirstPage] = useFirstPage(conversationId);
  const unread = useCallback(
    () => useSocialStore.getState().openUnread[conversationId] ?? 0,
    [conversationId],
  );
  const newId = useFirstPosition({ list, messages, ready: firstPage === 'asked', unread });
  // Whoever comes back later has seen these.
  useEffect(() => () => useSocialStore.getState().forgetOpenUnread(conversationId), [conversationId]);

  const paging = useHistoryPaging({
    complete,
    hasMessages: messages.length > 0,
    loadOlder: () => social.loadOlderDm(conversationId),
  });
  const loadPage = () => void paging.loadPage().catch(() => undefined);
  const { status, say, jumpToMessage } = useJump({
    list,
    scroller,
    isLoaded: (id) => !!findMessage(useSocialStore.getState().dmMessages[conversationId] ?? NO_MESSAGES, id),
    loadPage: paging.loadPage,
    onFound: () => {},
  });
  /** For what nobody waits for. */
  const attempt = (act: Promise<void>) => act.catch((error) => say(failureText(error, 'That did not work.')));
  const edits = useMessageEdits(conversationId, social.editDm);
  useDeletedTargets({ messages, complete, edits, draft, say });

  const handlers = useStableHandlers({
    onOpenSettings,
    onOpenImage: (url, name) => setImage({ url, name: name ?? undefined }),
    onJumpToReply: (id) => void jumpToMessage(id),
    onToggleReaction(id, emoji, mine) {
      void attempt(social.toggleDmReaction(id, emoji, mine));
      setPickerFor(null);
    },
    setPickerFor,
    ...writingHandlers(edits, draft, composer),
    onDelete: ({ id }) => void attempt(social.deleteDm(conversationId, id)),
    onTogglePin: ({ id, isPinned }) => void social.pinDm(id, !isPinned),
    onForward: setForwarding,
    onReachTop: () => {
      // After a failure only the button tries again.
      if (paging.state === 'ready') loadPage();
    },
    onLoadOlder: loadPage,
    onLeave: () => composer.current?.focus(),
  } satisfies RowActions<DirectMessage> & Record<string, unknown>);

  const { newestOwnId, readers } = useNewestReaders(
    'direct',
    conversationId,
    currentUser.id,
    messages,
    scroller,
  );

  const renderRow = useCallback(
    (message: DirectMessage, index: number, rows: readonly DirectMessage[]) => {
      const previous = rows[index - 1];
      const startsDay = !previous || !isSameDay(previous.createdAt, message.createdAt);
      const own = message.authorId === currentUser.id;
      const isNew = message.id === newId;
      const followsBuzz = previous?.attachmentType === BUZZ_TYPE;
      return (
        <>
          {startsDay && <DaySeparator time={message.createdAt} />}
          {isNew && <div className="new">NEW</div>}
          {message.attachmentType === BUZZ_TYPE ? (
            <BuzzLine message={message} own={own} otherName={other.displayName} />
          ) : (
            <MessageRowMemo
              message={message}
              author={people.get(message.authorId)}
              usersById={people}
              grouped={!isNew && !followsBuzz && shouldGroupMessages(previous, message, startsDay)}
              own={own}
              readers={message.id === newestOwnId ? readers : undefined}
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
      newId,
      currentUser.id,
      other.displayName,
      people,
      newestOwnId,
      readers,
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
    const last = lastEditableOwnMessage(messages, currentUser.id);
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
        onLeave={handlers.onLeave}
        header={
          <DmHistoryHead
            other={other}
            isLoaded={!!loaded}
            hasFailed={firstPage === 'asked'}
            isEmpty={messages.length === 0}
            isComplete={complete}
            state={paging.state}
            onLoad={handlers.onLoadOlder}
            onLoadFirst={loadFirstPage}
          />
        }
      />
      <NewMessagesSpoken messages={messages} selfId={currentUser.id} />
      <TypingLine names={isTyping ? [other.displayName] : NOBODY} />
      <Composer
        ref={composer}
        draft={draft}
        placeName={`@${other.displayName}`}
        pollPlace={other.displayName}
        target={useMemo(() => ({ conversationId }), [conversationId])}
        people={people}
        currentUserId={currentUser.id}
        deliver={deliver}
        onTyping={() => void social.notifyDmTyping(conversationId)}
        onCreatePoll={(...poll) => social.createDmPoll(conversationId, ...poll)}
        onSend={() => list.current?.showEnd()}
      >
        <JumpLine status={status} atEnd={atEnd} onEnd={() => list.current?.showEnd(true)} />
      </Composer>
      {dragging && <div className="drop-here">Drop files to attach</div>}
      {image && <ImageLightbox {...image} onClose={() => setImage(null)} />}
      {forwarding && (
        <ShareForwardDialog
          source={forwardSource(forwarding, forwarding.authorDisplayName)}
          onClose={() => setForwarding(null)}
        />
      )}
    </div>
  );
}

/** Asks for the newest messages, which may be there already. */
function useFirstPage(conversationId: string) {
  const [state, setState] = useState<'loading' | 'asked'>('loading');
  const load = useCallback(async () => {
    setState('loading');
    await useSocialStore.getState().loadDmHistory(conversationId);
    setState('asked');
  }, [conversationId]);
  // Before the first paint: what is there already then shows at its place without a flicker.
  useLayoutEffect(() => void load(), [load]);
  return [state, load] as const;
}

const POLL_ACTIONS = {
  vote: (pollId: string, optionId: string) => useSocialStore.getState().voteDmPoll(pollId, optionId),
  addOption: (pollId: string, text: string) => useSocialStore.getState().addDmPollOption(pollId, text),
  end: (pollId: string) => useSocialStore.getState().endDmPoll(pollId),
};
