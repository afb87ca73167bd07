/*
 * Draws a cinema ticket as inline SVG, with a second, darker one turned the other way behind it.
 * Both are cut by the same mask, so their holes and notches match, and the drawing is hidden from
 * screen readers.
 */
import { useId } from 'react';
import styles from './TicketArt.module.css';

/**
 * The heights of the holes along both short edges, from 25 to 185 in steps of 20.
 */
const HOLES = Array.from({ length: 9 }, (_, index) => 25 + index * 20);
/**
 * The thickness of the bars on the stub. They start 9.3 apart from 42 on, so the last of the 14
 * begins at 162.9, and the thickest, at 6, still leaves a gap.
 */
const BARS = [2, 5, 3, 6, 2, 4, 2, 5, 3, 6, 2, 4, 2, 5];

/** Stands where the posters will be. */
export function TicketArt() {
  // Gradient and mask are referred to by id, and ids count for the whole document. A fixed one
  // would clash if two tickets were on the page.
  const id = useId();
  // In the mask white keeps and black, the default fill, cuts away. The holes are circles of
  // radius 5 centred on the card's edges at x = 8 and x = 312, so half of each bites into the
  // paper. The two larger circles notch the top and bottom at x = 232, where the dashed tear line
  // runs.
  return (
    <svg className={styles.ticket} viewBox="0 0 320 210" aria-hidden="true">
      <defs>
        <linearGradient id={`${id}paper`} x2="0" y2="1">
          <stop stopColor="#ffe3b0" />
          <stop offset="1" stopColor="#ffb672" />
        </linearGradient>
        <mask id={`${id}punch`}>
          <rect width="320" height="210" fill="#fff" />
          {HOLES.map((y) => (
            <path
              key={y}
              d={`M3 ${y}a5 5 0 0 0 10 0 5 5 0 0 0-10 0M307 ${y}a5 5 0 0 0 10 0 5 5 0 0 0-10 0`}
            />
          ))}
          <circle cx="232" cy="8" r="12" />
          <circle cx="232" cy="202" r="12" />
        </mask>
      </defs>
      <g transform="rotate(7 160 105)" opacity=".55">
        <rect x="8" y="8" width="304" height="194" rx="14" fill="#8f2f52" mask={`url(#${id}punch)`} />
      </g>
      <g transform="rotate(-6 160 105)">
        <g mask={`url(#${id}punch)`}>
          <rect x="8" y="8" width="304" height="194" rx="14" fill={`url(#${id}paper)`} />
          <path
            d="M232 26v160"
            stroke="#7b2b45"
            strokeWidth="2.5"
            strokeDasharray="2 9"
            strokeLinecap="round"
          />
          <rect
            x="28"
            y="26"
            width="188"
            height="158"
            rx="7"
            fill="none"
            stroke="#7b2b45"
            strokeOpacity=".45"
          />
        </g>
        <g className={styles.words}>
          <text x="126" y="62" fontSize="15" letterSpacing="8" fill="#7b2b45">
            WATCH
          </text>
          <text x="122" y="103" fontSize="27" textLength="160" lengthAdjust="spacingAndGlyphs">
            YOUR NEXT
          </text>
          <text x="122" y="133" fontSize="24" textLength="168" lengthAdjust="spacingAndGlyphs">
            GREAT STORY
          </text>
        </g>
        <path
          d="M122 148l4.500 9 10 1.500-7 7 1.600 10-9.100-4.700-9.100 4.700 1.600-10-7-7 10-1.500z"
          fill="#c8404f"
        />
        {BARS.map((height, index) => (
          <rect key={index} x="252" y={42 + index * 9.3} width="36" height={height} fill="#3c1230" />
        ))}
      </g>
    </svg>
  );
}
