/*
 * Animates a number by writing the span's text directly, without React state. Each new value
 * starts from the number on screen, so a change in the middle of a run carries on from there.
 */
import { useEffect, useRef } from 'react';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { replay } from '@/core/ui/replay';
import styles from './CountUpNumber.module.css';

const COUNT_MS = 700;

/** Runs up to its value, and gives its surroundings a little pop when that changes later. */
export function CountUpNumber({ value }: { value: number }) {
  const element = useRef<HTMLSpanElement>(null);
  const shown = useRef(0);
  const former = useRef(0);

  useEffect(() => {
    const node = element.current;
    if (!node) return;
    const show = (next: number) => {
      shown.current = next;
      node.textContent = String(next);
    };
    const from = shown.current;
    const changed = former.current !== value;
    // A former value of 0 counts as not loaded yet, so the first real number does not pop.
    if (changed && former.current !== 0 && node.parentElement) replay(node.parentElement, styles.pop ?? '');
    former.current = value;
    // Hidden pages get no animation frames, so the value is set at once.
    if (from === value || document.hidden || isReducedMotion()) {
      show(value);
      return;
    }
    const startedAt = performance.now();
    let frame = requestAnimationFrame(function step(now) {
      const share = Math.min(1, Math.max(0, now - startedAt) / COUNT_MS);
      // Fast at first, then slower: from 0 to 100, half the time already shows 88.
      show(Math.round(from + (value - from) * (1 - (1 - share) ** 3)));
      if (share < 1) frame = requestAnimationFrame(step);
    });
    return () => cancelAnimationFrame(frame);
  }, [value]);

  return <span ref={element}>0</span>;
}
