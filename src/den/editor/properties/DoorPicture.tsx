/*
 * Draws a small picture of a doorway for a given door style. The wall is painted first with an
 * opening from x 13 to 35 and y 6 to 40, and the door found in DOORS goes over it. A style without
 * an entry leaves the opening empty.
 */
import type { ReactNode } from 'react';

/**
 * One knob on each side of the middle line at x 24, so they suit a door with two leaves.
 */
const KNOBS = (
  <g fill="#f0cf7a">
    <circle cx="21" cy="24" r="1" />
    <circle cx="27" cy="24" r="1" />
  </g>
);

/**
 * Keyed by door style and drawn in the 48 by 42 view box, so new doors should fit the same
 * opening. The sliding door runs from 4 to 24 on purpose: it covers half the opening and overlaps
 * the wall beside it.
 */
const DOORS: Readonly<Record<string, ReactNode>> = {
  wood: (
    <>
      <path d="M13 6h22v34H13z" fill="#8a5f3c" />
      <path d="M17 10h14v10H17zM17 24h14v12H17z" fill="none" stroke="#5a3b26" strokeWidth="1.5" />
    </>
  ),
  glass: (
    <>
      <path d="M13 6h22v34H13z" fill="#252a31" />
      <path d="M16 9h16v28H16z" fill="#a8d8e6" />
      <path d="M24 9v28M16 23h16" stroke="#252a31" />
    </>
  ),
  double: (
    <>
      <path d="M13 6h22v34H13z" fill="#8a5f3c" />
      <path d="M24 6v34" stroke="#5a3b26" strokeWidth="2" />
      {KNOBS}
    </>
  ),
  sliding: (
    <>
      <path d="M4 6h20v34H4z" fill="#8a5f3c" />
      <path d="M3 6h34" stroke="#3a2a20" strokeWidth="2" />
      <path d="M9 6v34M14 6v34M19 6v34" stroke="#5a3b26" />
    </>
  ),
  curtain: (
    <path d="M13 6h22q-2 18-2 34h-4q-1-14-5-30-4 16-5 30h-4q0-16-2-34z" fill="#efe1c6" stroke="#c9b48a" />
  ),
};

/** A doorway in a piece of wall, with its door. */
export const DoorPicture = ({ style }: { style: string }) => (
  <svg viewBox="0 0 48 42" aria-hidden="true">
    <path d="M2 40V2h44v38H35V6H13v34z" fill="#7a5f4a" />
    {DOORS[style]}
  </svg>
);
