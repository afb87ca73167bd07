import { type RefObject, useEffect, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { useDocumentVisible } from '@/core/ui/hooks/useDocumentVisible';
import styles from './HeroBubble.module.css';
import type { BubbleAction, BubbleLine } from './heroBubbleLines';

const TURN_MS = 6000;
/** A press so soon after a line has come was meant for the button of the one before. */
const MEANT_FOR_LAST_MS = 500;
const LABELS: Record<BubbleAction, string> = { join: 'Join', room: 'Go', dm: 'Open' };

interface HeroBubbleProps {
  lines: BubbleLine[];
  /** Stands in place of the lines for a while. */
  news?: string;
  /** Kept up to date here. */
  isHovered: RefObject<boolean>;
  /** An action that cannot be done now is missing. */
  actions: Partial<Record<BubbleAction, () => void>>;
}

/** What the character says: one line after the other, unless somebody is about to press its button. */
export function HeroBubble({ lines, news, isHovered, actions }: HeroBubbleProps) {
  const [turn, setTurn] = useState(0);
  const isVisible = useDocumentVisible();
  useEffect(() => {
    if (!isVisible) return;
    const timer = setInterval(() => isHovered.current || setTurn((count) => count + 1), TURN_MS);
    return () => clearInterval(timer);
  }, [isVisible, isHovered]);

  const line = lines[turn % lines.length];
  const text = news ?? line?.text ?? '';
  const act = news || !line?.action ? undefined : actions[line.action];
  const shownAt = useRef(0);
  useEffect(() => {
    if (text) shownAt.current = performance.now();
  }, [text]);
  return (
    // The same is on the page below, where nothing changes while it is read out.
    <div
      className={styles.bubble}
      aria-hidden
      onPointerEnter={() => {
        isHovered.current = true;
      }}
      onPointerLeave={() => {
        isHovered.current = false;
      }}
    >
      <p key={text} className={styles.text}>
        {text}
      </p>
      {act && line?.action && (
        <Button
          size="s"
          tabIndex={-1}
          className={styles.act}
          onClick={() => performance.now() - shownAt.current > MEANT_FOR_LAST_MS && act()}
        >
          {LABELS[line.action]}
        </Button>
      )}
    </div>
  );
}
