/*
 * Turns messages that record a call or a buzz into a single line with an icon, a sentence and a
 * time. A buzz is known by its attachment type, a call by what callOutcome makes of it; for the
 * rest the result is null. The sentence depends on who sent the message, so both people read the
 * same event from their own side.
 */
import { Phone, PhoneMissed, Zap } from 'lucide-react';
import type { ReactNode } from 'react';
import { formatFullTime } from '@/chat/messages/messageTime';
import { callOutcome } from '@/core/messages/callLines';
import { cx } from '@/core/ui/cx';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { useToday } from '@/core/ui/hooks/useToday';
import { BUZZ_TYPE } from '@/core/wire/messages';
import type { DirectMessage } from '@/core/wire/social';
import styles from './DmLine.module.css';
import { formatDurationWords } from './formatDurationWords';

/** What stays of a call or a buzz, or nothing for a message that somebody wrote. */
export function dmLine(message: DirectMessage, myId: string, myName: string, otherName: string): ReactNode {
  const isMine = message.authorId === myId;
  if (message.attachmentType === BUZZ_TYPE) {
    return (
      <DmLine message={message} icon={<Zap />} className={styles.buzz} title="Buzz">
        {isMine ? (
          <>
            You buzzed <b>{otherName || 'them'}</b>
          </>
        ) : (
          <>
            <b>{otherName || 'They'}</b> buzzed you
          </>
        )}
      </DmLine>
    );
  }
  const outcome = callOutcome(message);
  if (!outcome) return null;
  // Only an answered call gets the plain phone; any other outcome is marked as missed, even when
  // it was one's own call.
  const tookPlace = outcome === 'answered';
  return (
    <DmLine
      message={message}
      icon={tookPlace ? <Phone /> : <PhoneMissed />}
      className={tookPlace ? undefined : `missed ${styles.missed}`}
    >
      {callWords(message, isMine, <b>{isMine ? myName : otherName}</b>, <b>{otherName}</b>)}
    </DmLine>
  );
}

/**
 * Here author is whoever placed the call, and other is the person one talks to, so for a call from
 * them both are the same name.
 */
function callWords(message: DirectMessage, isMine: boolean, author: ReactNode, other: ReactNode): ReactNode {
  const { systemType, callDurationSeconds: seconds } = message;
  // Asks for a number rather than a truthy value, because a call of 0 seconds was still answered.
  // Fractions are cut off: 61.9 is told as 61 seconds.
  if (systemType === 'call' && typeof seconds === 'number') {
    return (
      <>
        {author} started a call that lasted {formatDurationWords(Math.floor(seconds))}.
      </>
    );
  }
  if (systemType === 'call-declined') return <>Call from {author} was declined.</>;
  if (systemType === 'call-busy') {
    return isMine ? (
      <>{other} was already in another call.</>
    ) : (
      <>You were already in another call when {other} called.</>
    );
  }
  // What is left has no duration and was neither declined nor busy: nobody picked up.
  return isMine ? <>Your call to {other} was not answered.</> : <>You missed a call from {other}.</>;
}

interface DmLineProps {
  message: DirectMessage;
  icon: ReactNode;
  className?: string;
  title?: string;
  children: ReactNode;
}

function DmLine({ message, icon, className, title, children }: DmLineProps) {
  // The value is not needed, only the new render when the day changes; without it 'Today' would
  // stay after midnight until something else rendered the line.
  useToday();
  return (
    <p className={cx(styles.line, className)} data-mid={message.id} title={title}>
      {icon}
      <span>{children}</span>
      <time dateTime={message.createdAt} title={formatFullTime(message.createdAt)}>
        {formatDayTime(message.createdAt)}
      </time>
    </p>
  );
}
