/*
 * Lays out a notice about a friend: their face with a small icon, a label for the kind, the given
 * texts and buttons, and a way to dismiss it. It keeps no timer of its own; durationMs goes to the
 * stylesheet as --shown, for the element at the end, and the owner has to remove the toast when
 * that time is up.
 */
import { X } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { settleNotice } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import styles from './ActivityToast.module.css';

/**
 * Fixed words and icon for both kinds. Its keys form the type of the kind prop, so an entry added
 * here is accepted there as well.
 */
const KINDS = {
  buzz: { icon: '🔔', label: 'A LITTLE NUDGE', dismiss: 'Dismiss Buzz notification' },
  game: { icon: '🎮', label: 'PLAY TOGETHER', dismiss: 'Dismiss game notification' },
};

interface ActivityToastProps {
  person: PersonSummary;
  kind: keyof typeof KINDS;
  title: ReactNode;
  subtitle: string;
  /** How long it stays; its owner removes it. */
  durationMs: number;
  /**
   * Called by the X button; the toast stays until its owner stops rendering it.
   */
  onDismiss: () => void;
  /** Buttons. */
  children: ReactNode;
}

/** Something a friend does right now, with a way to join in. */
export function ActivityToast({ person, kind, title, subtitle, durationMs, ...props }: ActivityToastProps) {
  const { icon, label, dismiss } = KINDS[kind];
  return (
    <div
      ref={settleNotice}
      className={cx('float', styles.toast)}
      role="status"
      // Its words are no field: whoever presses them while writing goes on with that.
      onMouseDown={(event) => event.preventDefault()}
    >
      <span className={styles.face}>
        <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={44} />
        <i aria-hidden>{icon}</i>
      </span>
      <div className="grow">
        <small>{label}</small>
        <p>{title}</p>
        <p className={styles.more}>{subtitle}</p>
        <div className="wrap sudden">{props.children}</div>
      </div>
      <IconButton
        size="s"
        className="sudden"
        label={dismiss}
        icon={<X className="s" />}
        onClick={props.onDismiss}
      />
      <i className={styles.left} style={{ '--shown': `${durationMs}ms` } as CSSProperties} />
    </div>
  );
}
