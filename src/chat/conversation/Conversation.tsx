import {
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  useCallback,
  useEffect,
  useMemo,
  useState,
} from 'react';
import { lastEditableOwnMessage } from '@/core/messages/lastEditableOwnMessage';
import { cx } from '@/core/ui/cx';
import { isTextField } from '@/core/ui/keepFocus';
import type { MessageRecord } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';
import { Composer } from '../composer/Composer';
import { useFileDrop } from '../composer/useFileDrop';
import { forwardSource } from '../forward/forwardSource';
import { ImageLightbox, ShareForwardDialog } from '../lazyPieces';
import type { People } from '../messages/chatPerson';
import { DaySeparator } from '../messages/DaySeparator';
import { isSameDay, shouldGroupMessages } from '../messages/grouping';
import { JumpLine } from '../messages/JumpLine';
import { MessageList } from '../messages/list/MessageList';
import { NewMessagesSpoken } from '../messages/NewMessagesSpoken';
import { repliedWords } from '../messages/repliedWords';
import { MessageRowMemo } from '../messages/row/MessageRow';
import type { RowActions } from '../messages/row/rowActions';
import { TypingLine } from '../messages/TypingLine';
import { isDeleted } from '../messages/useDeletedTargets';
import { useOwnNames } from '../messages/useOwnNames';
import { useStableHandlers } from '../messages/useStableHandlers';
import { writingHandlers } from '../messages/writingHandlers';
import { renewPolls } from '../polls/useRecentPolls';
import { isInView } from '../receipts/isInView';
import { useNewestReaders } from '../receipts/useNewestReaders';
import styles from './Conversation.module.css';
import type { ConversationPlace } from './ConversationPlace';
import type { ConversationSource } from './ConversationSource';
import { HistoryHead } from './HistoryHead';
import { returnToEdit } from './returnToEdit';
import { useConversation } from './useConversation';

/** A menu or row may be the first to ask for a message, which must have been drawn by then. */
const JUMP_DELAY_MS = 150;
const NOTHING: never[] = [];

/** What a place draws in its own way. The same value for as long as it can be, since the rows follow it. */
export interface ConversationParts<M extends MessageRecord> {
  /** Stands where the conversation begins. */
  beginning: (isEmpty: boolean) => ReactNode;
  /** Draws what is no ordinary message. `say` sends a line from it. */
  renderLine?: (message: M, say: (text: string) => void) => ReactNode;
  /** Draws attachments that are no files. */
  renderCard?: RowActions<M>['renderCard'];
  /** Stands among the composer's buttons. */
  composerTool?: ReactNode;
}

/** A choice among the messages. */
export interface ConversationFilter<M extends MessageRecord> {
  /** Those to be seen. */
  shown: M[];
  /** One that is not among them is wanted. */
  showAll: () => void;
  /** Stands above the messages. */
  bar: ReactNode;
}

export interface ConversationJump {
  /** A message to scroll to as soon as there are messages. */
  to: number | undefined;
  onJumped: () => void;
}

interface ConversationProps<M extends MessageRecord> {
  /** Another source needs a view of its own. */
  source: ConversationSource<M>;
  place: ConversationPlace;
  parts: ConversationParts<M>;
  currentUser: CurrentUser;
  people: People;
  /** Names of the other people typing here. */
  typingNames: readonly string[];
  filter?: ConversationFilter<M>;
  jump: ConversationJump;
  /** Stands in a view that covers the rest of the program, and is read there all the same. */
  isEmbedded?: boolean;

  onOpenSettings: () => void;
  // What is left out is not offered.
  onOpenThread?: (message: M) => void;
  onRemind?: (message: M) => void;
  onMessageUser?: (userId: string) => void;
}

