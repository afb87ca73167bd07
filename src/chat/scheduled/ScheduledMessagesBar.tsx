import { ChevronDown, Clock } from 'lucide-react';
import { useState } from 'react';
import { ScheduledMessageItem } from '@/chat/lazyPieces';
import { cx } from '@/core/ui/cx';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/messages';
import styles from './ScheduledMessagesBar.module.css';
import { scheduledEdits } from './scheduledEdits';

interface ScheduledMessagesBarProps {
  target: ScheduleTarget;
  items: ScheduledMessage[];
  onChanged: () => Promise<void>;
  /** Gets the text of a message that could not be posted. */
  onTakeBack?: (content: string) => void;
  /** Once the field for changing one is gone. */
  onEdited?: () => void;
}

const MAX_SHOWN_AT_ONCE = 2;
/** What is cancelled on a slow line goes late, and a press that was meant for it must not cancel the one above. */
const settleAbove = (list: Element | null) => settleMoved(list, true);

/** What waits to be posted, above the composer. */
export function ScheduledMessagesBar(props: ScheduledMessagesBarProps) {
  const { target, items, onChanged, onTakeBack, onEdited } = props;
  const [open, setOpen] = useState(false);
  const [opened, setOpened] = useState<readonly ScheduledMessage[]>([]);
  const isHere = useIsOpen();

  // Posted while it was being edited: the words that were typed since stay in sight.
  const edited = [...opened, ...scheduledEdits.in(target).map(({ message }) => message)];
  const all = [...items];
  for (const message of edited) if (!all.some(({ id }) => id === message.id)) all.push(message);
  if (all.length === 0) return null;

  const folds = all.length > MAX_SHOWN_AT_ONCE;
  // A failure must not hide behind the fold, nor may an edit be lost when another message arrives.
  const shown =
    folds && !open ? all.filter(({ id, error }) => error || edited.some((one) => one.id === id)) : all;
  return (
    <section ref={settleAbove} className={styles.bar} aria-label="Scheduled messages">
      {folds && (
        <button type="button" className={styles.toggle} aria-expanded={open} onClick={() => setOpen(!open)}>
          <Clock className="s" aria-hidden />
          {all.length} scheduled messages · {open ? 'Hide' : 'Show'}
          <ChevronDown className={cx('s', open && styles.up)} aria-hidden />
        </button>
      )}
      {shown.map((item) => (
        <ScheduledMessageItem
          key={item.id}
          target={target}
          item={item}
          onChanged={onChanged}
          onTakeBack={onTakeBack}
          // Where another bar takes the place of this one, the change goes on.
          onEdited={() => isHere() && onEdited?.()}
          onEditing={(editing) =>
            setOpened((now) => [...now.filter(({ id }) => id !== item.id), ...(editing ? [item] : [])])
          }
        />
      ))}
    </section>
  );
}
