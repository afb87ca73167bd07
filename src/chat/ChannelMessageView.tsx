import {
  type CSSProperties,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { failureText } from '@/core/api/failureText';
import { useChatStore } from '@/core/chat/chatStore';
import { API_BASE_URL } from '@/core/config';
import { findMessage } from '@/core/messages/messageLists';
import { onPageEvent } from '@/core/pageEvents';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ChatMessage } from '@/core/wire/messages';
import type { ChannelViewProps } from './ChannelView';
import { channelDelivery, unlessRefused } from './channelDelivery';
import { Composer, type ComposerHandle } from './composer/Composer';
import { draftFor } from './composer/draft';
import { useFileDrop } from './composer/useFileDrop';
import { forwardSource } from './forward/forwardSource';
import type { ForwardSource } from './forward/ShareForwardDialog';
import {
  ImageLightbox,
  preloadMessageParts,
  RemindMeDialog,
  ShareForwardDialog,
  ThreadView,
} from './lazyPieces';
import { DaySeparator } from './messages/DaySeparator';
import { DealTabs } from './messages/DealTabs';
import { type DealFilter, dealTabs, passesFilter } from './messages/dealKinds';
import { isSameDay, shouldGroupMessages } from './messages/grouping';
import { HistoryHeader } from './messages/HistoryHeader';
import { JumpLine } from './messages/JumpLine';
import { MessageList, type MessageListHandle } from './messages/list/MessageList';
import { NewMessagesSpoken } from './messages/NewMessagesSpoken';
import { JoinWelcomeRow } from './messages/row/JoinWelcomeRow';
import { MessageRowMemo } from './messages/row/MessageRow';
import type { RowActions } from './messages/row/rowActions';
import { TypingLine } from './messages/TypingLine';
import { useDeletedTargets } from './messages/useDeletedTargets';
import { useFirstPosition } from './messages/useFirstPosition';
import { useHistoryPaging } from './messages/useHistoryPaging';
import { useJump } from './messages/useJump';
import { useMessageEdits } from './messages/useMessageEdits';
import { useOwnNames } from './messages/useOwnNames';
import { useStableHandlers } from './messages/useStableHandlers';
import { writingHandlers } from './messages/writingHandlers';
import { useNewestReaders } from './receipts/useNewestReaders';
import './ChannelMessageView.css';

/** A menu or row may be the first to ask for it, and the message must have been drawn by then. */
const JUMP_DELAY_MS = 150;

const NO_MESSAGES: ChatMessage[] = [];

type OpenDialog =
  | { kind: 'thread' | 'reminder'; message: ChatMessage }
  | { kind: 'forward'; source: ForwardSource }
  | { kind: 'image'; url: string; name: string | null };

function unreadWhenOpened(channelId: string): number {
  const { activeChannelId, unread, unreadAtOpening } = useChatStore.getState();
  return (activeChannelId === channelId ? unreadAtOpening[channelId] : unread[channelId]) ?? 0;
}

