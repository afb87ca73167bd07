/*
 * Draws the saved room chat as a scrolling log and lets the person load older messages or delete
 * their own. The messages come from the visit store; usePagedLog holds the scroll place and the
 * paging state, and its handlers are spread on the log element whose ref it shares. Loading and
 * deleting both go through the session's chat, and both report to onError, where an empty text
 * clears what an earlier failure left.
 */
import { ChevronDown } from 'lucide-react';
import { useEffect, useMemo, useRef } from 'react';
import { useReadReceipts } from '@/chat/receipts/useReadReceipts';
import { failureText } from '@/core/api/failureText';
import { IconButton } from '@/core/ui/IconButton';
import type { VisitPanelProps } from '../panels';
import { useVisitStore } from '../visitStore';
import styles from './RoomHistory.module.css';
import { RoomMessage } from './RoomMessage';
import { usePagedLog } from './usePagedLog';

/**
 * There is no entry for 'end', because a paragraph takes the button's place in that state.
 */
const OLDER = { ready: 'Load older messages', loading: 'Loading…', error: 'Retry loading history' };

interface RoomHistoryProps extends Omit<VisitPanelProps, 'scene'> {
  onClose: () => void;
  onError: (text: string) => void;
}

export function RoomHistory({ session, usersById, onClose, onError }: RoomHistoryProps) {
  const { userId, channelId } = session;
  const messages = useVisitStore((state) => state.messages);
  const log = useRef<HTMLDivElement>(null);
  // The ref stays the same object while its content follows the session on each render, so whoever
  // holds it reads the current session without being handed a new value.
  const line = useRef(session);
  line.current = session;
  const paging = usePagedLog({
    log,
    messages,
    chat: session.chat,
    onError: (error) => onError(error ? failureText(error, 'Could not load room history.') : ''),
  });

  // The newest message has been read here, unless older ones were in view.
  const { sticksToEnd } = paging;
  // The ref is read in the cleanup and not when the effect starts, so what counts is where the
  // reader was on leaving.
  useEffect(
    () => () => {
      if (sticksToEnd.current) useVisitStore.setState({ unseenId: null });
    },
    [sticksToEnd],
  );

  const listed = useMemo(() => messages.map(({ id, userId: authorId }) => ({ id, authorId })), [messages]);
  // The search runs from the end: with own messages 4 and 9 in the list it gives 9, and null when
  // none of the loaded ones is the person's own. Only this message gets a list of readers below.
  const newestOwnId = messages.findLast((message) => message.userId === userId)?.id ?? null;
  const receipts = useReadReceipts('room', channelId, userId, listed, log, true, line, true, newestOwnId);

  // The function stays the same until the session or onError changes, so that memoised rows
  // needn't render again. It catches the failure and gives false instead of rejecting, which the
  // row takes as a sign to keep its question open.
  const remove = useMemo(
    () => async (id: number) => {
      onError('');
      try {
        await session.chat.deleteChat(id);
        return true;
      } catch (error) {
        onError(failureText(error, 'Could not delete the message.'));
        return false;
      }
    },
    [session, onError],
  );

  return (
    <div className={styles.box} data-keeps-keys>
      <header>
        <b>Room chat</b>
        <small>Messages are saved</small>
        <IconButton icon={<ChevronDown />} label="Hide room chat" size="s" onClick={onClose} />
      </header>
      <div
        ref={log}
        className={styles.log}
        role="log"
        aria-live="polite"
        aria-label="Room messages"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
        tabIndex={0}
        {...paging.handlers}
      >
        {messages.length === 0 && <p className={styles.empty}>Say hello to the room.</p>}
        {messages.length > 0 &&
          (paging.state === 'end' ? (
            <p className={styles.beginning}>Beginning of room history</p>
          ) : (
            <button
              type="button"
              className={styles.older}
              disabled={paging.state === 'loading'}
              onClick={paging.load}
            >
              {OLDER[paging.state]}
            </button>
          ))}
        {messages.map((message) => (
          <RoomMessage
            key={message.id}
            message={message}
            isOwn={message.userId === userId}
            author={usersById.get(message.userId)?.displayName ?? 'Member'}
            readers={message.id === newestOwnId ? (receipts.get(message.id) ?? NOBODY) : undefined}
            people={usersById}
            onDelete={remove}
          />
        ))}
      </div>
    </div>
  );
}

/**
 * One shared array, since a new one on each render would count as a changed prop for the memoised
 * row. Being a list, though empty, it still brings up the badge, which undefined does not.
 */
const NOBODY: never[] = [];
