/*
 * Draws seated figures as SVG fragments. `Seated` supplies legs, torso and neck, then renders its
 * children last inside the breathing group, so a figure's arms and head lie over the torso and
 * move with it. `Listener` hands in its arms and head that way and puts `Cheeks` on the face. No
 * component here opens an `svg` element, so the caller has to provide one with the right canvas.
 */
import type { ReactNode } from 'react';
import styles from './AuthScene.module.css';

// People drawn for the scenes beside the card, on a canvas of 240 by 300 units.

export interface Colours {
  neck: string;
  /** From the lit to the shaded side. */
  top: [string, string];
  /**
   * The first colour is the right-hand end of the gradient; the second also paints the rear leg
   * flat.
   */
  trousers: [string, string];
}

/** Crossed legs and an upper body; arms and head are the figure's own. */
export function Seated({ id, colours, children }: { id: string; colours: Colours; children: ReactNode }) {
  // `id` goes into both gradient ids, and `url(#…)` looks them up in the whole document: two
  // figures on one page need different ids, or one may be filled with the other's colours.
  const { neck, top, trousers } = colours;
  return (
    <>
      <defs>
        <linearGradient id={`scene-top-${id}`} x1="1" y1="0" x2="0" y2="1">
          <stop offset="0" stopColor={top[0]} />
          <stop offset="1" stopColor={top[1]} />
        </linearGradient>
        <linearGradient id={`scene-legs-${id}`} x1="1" y1="0" x2="0" y2="0">
          <stop offset="0" stopColor={trousers[0]} />
          <stop offset="1" stopColor={trousers[1]} />
        </linearGradient>
      </defs>
      <g fill="none" strokeLinecap="round" strokeLinejoin="round">
        <path d="M144 236Q196 232 196 252Q186 266 96 270" stroke={trousers[1]} strokeWidth="30" />
        <path d="M92 271l-10 1" stroke="#e2c5c0" strokeWidth="21" />
        <path d="M96 236Q44 232 44 252Q56 268 146 270" stroke="#00000038" strokeWidth="35" />
        <path d="M96 236Q44 232 44 252Q56 268 146 270" stroke={`url(#scene-legs-${id})`} strokeWidth="30" />
        <path d="M152 271l11 1" stroke="#fff0e2" strokeWidth="22" />
      </g>
      <g className={styles.breathe}>
        <path
          d="M72 246Q62 176 86 156Q102 146 120 146T154 156Q178 176 168 246Q120 258 72 246z"
          fill={`url(#scene-top-${id})`}
        />
        <path d="M108 128h24v22q-12 12-24 0z" fill={neck} />
        {children}
      </g>
    </>
  );
}

/**
 * The circles at x 99 and 143 fit a head centred near x 120, as in `Listener`.
 */
export function Cheeks() {
  return (
    <g fill="#f0705f" opacity=".35">
      <circle cx="99" cy="113" r="6" />
      <circle cx="143" cy="113" r="6" />
    </g>
  );
}

/** Wears headphones. */
export function Listener({ id, top }: { id: string; top: Colours['top'] }) {
  const skin = '#f0b490';
  // The sleeves reuse the two top colours flat, shaded on the left and lit on the right, to agree
  // with the gradient in `Seated`.
  const colours: Colours = {
    neck: '#d98f74',
    top,
    trousers: ['#4b3a86', '#2c2154'],
  };
  // SVG paints in document order: back hair, face, fringe, features, then the headphones on top.
  return (
    <Seated id={id} colours={colours}>
      <g fill="none" strokeLinecap="round">
        <path d="M82 174Q52 204 74 234" stroke={top[1]} strokeWidth="24" />
        <path d="M76 236l14 6" stroke={skin} strokeWidth="17" />
        <path d="M158 174Q190 204 166 234" stroke={top[0]} strokeWidth="24" />
        <path d="M164 236l-14 6" stroke={skin} strokeWidth="17" />
      </g>
      <g className={styles.nod}>
        <path d="M80 98Q74 48 120 48T160 98Q160 74 144 68Q112 78 92 70Q84 82 80 98z" fill="#2a1736" />
        <path d="M86 92Q86 62 120 62T154 92Q154 136 120 136T86 92z" fill={skin} />
        <path d="M84 92Q80 58 108 54Q150 46 156 84Q142 84 134 70Q112 90 84 92z" fill="#2a1736" />
        <g stroke="#3a1c30" strokeWidth="3" strokeLinecap="round" fill="none">
          <path className={styles.blink} d="M100 102q5 4 10 0M130 102q5 4 10 0" />
          <path d="M113 118q8 7 16 0" />
        </g>
        <Cheeks />
        <path
          d="M82 98Q76 44 120 44T158 98"
          fill="none"
          stroke="#fff0e2"
          strokeWidth="8"
          strokeLinecap="round"
        />
        <g fill="var(--accent)">
          <rect x="71" y="86" width="18" height="32" rx="9" />
          <rect x="151" y="86" width="18" height="32" rx="9" />
        </g>
      </g>
    </Seated>
  );
}
