/*
 * Greets a new member in one line, with the time and a button to wave. Once pressed, the button
 * goes, and that is kept in the row state.
 */
import { ArrowRight } from 'lucide-react';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { useToday } from '@/core/ui/hooks/useToday';
import type { MessageRecord } from '@/core/wire/messages';
import { useRowState } from '../list/rowState';
import { formatFullTime } from '../messageTime';
import styles from './JoinWelcomeRow.module.css';

/**
 * The message's id picks the line, so a message keeps its greeting on every render: id 10 with
 * eight lines gives 10 % 8 = 2, “Say hello! 👋”. A change in the number of lines changes what older
 * messages say.
 */
export const WELCOME_LINES: readonly string[] = [
  'We hope you brought pizza. 🍕',
  'Glad you could make it!',
  'Say hello! 👋',
  'Everyone, look busy!',
  "You're the newest member — welcome aboard!",
  'Let the good times roll. 🎉',
  'A big round of applause! 👏',
  'Welcome to the party!',
];

/** Greets someone who has joined. */
export function JoinWelcomeRow({ message, onWave }: { message: MessageRecord; onWave: () => void }) {
  const [waved, setWaved] = useRowState('waved', false);
  useToday();
  return (
    <div className={styles.row}>
      <ArrowRight className="s" aria-hidden />
      <span>
        Welcome, <b>{message.content}</b>. {WELCOME_LINES[message.id % WELCOME_LINES.length]}{' '}
        <time dateTime={message.createdAt} title={formatFullTime(message.createdAt)}>
          {formatDayTime(message.createdAt)}
        </time>
      </span>
      {!waved && (
        <button
          type="button"
          className="btn sm"
          title="Send a wave"
          onClick={() => {
            // Nothing sets this back, whatever comes of onWave.
            setWaved(true);
            onWave();
          }}
        >
          👋 Wave to say hi!
        </button>
      )}
    </div>
  );
}
