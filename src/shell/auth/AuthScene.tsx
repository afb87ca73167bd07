/*
 * Draws a seated figure for either side of the card, with a glow, an orbit and a caption. One
 * component serves both sides: `side` picks the figure, the tilt and the wording, and the right
 * figure is flipped as a whole. `Caller` hands its colours, arms, phone and head to `Seated`,
 * which it is built on.
 */
import { cx } from '@/core/ui/cx';
import styles from './AuthScene.module.css';
import { Cheeks, type Colours, Listener, Seated } from './drawnPeople';

type Side = 'left' | 'right';

/** One of the two people beside the sign-in card: decoration only. */
export function AuthScene({ side }: { side: Side }) {
  const left = side === 'left';
  // Both scenes stand in one document, so the gradient's id carries the side; with a shared id,
  // both circles would refer to the first gradient. The figure's x becomes 18 + 1.1x on the left
  // and 282 − 1.1x on the right, so x = 120 lands on 150, the middle of the view box, in both.
  return (
    <figure className={cx(styles.scene, !left && styles.right)} aria-hidden="true">
      <svg viewBox="0 0 300 420" role="presentation">
        <defs>
          <radialGradient id={`scene-aura-${side}`}>
            <stop offset="0" stopColor="var(--accent)" stopOpacity=".34" />
            <stop offset="1" stopColor="var(--accent)" stopOpacity="0" />
          </radialGradient>
        </defs>
        <circle cx="150" cy="200" r="170" fill={`url(#scene-aura-${side})`} />
        <g transform={`rotate(${left ? -16 : 16} 150 226)`}>
          <ellipse className={styles.orbit} cx="150" cy="226" rx="146" ry="46" />
        </g>
        <circle cx={left ? 286 : 14} cy="188" r="5" fill="var(--accent)" />
        <ellipse cx="150" cy="364" rx="112" ry="13" fill="var(--shadow-color)" opacity=".35" />
        <g transform={left ? 'translate(18 62) scale(1.1)' : 'translate(282 62) scale(-1.1 1.1)'}>
          {left ? <Listener id="left" top={['#ff9a68', '#b23e62']} /> : <Caller />}
        </g>
      </svg>
      <figcaption>{left ? 'TUNE IN.' : 'STAY CONNECTED.'}</figcaption>
    </figure>
  );
}

/** Holds a phone and glances at it. */
function Caller() {
  const skin = '#b97a58';
  // The sleeves below repeat the two `top` colours as literals, so a change here has to be made
  // there too.
  const colours: Colours = {
    neck: '#96593d',
    top: ['#f6c978', '#b8692f'],
    trousers: ['#2f7c84', '#1a4a58'],
  };
  // SVG paints in order, so the order makes the depth: the phone lies over the sleeve and the hand
  // over the phone, which makes it look held. The face covers the hair behind it, and the fringe
  // comes after the face.
  return (
    <Seated id="right" colours={colours}>
      <g fill="none" strokeLinecap="round">
        <path d="M82 174Q52 204 76 232" stroke="#b8692f" strokeWidth="24" />
        <path d="M78 234l14 7" stroke={skin} strokeWidth="17" />
      </g>
      <g className={styles.lift}>
        <path
          d="M158 174Q196 214 170 214Q160 212 158 196"
          fill="none"
          stroke="#f6c978"
          strokeWidth="23"
          strokeLinecap="round"
          strokeLinejoin="round"
        />
        <g transform="rotate(-8 151 181)">
          <rect x="138" y="158" width="27" height="46" rx="6" fill="#1d1030" />
          <rect x="141" y="162" width="21" height="37" rx="3" fill="#ffe0b8" />
        </g>
        <path d="M160 192l-6 3" stroke={skin} strokeWidth="15" strokeLinecap="round" />
      </g>
      <g className={styles.glance}>
        <circle cx="104" cy="40" r="18" fill="#1d1030" />
        <path d="M80 116Q68 50 120 50T160 116z" fill="#1d1030" />
        <path d="M86 92Q86 62 120 62T154 92Q154 136 120 136T86 92z" fill={skin} />
        <path
          d="M84 100Q82 60 118 58Q156 58 156 100Q148 92 140 74Q118 92 96 84Q88 90 84 100z"
          fill="#1d1030"
        />
        <g stroke="#3a1c30" strokeWidth="3" strokeLinecap="round" fill="none">
          <path className={styles.blink} d="M104 101v2M134 101v2" strokeWidth="3.5" />
          <path d="M113 118q8 7 16 0" />
        </g>
        <Cheeks />
      </g>
    </Seated>
  );
}
