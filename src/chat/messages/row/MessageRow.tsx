/*
 * Puts one message together as a row of the chat. MessageRow draws what surrounds the body, such
 * as the face or time, the reply reference, the action bar and the menus, and MessageBody chooses
 * what to show of the message itself. What the reader does goes out through the one `actions`
 * object, whose isDirect flag also switches between the ways of direct chats and channels. During
 * an edit the body stays mounted in both, so that its media play on. Other code uses the memoized
 * MessageRowMemo.
 */
import { Forward, MessagesSquare } from 'lucide-react';
import { type MouseEvent, memo, type ReactNode, useEffect, useId, useState } from 'react';
import { BotEmbedCard, LinkEmbeds, PollBlock } from '@/chat/lazyPieces';
import { ReadReceiptBadge } from '@/chat/receipts/ReadReceiptBadge';
import { extractUrls } from '@/chat/text/links';
import { useSavedMessagesStore } from '@/chat/tools/useSavedMessagesStore';
import { isMentioned } from '@/core/messages/mentions';
import { Avatar } from '@/core/ui/Avatar';
import { ContextMenu } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import type { MessageRecord, ReadReceipt } from '@/core/wire/messages';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import type { People } from '../chatPerson';
import { messageAuthor } from '../messageAuthor';
import { formatFullTime, formatHour } from '../messageTime';
import type { MessageEdit } from '../useMessageEdits';
import { ActionBar } from './ActionBar';
import { EditBox } from './EditBox';
import { MessageAttachment } from './MessageAttachment';
import { MessageContent } from './MessageContent';
import { MessageHead, PinnedTag } from './MessageHead';
import { MessageMenuItems } from './MessageMenuItems';
import styles from './MessageRow.module.css';
import { Reactions } from './Reactions';
import { ReplyReference } from './ReplyReference';
import { RowFrame } from './RowFrame';
import type { RowActions } from './rowActions';

interface MessageRowProps<M extends MessageRecord = MessageRecord> {
  message: M;
  usersById: People;
  /** Continues the message above, without a face and name of its own. */
  grouped: boolean;
  /** What it shows of the message that it answers; null when that was deleted. */
  repliedWords: string | null;
  /** Only on the reader's newest message. */
  readers?: readonly ReadReceipt[];
  /** The reader's user name and display name, lower-cased; null where nobody is mentioned. */
  selfNames: readonly string[] | null;
  currentUserId: string;
  /** Only while the message is being edited. */
  edit?: MessageEdit;
  /**
   * Kept outside the row, which asks for the picker through actions.setPickerFor with the
   * message's id.
   */
  pickerOpen: boolean;
  actions: RowActions<M>;
}

function MessageRow<M extends MessageRecord>(props: MessageRowProps<M>) {
  const { message, grouped, edit, pickerOpen } = props;
  // Decides more than the menu: own messages are not marked as mentions, lead to the settings from
  // their profile, and are the only ones to show read receipts.
  const own = message.authorId === props.currentUserId;
  // A row only ever hands its own message back.
  const actions = props.actions as unknown as RowActions;
  const { onMessageUser } = actions;
  const bodyId = useId();
  // The row has two menus. This flag is for the one of the action bar and keeps the bar open
  // meanwhile; pointMenuOpen is for the one that a right click opens at the pointer.
  const [menuOpen, setMenuOpen] = useState(false);
  const [menuPoint, setMenuPoint] = useState<DOMRect>();
  const [pointMenuOpen, setPointMenuOpen] = useState(false);
  // Each row calls this when it mounts. `void` drops the result, because React takes what an
  // effect returns for its cleanup function.
  useEffect(() => void useSavedMessagesStore.getState().load(), []);

  // The author may be missing from the map; messageAuthor then gets undefined and has only the
  // message to go by.
  const person = messageAuthor(message, props.usersById.get(message.authorId));
  // The reader's own profile offers editing, that of others a message, and the latter only if the
  // view has a handler for it.
  const profile = {
    person,
    isSelf: own,
    onEdit: own ? actions.onOpenSettings : undefined,
    onMessage: own || !onMessageUser ? undefined : () => onMessageUser(message.authorId),
  };

  function openPointMenu(event: MouseEvent) {
    // This comes before the check for touch, so that the browser's own menu stays away after a
    // long press too.
    event.preventDefault();
    // A long press brings the actions up, and some browsers call it a right click as well.
    if ((event.nativeEvent as PointerEvent).pointerType === 'touch') return;
    // Width and height default to 0: a click at 120, 80 gives a rectangle without size at that
    // very point.
    setMenuPoint(new DOMRect(event.clientX, event.clientY));
    setPointMenuOpen(true);
  }

  // Made once and put in one of two places: in a channel above the hidden body, in a direct chat
  // inside the body where the words were. Without an edit it is undefined.
  const editBox = edit && (
    <EditBox
      edit={edit}
      onChange={(text) => actions.setEditDraft(message, text)}
      onSave={() => actions.onSaveEdit(message)}
      onCancel={() => actions.onCancelEdit(message)}
    />
  );
  /** In channels, nothing else of the message shows meanwhile. */
  const replacesAll = !!edit && !actions.isDirect;

  // While the message is edited, both the action bar and the right-click menu are off, which
  // leaves the browser's own menu to the text field.
  return (
    <RowFrame
      messageId={message.id}
      labelledBy={bodyId}
      className={cx(
        styles.row,
        grouped && styles.grouped,
        !own &&
          props.selfNames &&
          isMentioned(message, props.currentUserId, props.selfNames) &&
          styles.mentioned,
      )}
      pinnedOpen={pickerOpen || menuOpen}
      onContextMenu={actions.isDirect && !edit ? openPointMenu : undefined}
      actions={
        edit
          ? null
          : (state) => (
              <ActionBar
                {...state}
                {...{ message, own, actions, pickerOpen, menuOpen, menuPoint }}
                onMenu={setMenuOpen}
              />
            )
      }
    >
      {grouped ? (
        <time dateTime={message.createdAt} title={formatFullTime(message.createdAt)}>
          {formatHour(message.createdAt)}
        </time>
      ) : (
        <ProfileTrigger {...profile} label={`Profile of ${person.displayName}`} className={styles.face}>
          <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} />
        </ProfileTrigger>
      )}
      {actions.isDirect && pointMenuOpen && menuPoint && (
        <ContextMenu x={menuPoint.x} y={menuPoint.y} label="Message" onClose={() => setPointMenuOpen(false)}>
          <MessageMenuItems message={message} own={own} actions={actions} />
        </ContextMenu>
      )}
      <div id={bodyId}>
        {message.replyToId !== null && (
          <ReplyReference
            message={message}
            words={props.repliedWords}
            onJump={() => message.replyToId && actions.onJumpToReply(message.replyToId)}
          />
        )}
        {!grouped && <MessageHead message={message} profile={profile} />}
        {grouped && message.isPinned && <PinnedTag />}
        {replacesAll && editBox}
        {/* Merely hidden: a film or song in it would begin anew. */}
        <div hidden={replacesAll}>
          <MessageBody {...props} actions={actions} editBox={replacesAll ? undefined : editBox} />
        </div>
        {own && props.readers && <ReadReceiptBadge readers={props.readers} people={props.usersById} />}
      </div>
    </RowFrame>
  );
}

