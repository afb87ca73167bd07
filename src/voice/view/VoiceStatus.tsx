import { type ReactNode, useEffect, useState } from 'react';
import { useVoiceStore } from '../voiceStore';
import styles from './VoiceView.module.css';

const SHOWN_MS = 6000;

/** What the person is told: by the store, else by the view itself for a while. */
export function useVoiceStatus() {
  const notice = useVoiceStore((state) => state.notice);
  // An object, so that the same text shown again stays for its whole time.
  const [hint, setHint] = useState<{ text: string }>();
  useEffect(() => {
    if (!hint) return;
    const timer = setTimeout(() => setHint(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [hint]);
  return [notice ?? hint?.text, (text: string) => setHint({ text })] as const;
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
