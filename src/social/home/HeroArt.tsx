/*
 * Draws the two pictures of the greeting as plain SVG, without props or state. Both are hidden
 * from screen readers, and in both the order of the shapes matters, as later ones cover earlier
 * ones.
 */
import { Listener } from '@/core/ui/drawnPeople';

/** The sky behind the greeting. */
export function HeroSky() {
  // `slice` fills the whole box and cuts off what is too much, while `xMaxYMid` holds on to the
  // right edge. In a narrow box the stars on the left go first and the glow around x 778 stays
  // longest.
  return (
    <svg className="sky" viewBox="0 0 1000 232" preserveAspectRatio="xMaxYMid slice" aria-hidden>
      <circle cx="778" cy="120" r="150" fill="#ffd9a0" opacity=".14" />
      <circle cx="778" cy="120" r="104" fill="#ffd9a0" opacity=".24" />
      <g fill="#fff">
        <circle cx="420" cy="30" r="1.5" />
        <circle cx="350" cy="64" r="1" />
        <circle cx="510" cy="52" r="1.2" />
        <circle cx="610" cy="24" r="1.4" />
        <circle cx="280" cy="24" r="1" />
        <circle cx="470" cy="98" r="1" />
      </g>
      <path d="M380 232c80-50 140-46 220-22s120-26 200-20 120 20 200 6v36z" fill="#5a2349" opacity=".6" />
      <path d="M560 232c90-30 180-40 260-30s120 6 180-6v36z" fill="#35173a" />
    </svg>
  );
}

/** Somebody at ease, with music. */
export function HeroFigure() {
  // The view begins at y 34 and ends at 298, not at 0. The listener comes last, so as to be in
  // front of the ellipses.
  return (
    <svg className="hero-figure" viewBox="0 34 240 264" aria-hidden>
      <path d="M14 272q106 52 212 0l-30 18q-76 22-152 0z" fill="#4a2438" />
      <ellipse cx="120" cy="270" rx="108" ry="17" fill="#8fae6c" />
      <ellipse cx="120" cy="268" rx="82" ry="10" fill="#5f7d4f" />
      <Listener id="hero" top={['#ffd08a', '#e0704f']} />
    </svg>
  );
}