interface MessageBodyProps extends Omit<MessageRowProps, 'actions'> {
  actions: RowActions;
  /** Stands in place of the words. What is attached to them stays, and plays on. */
  editBox?: ReactNode;
}

/**
 * A poll takes the place of the words and of the edit box. Otherwise the edit box comes before the
 * content and shows even if that is empty. The parts below do not depend on this choice, so their
 * place in the tree stays the same when an edit begins, and React keeps them mounted.
 */
function MessageBody(props: MessageBodyProps) {
  const { message, usersById, currentUserId, actions, editBox } = props;
  // The two counts below are compared with 0 because React would print a bare 0.
  const { content, poll, embed, reactions, replyCount, forwardedFromName } = message;
  // The same list goes to MessageContent, which drops addresses from the words, and to LinkEmbeds,
  // which shows them. A poll, an embed or plainLinks leaves it empty, so no cards appear. During
  // an edit LinkEmbeds is hidden rather than removed.
  const urls = content && !poll && !embed && !message.plainLinks ? extractUrls(content) : [];
  return (
    <>
      {forwardedFromName && (
        <span className={styles.forwarded} title={`Forwarded from ${forwardedFromName}`}>
          <Forward className="s" aria-hidden /> Forwarded · from {forwardedFromName}
        </span>
      )}
      {poll ? (
        <PollBlock
          poll={poll}
          currentUserId={currentUserId}
          usersById={usersById}
          actions={actions.pollActions}
        />
      ) : (
        editBox ||
        (content && (
          <MessageContent
            message={message}
            people={usersById}
            selfNames={props.selfNames}
            currentUserId={currentUserId}
            shownUrls={urls}
            onReply={() => actions.onReply(message)}
          />
        ))
      )}
      {urls.length > 0 && <LinkEmbeds urls={urls} hidden={!!editBox} />}
      {embed && <BotEmbedCard embed={embed} />}
      {message.attachmentUrl &&
        (actions.renderCard?.(message) || (
          <MessageAttachment message={message} onOpenImage={actions.onOpenImage} />
        ))}
      {reactions.length > 0 && (
        <Reactions
          reactions={reactions}
          people={usersById}
          selfId={currentUserId}
          onToggle={(emoji, mine) => actions.onToggleReaction(message.id, emoji, mine)}
        />
      )}
      {replyCount > 0 && actions.onOpenThread && (
        <button type="button" className={styles.thread} onClick={() => actions.onOpenThread?.(message)}>
          <MessagesSquare className="s" aria-hidden /> {replyCount} {replyCount === 1 ? 'reply' : 'replies'}
        </button>
      )}
    </>
  );
}

/** Functions do not count: what they do may depend on the view, but never on the row. */
function isSameInput<M extends MessageRecord>(before: MessageRowProps<M>, now: MessageRowProps<M>): boolean {
  // `actions` is an object and compared by identity, so the caller has to keep the same one or
  // each render goes through. A function that becomes undefined still counts as a change. Only the
  // names in `before` are looked at: an optional prop such as `edit` must be passed even while
  // undefined, or its arrival goes unnoticed.
  return (Object.keys(before) as (keyof MessageRowProps<M>)[]).every(
    (name) =>
      typeof before[name] === typeof now[name] &&
      (typeof now[name] === 'function' || before[name] === now[name]),
  );
}

/**
 * memo() loses the type parameter; the cast brings it back, so that M is still inferred from the
 * message.
 */
export const MessageRowMemo = memo(MessageRow, isSameInput) as typeof MessageRow;
