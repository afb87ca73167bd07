import type { ReactNode } from 'react';
import { useHint } from '../controls/useHint';
import { useVoiceStore } from '../voiceStore';
import styles from './VoiceView.module.css';

/** What the person is told: by the store, else by the view itself for a while. */
export function useVoiceStatus() {
  const notice = useVoiceStore((state) => state.notice);
  const [hint, showHint] = useHint();
  return [notice ?? hint, showHint] as const;
}

export function VoiceStatus({ text, children }: { text?: string; children: ReactNode }) {
  return (
    <div className={styles.status}>
      {/* There before its first text, or screen readers would not tell of that. */}
      <p role="status">{text}</p>
      {children}
    </div>
  );
}
