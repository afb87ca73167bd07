/*
 * Lays out an invitation as a labelled card with one control, and fills it in for rooms. Where
 * rooms are available, the button works only if there is an `onEnter`; elsewhere a disabled one
 * names the desktop app.
 */
import type { ReactNode } from 'react';
import { densAvailable } from '@/core/rooms/roomStore';
import { Button } from '@/core/ui/Button';
import styles from './InviteCard.module.css';

interface InviteCardProps {
  /**
   * Hidden from screen readers, so what it tells has to be in the name or note too.
   */
  picture: ReactNode;
  name: string;
  note: string;
  /** Its one button. */
  children: ReactNode;
}

/** An invitation to a place, within a conversation. */
export function InviteCard({ picture, name, note, children }: InviteCardProps) {
  return (
    <section className={styles.card} aria-label={name}>
      <span className={styles.picture} aria-hidden>
        {picture}
      </span>
      <span className="two grow">
        <b className="cut">{name}</b>
        <small>{note}</small>
      </span>
      {children}
    </section>
  );
}

interface DenInviteCardProps {
  /**
   * Null, missing and empty all become 'A cosy den', as `||` replaces an empty string as well.
   */
  name?: string | null;
  action: string;
  /** Missing when it leads nowhere. */
  onEnter?: () => void;
}

/** An invitation into somebody's room. */
export function DenInviteCard({ name, action, onEnter }: DenInviteCardProps) {
  return (
    <InviteCard picture="🏡" name={name || 'A cosy den'} note="The owner approves each visit to their room">
      {densAvailable ? (
        <Button variant="primary" disabled={!onEnter} onClick={onEnter}>
          {action}
        </Button>
      ) : (
        <Button disabled title="Rooms are available on the desktop app">
          Open on desktop
        </Button>
      )}
    </InviteCard>
  );
}
