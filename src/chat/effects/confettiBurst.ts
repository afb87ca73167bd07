/*
 * Scatters 18 pieces from one point by handing each a random direction, distance, spin and delay
 * as custom properties, and leaves their removal to `removeAfterAnimation`.
 */
import styles from './confettiBurst.module.css';
import { removeAfterAnimation } from './removeAfterAnimation';

const CONFETTI_COLORS = [
  '#6d5cff',
  '#3bc9e2',
  '#3ba55d',
  '#e2a23b',
  '#e23b9a',
  '#e23b3b',
  '#ffffff',
] as const;
const PIECES = 18;

/** Throws confetti from a point of the window. */
export function confettiBurst(x: number, y: number): void {
  for (let i = 0; i < PIECES; i++) {
    const angle = Math.random() * 2 * Math.PI;
    const distancePx = 55 + Math.random() * 90;
    const piece = document.createElement('span');
    piece.className = styles.piece ?? '';
    piece.setAttribute('aria-hidden', 'true');
    piece.style.left = `${x}px`;
    piece.style.top = `${y}px`;
    // Goes round the seven colours: 18 pieces use each twice and the first four a third time.
    piece.style.background = CONFETTI_COLORS[i % CONFETTI_COLORS.length] ?? '';
    // At distance 100, an angle of 0 gives 100px across and -50px down, and a quarter turn gives 0
    // and 50px.
    piece.style.setProperty('--dx', `${distancePx * Math.cos(angle)}px`);
    // Upwards, so that the burst leans against its fall.
    piece.style.setProperty('--dy', `${distancePx * Math.sin(angle) - 50}px`);
    piece.style.setProperty('--spin', `${Math.random() * 720 - 360}deg`);
    piece.style.setProperty('--delay', `${Math.random() * 60}ms`);
    document.body.append(piece);
    removeAfterAnimation(piece, 1400);
  }
}
