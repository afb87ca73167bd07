/*
 * Shows an event's link in a read-only field, with a button that copies it. The link is built from
 * the event's id on each render, and the field and the copy use the same string. Focusing the
 * field selects all of it, for copying by hand.
 */
import { CalendarCheck } from 'lucide-react';
import { useRef } from 'react';
import { eventLink } from '@/core/links/eventLink';
import { Button } from '@/core/ui/Button';
import { useCopy } from '@/core/ui/hooks/useCopy';
import { WindowBody, WindowDialog, WindowHead } from '@/core/ui/window/WindowDialog';
import type { ServerEvent } from '@/core/wire/events';
import styles from './ShareEventDialog.module.css';

export function ShareEventDialog({ event, onClose }: { event: ServerEvent; onClose: () => void }) {
  const link = eventLink(event.id);
  // `copied` only changes the button's label; the link can be copied again while it is set.
  const { copied, copy } = useCopy();
  // Handed to the window as the place where focus starts, ahead of the field.
  const copyButton = useRef<HTMLButtonElement>(null);
  return (
    <WindowDialog
      title="Share event"
      mark="ev-overlay"
      widthPx={440}
      initialFocus={copyButton}
      onClose={onClose}
      className={styles.window}
    >
      <WindowHead onClose={onClose} />
      <WindowBody className={styles.body}>
        <span className={styles.badge}>
          <CalendarCheck aria-hidden />
        </span>
        <h2>All set. Now share your event!</h2>
        <p>Copy the event link below to invite people to your event.</p>
        <span className="input">
          <input readOnly value={link} aria-label="Event link" onFocus={({ target }) => target.select()} />
          <Button variant="primary" size="s" ref={copyButton} onClick={() => copy(link)}>
            {copied ? 'Copied!' : 'Copy'}
          </Button>
        </span>
      </WindowBody>
    </WindowDialog>
  );
}