/** The chat of one text channel. Another channel gets a view of its own. */
export function ChannelMessageView(props: ChannelViewProps) {
  const { channel, currentUser, usersById, typingNames } = props;
  const channelId = channel.id;
  const chat = useChatStore.getState();
  const loaded = useChatStore((state) => state.messages[channelId]);
  const messages = loaded ?? NO_MESSAGES;
  const complete = useChatStore((state) => state.historyComplete[channelId] ?? false);
  const notice = useChatStore(({ sendNotice }) =>
    sendNotice?.channelId === channelId ? sendNotice.text : null,
  );

  const list = useRef<MessageListHandle>(null);
  const scroller = useRef<HTMLElement>(null);
  const composer = useRef<ComposerHandle>(null);
  const draft = draftFor(channelId);
  const deliver = useMemo(() => channelDelivery(channelId), [channelId]);
  const selfNames = useOwnNames(currentUser);

  const [isHistoryIn, setHistoryIn] = useState(false);
  const [atEnd, setAtEnd] = useState(true);
  const [filter, setFilter] = useState<DealFilter>('all');
  const [pickerFor, setPickerFor] = useState<number | null>(null);
  const [dialog, setDialog] = useState<OpenDialog | null>(null);
  const closeDialog = () => setDialog(null);

  // Before the first paint: a channel that is loaded already then opens at its place without a flicker.
  const loadHistory = useCallback(async () => {
    setHistoryIn(false);
    await useChatStore.getState().loadHistory(channelId);
    setHistoryIn(true);
  }, [channelId]);
  useLayoutEffect(() => {
    void loadHistory();
    void useChatStore.getState().join(channelId);
    preloadMessageParts();
  }, [channelId, loadHistory]);

  const unread = useCallback(() => unreadWhenOpened(channelId), [channelId]);
  const newId = useFirstPosition({ list, messages, ready: isHistoryIn, unread });

  const tabs = useMemo(() => dealTabs(messages), [messages]);
  const shown = useMemo(
    () => (filter === 'all' ? messages : messages.filter((message) => passesFilter(message, filter))),
    [messages, filter],
  );

  const paging = useHistoryPaging({
    complete,
    hasMessages: messages.length > 0,
    loadOlder: () => chat.loadOlder(channelId),
  });
  const loadPage = () => void paging.loadPage().catch(() => undefined);
  const find = (id: number) => findMessage(useChatStore.getState().messages[channelId] ?? [], id);
  const { status, say, jumpToMessage } = useJump({
    list,
    scroller,
    isLoaded: (id) => !!find(id),
    loadPage: paging.loadPage,
    onFound: (id) => {
      const message = find(id);
      if (message && !passesFilter(message, filter)) setFilter('all');
    },
  });

  /** For what nobody waits for. The server's own word on it is shown by the composer. */
  const attempt = (act: Promise<void>) =>
    act.catch((error) => {
      if (useChatStore.getState().sendNotice?.channelId !== channelId)
        say(failureText(error, 'That did not work.'));
    });
  const edits = useMessageEdits(channelId, (id, content) =>
    unlessRefused(channelId, () => chat.edit(id, content)),
  );

  useDeletedTargets({ messages, complete, edits, draft, say });

  const handlers = useStableHandlers({
    onOpenSettings: props.onOpenSettings,
    onMessageUser: props.onMessageUser,
    onOpenImage: (url, name) => setDialog({ kind: 'image', url, name }),
    onJumpToReply: (id) => void jumpToMessage(id),
    onToggleReaction(id, emoji, mine) {
      void attempt(mine ? chat.removeReaction(id, emoji) : chat.addReaction(id, emoji));
      setPickerFor(null);
    },
    setPickerFor,
    ...writingHandlers(edits, draft, composer),
    onDelete: ({ id }) => void attempt(chat.remove(channelId, id)),
    onTogglePin: ({ id, isPinned }) => void chat.pin(id, !isPinned),
    onForward(message) {
      const name = usersById.get(message.authorId)?.displayName ?? message.authorDisplayName;
      setDialog({ kind: 'forward', source: forwardSource(message, name) });
    },
    onOpenThread: (message) => setDialog({ kind: 'thread', message }),
    onRemind: (message) => setDialog({ kind: 'reminder', message }),
    onWave: () => void attempt(deliver('👋', null, null)),
    onReachTop: () => {
      // After a failure only the button tries again.
      if (paging.state === 'ready') loadPage();
    },
    onLoadOlder: loadPage,
    onLeave: () => composer.current?.focus(),
  } satisfies RowActions<ChatMessage> & Record<string, unknown>);

  const { newestOwnId, readers } = useNewestReaders('channel', channelId, currentUser.id, shown, scroller);

  const renderRow = useCallback(
    (message: ChatMessage, index: number, rows: readonly ChatMessage[]) => {
      const previous = rows[index - 1];
      const startsDay = !previous || !isSameDay(previous.createdAt, message.createdAt);
      const isNew = message.id === newId;
      return (
        <>
          {startsDay && <DaySeparator time={message.createdAt} />}
          {isNew && <div className="new">NEW</div>}
          {message.systemType === 'join' ? (
            <JoinWelcomeRow message={message} onWave={handlers.onWave} />
          ) : (
            <MessageRowMemo
              message={message}
              author={usersById.get(message.authorId)}
              usersById={usersById}
              grouped={!isNew && shouldGroupMessages(previous, message, startsDay)}
              own={message.authorId === currentUser.id}
              readers={message.id === newestOwnId ? readers : undefined}
              selfNames={selfNames}
              currentUserId={currentUser.id}
              edit={edits.edits[message.id]}
              pickerOpen={pickerFor === message.id}
              actions={handlers}
              onMessageUser={handlers.onMessageUser}
            />
          )}
        </>
      );
    },
    [newId, usersById, currentUser.id, newestOwnId, readers, selfNames, edits.edits, pickerFor, handlers],
  );

  useEffect(
    () =>
      onPageEvent('velmora:open-thread', (wanted) => {
        if (wanted?.channelId !== channelId) return;
        const message = findMessage(useChatStore.getState().messages[channelId] ?? [], wanted.messageId);
        if (message) setDialog({ kind: 'thread', message });
      }),
    [channelId],
  );

  const jumpTarget = useChatStore((state) =>
    state.jumpTarget?.channelId === channelId ? state.jumpTarget : null,
  );
  const { length } = messages;
  useEffect(() => {
    if (!jumpTarget || length === 0 || !isHistoryIn) return;
    const timer = setTimeout(() => {
      useChatStore.getState().setJumpTarget(null);
      handlers.onJumpToReply(jumpTarget.messageId);
    }, JUMP_DELAY_MS);
    return () => clearTimeout(timer);
  }, [jumpTarget, length, isHistoryIn, handlers]);

  const header = useMemo(
    () =>
      length === 0 ? null : (
        <HistoryHeader state={paging.state} complete={complete} onLoad={handlers.onLoadOlder} />
      ),
    [length, paging.state, complete, handlers],
  );
  const { dragging, dropHandlers } = useFileDrop(draft.addFiles);

  return (
    <div
      className={cx('channel-chat', dragging && 'dragging', channel.backgroundUrl && 'has-background')}
      style={
        channel.backgroundUrl
          ? ({
              '--channel-background': `url(${JSON.stringify(API_BASE_URL + channel.backgroundUrl)})`,
            } as CSSProperties)
          : undefined
      }
      {...dropHandlers}
    >
      {tabs.length > 0 && <DealTabs tabs={tabs} filter={filter} onChange={setFilter} />}
      {isHistoryIn && !loaded && (
        <ErrorNote onRetry={() => void loadHistory()}>The messages could not be loaded.</ErrorNote>
      )}
      {shown.length === 0 && !(isHistoryIn && !loaded) && (
        <p className="channel-start">
          {filter === 'all'
            ? `This is the start of #${channel.name}.`
            : 'No deals in this category right now.'}
        </p>
      )}
      <MessageList
        ref={list}
        rows={shown}
        renderRow={renderRow}
        label={`Messages in #${channel.name}`}
        header={header}
        scroller={scroller}
        onAtEnd={setAtEnd}
        onReachTop={handlers.onReachTop}
        onLeave={handlers.onLeave}
      />
      <NewMessagesSpoken messages={messages} selfId={currentUser.id} />
      <TypingLine names={typingNames} />
      <Composer
        ref={composer}
        draft={draft}
        placeName={`#${channel.name}`}
        pollPlace={channel.name}
        target={useMemo(() => ({ channelId }), [channelId])}
        people={usersById}
        currentUserId={currentUser.id}
        serverId={channel.serverId}
        hasCommands
        deliver={deliver}
        onTyping={() => void chat.notifyTyping(channelId)}
        onCreatePoll={(...poll) => unlessRefused(channelId, () => chat.createPoll(channelId, ...poll))}
        onSend={() => list.current?.showEnd()}
        notice={notice}
      >
        <JumpLine status={status} atEnd={atEnd} onEnd={() => list.current?.showEnd(true)} />
      </Composer>
      {dragging && <div className="drop-here">Drop files to attach</div>}

      {dialog?.kind === 'image' && (
        <ImageLightbox url={dialog.url} name={dialog.name ?? undefined} onClose={closeDialog} />
      )}
      {dialog?.kind === 'forward' && <ShareForwardDialog source={dialog.source} onClose={closeDialog} />}
      {dialog?.kind === 'reminder' && <RemindMeDialog message={dialog.message} onClose={closeDialog} />}
      {dialog?.kind === 'thread' && (
        <ThreadView
          root={dialog.message}
          channelName={channel.name}
          currentUser={currentUser}
          usersById={usersById}
          onClose={closeDialog}
        />
      )}
    </div>
  );
}
