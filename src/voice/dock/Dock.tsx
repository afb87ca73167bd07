import { Phone, Users } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { isOwnDoing, settleMoved, settlePlace } from '@/core/ui/settleMoved';
import { settleShifted } from '../controls/settleShifted';
import type { TalkStoreApi } from '../controls/talkButtons';
import styles from './Dock.module.css';

/**
 * What its music bot plays comes and goes at its foot, and all the rest moves. Where it goes as a whole, by what others
 * or another device do, a tap on "Disconnect" would mute or join the channel that is there then.
 */
function settleAbove(dock: Element | null) {
  if (!dock) return;
  const stop = settleMoved(dock, true);
  return () => {
    stop?.();
    if (isOwnDoing()) return;
    const place = dock.getBoundingClientRect();
    // Between Home and a server, which a slow device shows late, another copy of it takes over in the same moment.
    const copy = `section[aria-label="${dock.getAttribute('aria-label')}"]`;
    queueMicrotask(() => document.querySelector(copy) || settlePlace(place));
  };
}

interface DockProps {
  /** Names the whole to screen readers. */
  label: string;
  /** Something is wrong or not there yet. */
  trouble: boolean;
  /** From top to bottom: the line that tells how it goes, what went wrong with a device, and the tools. */
  children: ReactNode;
}

/** The compact form of a voice channel or call at the foot of the sidebar. */
export function Dock({ label, trouble, children }: DockProps) {
  return (
    <section
      ref={settleAbove}
      data-closable
      className={styles.dock}
      aria-label={label}
      data-trouble={trouble || undefined}
    >
      {children}
    </section>
  );
}

interface DockStatusProps {
  talk: TalkStoreApi;
  signal: ReactNode;
  state: string;
  place: string;
  /** How many people are there, oneself included. */
  heads: number;
  openLabel: string;
  onOpen: () => void;
  leaveLabel: string;
  onLeave: () => void;
}

/** Where the person is and how the connection does, with the ways in and out. */
export function DockStatus(props: DockStatusProps) {
  const { heads } = props;
  return (
    <div className={styles.status}>
      <OwnVoice talk={props.talk}>{props.signal}</OwnVoice>
      <button type="button" className={styles.open} title={props.openLabel} onClick={props.onOpen}>
        <b className="cut">{props.state}</b>
        <small className="cut">{props.place}</small>
      </button>
      <span className={styles.heads} title={`${heads} here`}>
        <Users className="s" aria-hidden />
        <span className="num">{heads}</span>
      </span>
      <IconButton
        className={styles.leave}
        label={props.leaveLabel}
        icon={<Phone />}
        danger
        size="s"
        onClick={props.onLeave}
      />
    </div>
  );
}

/** Lights up while the person speaks. */
function OwnVoice({ talk, children }: { talk: TalkStoreApi; children: ReactNode }) {
  const speaking = useStore(talk, (state) => state.speaking);
  return <span className={cx(styles.voice, speaking && styles.speaking)}>{children}</span>;
}

export function DockTools({ children }: { children: ReactNode }) {
  return (
    <div ref={settleShifted} className={styles.tools}>
      {children}
    </div>
  );
}

export function DockNotice({ text }: { text: string }) {
  return (
    <p className={styles.notice} role="status">
      {text}
    </p>
  );
}
