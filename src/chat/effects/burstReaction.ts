/*
 * Puts five copies of an emoji on the page around the middle of an anchor, varied in place, size
 * and delay, and leaves their removal to `removeAfterAnimation`. Party emoji also set off confetti
 * from the same point.
 */
import styles from './burstReaction.module.css';
import { confettiBurst } from './confettiBurst';
import { removeAfterAnimation } from './removeAfterAnimation';

const PARTY_EMOJI: readonly string[] = ['🎉', '🎊'];
const COPIES = 5;

/** Lets an emoji rise from the control that added it as a reaction. */
export function burstReaction(emoji: string, anchor: Element | null | undefined): void {
  if (!emoji || !anchor) return;
  const bounds = anchor.getBoundingClientRect();
  const x = bounds.left + bounds.width / 2;
  const y = bounds.top + bounds.height / 2;
  for (let i = 0; i < COPIES; i++) {
    const copy = document.createElement('span');
    copy.className = styles.emoji ?? '';
    copy.setAttribute('aria-hidden', 'true');
    copy.textContent = emoji;
    copy.style.left = `${x - 18 + Math.random() * 36}px`;
    copy.style.top = `${y}px`;
    copy.style.fontSize = `${18 + Math.random() * 16}px`;
    // The last copy gets 4 × 35 = 140 ms; delay and animation together have to fit into the 1300
    // ms below, or the copy is cut off.
    copy.style.setProperty('--delay', `${i * 35}ms`);
    document.body.append(copy);
    removeAfterAnimation(copy, 1300);
  }
  if (PARTY_EMOJI.includes(emoji)) confettiBurst(x, y);
}