/** What people write to each other in one place, and the field to answer in. */
export function Conversation<M extends MessageRecord>(props: ConversationProps<M>) {
  const { source, place, currentUser, people, filter, jump } = props;
  const { beginning, renderLine, renderCard, composerTool } = props.parts;
  const talk = useConversation({
    source,
    onFound: (message) => filter?.shown.includes(message) || filter?.showAll(),
  });
  const { messages, complete } = talk;
  const shown = filter?.shown ?? messages;
  const { list, scroller, composer, draft, newId, history, attempt } = talk;
  const { edits } = talk.edits;

  const [atEnd, setAtEnd] = useState(true);
  const [pickerFor, setPickerFor] = useState<number | null>(null);
  const [forwarding, setForwarding] = useState<M | null>(null);
  const [image, setImage] = useState<{ url: string; name?: string } | null>(null);
  const { dragging, dropHandlers } = useFileDrop((files) => {
    draft.addFiles(files);
    // What is typed next goes with them, and the first letter must not mute a call that has the keyboard.
    if (!isTextField(document.activeElement)) composer.current?.focus();
  });
  const selfNames = useOwnNames(currentUser);
  /** Two people need no mentions, nor a line above what is new: they see it at once. */
  const isDirect = source.scope === 'direct';

  const handlers = useStableHandlers({
    onOpenSettings: props.onOpenSettings,
    onMessageUser: (userId: string) => props.onMessageUser?.(userId),
    onOpenThread: (message) => props.onOpenThread?.(message),
    onRemind: (message) => props.onRemind?.(message),
    onOpenImage: (url, name) => setImage({ url, name: name ?? undefined }),
    onJumped: () => jump.onJumped(),
    onJumpToReply: (id) => void talk.jumpToMessage(id),
    onToggleReaction(id, emoji, mine) {
      void attempt(source.react(id, emoji, mine));
      setPickerFor(null);
    },
    setPickerFor,
    ...writingHandlers(talk.edits, draft, composer),
    onDelete: talk.remove,
    onTogglePin: ({ id, isPinned }) => void source.pin(id, !isPinned),
    onToggleSaved: talk.toggleSaved,
    onMarkUnread: ({ id }) => void source.markUnread?.(id),
    onForward: setForwarding,
    onSay: (text: string) => void attempt(source.deliver(text, null, null)),
    onReachTop: talk.onReachTop,
    onLoadHistory: talk.loadHistory,
    onLeave: () => composer.current?.focus(),
    showEnd: (smooth?: boolean) => list.current?.showEnd(smooth),
  } satisfies Omit<RowActions<M>, 'isDirect' | 'pollActions'> & Record<string, unknown>);
  const { onOpenThread, onRemind, onMessageUser } = props;
  const { canPin } = place.rights;
  const rowActions = useMemo<RowActions<M>>(
    () => ({
      ...handlers,
      // What is not there is not offered.
      onOpenThread: onOpenThread && handlers.onOpenThread,
      onRemind: onRemind && handlers.onRemind,
      onMessageUser: onMessageUser && handlers.onMessageUser,
      onTogglePin: canPin ? handlers.onTogglePin : undefined,
      isDirect,
      renderCard,
      pollActions: { ...source.pollActions, renew: (pollId) => renewPolls(source, pollId) },
    }),
    [handlers, !onOpenThread, !onRemind, !onMessageUser, canPin, isDirect, renderCard, source],
  );

  const { newestOwnId, readers } = useNewestReaders(
    source.scope,
    source.id,
    currentUser.id,
    shown,
    scroller,
    props.isEmbedded,
  );

  const renderRow = useCallback(
    (message: M, index: number, rows: readonly M[]) => {
      const previous = rows[index - 1];
      const startsDay = !previous || !isSameDay(previous.createdAt, message.createdAt);
      const isNew = !isDirect && message.id === newId;
      const line = renderLine?.(message, handlers.onSay);
      return (
        <>
          {startsDay && <DaySeparator time={message.createdAt} />}
          {isNew && <div className={styles.new}>NEW</div>}
          {line || (
            <MessageRowMemo
              message={message}
              usersById={people}
              grouped={
                !isNew &&
                shouldGroupMessages(previous, message, startsDay) &&
                !(previous && renderLine?.(previous, handlers.onSay))
              }
              repliedWords={repliedWords(message, source.current().messages ?? NOTHING, complete)}
              readers={message.id === newestOwnId ? readers : undefined}
              selfNames={isDirect ? null : selfNames}
              currentUserId={currentUser.id}
              edit={edits[message.id]}
              pickerOpen={pickerFor === message.id}
              actions={rowActions}
            />
          )}
        </>
      );
    },
    [
      newId,
      complete,
      people,
      currentUser.id,
      newestOwnId,
      readers,
      selfNames,
      edits,
      pickerFor,
      source,
      handlers,
      rowActions,
      renderLine,
      isDirect,
    ],
  );

  const { to: jumpTo } = jump;
  const isReady = talk.isAsked && messages.length > 0;
  useEffect(() => {
    if (jumpTo === undefined || !isReady) return;
    const timer = setTimeout(() => {
      handlers.onJumped();
      handlers.onJumpToReply(jumpTo);
    }, JUMP_DELAY_MS);
    return () => clearTimeout(timer);
  }, [jumpTo, isReady, handlers]);

  const header = useMemo(
    () => <HistoryHead state={history} onLoad={handlers.onLoadHistory} beginning={beginning} />,
    [history, handlers, beginning],
  );

  const { status } = talk;
  const jumpLine = useMemo(
    () => <JumpLine status={status} atEnd={atEnd} onEnd={() => handlers.showEnd(true)} />,
    [status, atEnd, handlers],
  );

  /** In an empty field, the arrow leads to what was written last. */
  function onKeyDown(event: KeyboardEvent) {
    const field = event.target as HTMLElement;
    if (event.key !== 'ArrowUp' || event.defaultPrevented || !field.matches('.composer textarea')) return;
    const { text, sending } = draft.getState();
    const last = lastEditableOwnMessage(messages, currentUser.id);
    // What was written last may not be among them yet: an older one would be changed in its place.
    if (text || sending > 0 || !last || draft.isSendingAfter(last.id)) return;
    event.preventDefault();
    talk.edits.start(last);
    const box = scroller.current?.getBoundingClientRect();
    const row = scroller.current?.querySelector(`[data-mid="${last.id}"]`);
    // Out of sight, it would leave the keyboard here, and the change would be posted as the next message.
    if (!box || !row || !isInView(row, box)) void talk.jumpToMessage(last.id);
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears the keys of the field inside
    <div
      className={cx(styles.conversation, !atEnd && styles.readsBack, place.background && styles.pictured)}
      style={
        place.background
          ? ({ '--chat-background': `url(${JSON.stringify(place.background)})` } as CSSProperties)
          : undefined
      }
      onKeyDown={onKeyDown}
      {...returnToEdit(source.id)}
      {...dropHandlers}
    >
      {filter?.bar}
      <MessageList
        ref={list}
        rows={shown}
        renderRow={renderRow}
        label={place.label}
        header={header}
        scroller={scroller}
        onAtEnd={setAtEnd}
        onReachTop={handlers.onReachTop}
        onLeave={handlers.onLeave}
      />
      <NewMessagesSpoken messages={messages} selfId={currentUser.id} />
      <TypingLine names={props.typingNames} />
      <Composer
        ref={composer}
        draft={draft}
        target={source}
        place={place}
        people={people}
        currentUserId={currentUser.id}
        onSend={handlers.showEnd}
        notice={talk.notice}
        tool={composerTool}
      >
        {jumpLine}
      </Composer>
      {dragging && <div className={styles.drop}>Drop files to attach</div>}
      {image && <ImageLightbox {...image} onClose={() => setImage(null)} />}
      {forwarding && (
        <ShareForwardDialog
          source={forwardSource(
            // Its author may have taken words back since the dialog was opened.
            messages.find(({ id }) => id === forwarding.id) ?? forwarding,
            people.get(forwarding.authorId)?.displayName ?? forwarding.authorDisplayName,
          )}
          isDeleted={isDeleted(forwarding.id, messages, complete)}
          onClose={() => setForwarding(null)}
        />
      )}
    </div>
  );
}
