import { Phone, Users } from 'lucide-react';
import type { ReactNode } from 'react';
import { useStore } from 'zustand';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import type { TalkStoreApi } from '../controls/talkButtons';
import styles from './Dock.module.css';

interface DockProps {
  talk: TalkStoreApi;
  /** Names the whole to screen readers. */
  label: string;
  signal: ReactNode;
  state: string;
  /** Something is wrong or not there yet. */
  trouble: boolean;
  place: string;
  /** How many people are there, oneself included. */
  heads: number;
  openLabel: string;
  onOpen: () => void;
  leaveLabel: string;
  onLeave: () => void;
  /** What went wrong with a device, for as long as it is told. */
  notice?: string | null;
  tools: ReactNode;
  children?: ReactNode;
}

/** The compact form of a voice channel or call at the foot of the sidebar. */
export function Dock(props: DockProps) {
  const { label, signal, state, trouble, place, heads, notice, tools, children } = props;
  return (
    <section className={styles.dock} aria-label={label} data-trouble={trouble || undefined}>
      <div className={styles.status}>
        <OwnVoice talk={props.talk}>{signal}</OwnVoice>
        <button type="button" className={styles.open} title={props.openLabel} onClick={props.onOpen}>
          <b className="cut">{state}</b>
          <small className="cut">{place}</small>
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
      {notice && <DockNotice text={notice} />}
      <div className={styles.tools}>{tools}</div>
      {children}
    </section>
  );
}

/** Lights up while the person speaks. */
function OwnVoice({ talk, children }: { talk: TalkStoreApi; children: ReactNode }) {
  const speaking = useStore(talk, (state) => state.speaking);
  return <span className={cx(styles.voice, speaking && styles.speaking)}>{children}</span>;
}

export function DockNotice({ text }: { text: string }) {
  return (
    <p className={styles.notice} role="status">
      {text}
    </p>
  );
}
