/*
 * Shows the read state of one message: a Sent mark while there are no receipts, otherwise a
 * summary with a few faces that opens into the full list of readers. The receipts are first
 * reduced to one for each person, and the names, faces and count all come from that reduced list.
 * Names are taken from the receipt, pictures and colours from people.
 */
import { Check, CheckCheck } from 'lucide-react';
import { Avatar } from '@/core/ui/Avatar';
import type { ReadReceipt } from '@/core/wire/messages';
import styles from './ReadReceiptBadge.module.css';

const FACES_SHOWN = 3;

type People = ReadonlyMap<string, { avatarUrl: string | null; accentColor: string | null }>;

interface ReadReceiptBadgeProps {
  readers: readonly ReadReceipt[] | undefined;
  people: People;
}

/** Whether and by whom a message was seen. */
export function ReadReceiptBadge({ readers = [], people }: ReadReceiptBadgeProps) {
  // A Map keeps the position of a key's first entry but the value of its last. Receipts from a, b
  // and a again give a, b, with the later receipt of a.
  const once = [...new Map(readers.map((reader) => [reader.userId, reader])).values()];
  if (once.length === 0) {
    return (
      <div
        className={styles.seen}
        role="img"
        aria-label="Sent, no read receipts yet"
        title="Sent · no read receipts yet"
      >
        <Check className="s" aria-hidden /> Sent
      </div>
    );
  }
  const names = once.map(({ displayName }) => displayName).join(', ');
  // Zero or less for up to three readers, which shows no number. Five readers give +2.
  const rest = once.length - FACES_SHOWN;
  return (
    <details>
      <summary className={styles.seen} aria-label={`Read by ${names}`} title={`Seen by ${names}`}>
        <CheckCheck className="s" aria-hidden /> Seen
        <span className="faces">
          {once.slice(0, FACES_SHOWN).map((reader) => (
            <ReaderFace key={reader.userId} reader={reader} people={people} />
          ))}
        </span>
        {rest > 0 && `+${rest}`}
      </summary>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for things to fill in */}
      <div className={styles.list} role="group" aria-label="Message readers">
        <b>Seen by</b>
        {once.map((reader) => (
          <span key={reader.userId}>
            <ReaderFace reader={reader} people={people} />
            {reader.displayName}
          </span>
        ))}
      </div>
    </details>
  );
}

function ReaderFace({ reader, people }: { reader: ReadReceipt; people: People }) {
  // Someone who is not in people still gets an avatar by name, just without a picture address or
  // colour.
  const person = people.get(reader.userId);
  return <Avatar name={reader.displayName} url={person?.avatarUrl} color={person?.accentColor} />;
}
