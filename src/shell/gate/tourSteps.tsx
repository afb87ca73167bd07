/*
 * Holds the words and pictures of the welcome tour, in the order in which they are shown. Each
 * picture is a component that WelcomeTour renders with the visitor's name; Character prints that
 * name and the others do without it. The scenes are inline SVG, in which later shapes cover
 * earlier ones, so the order of the elements matters as much as their numbers. Theme variables
 * such as --accent let much of the artwork follow the chosen look, while the fixed colours stay
 * the same in every theme.
 */
import type { ComponentType } from 'react';
import { ProductLogo } from '@/core/ui/ProductLogo';
import styles from './tourSteps.module.css';

interface TourStep {
  title: string;
  body: string;
  /**
   * A component and not a finished element, because the name is known only when the tour is drawn.
   * One that takes no props fits this type too.
   */
  Picture: ComponentType<{ name: string }>;
}

/**
 * The length of this list sets the step count and the progress bar, so a step can be added or
 * moved here alone. It names Character, VideoCall, Room and Places before they are declared, which
 * works because function declarations are hoisted; as const arrows they would throw while the
 * module loads.
 */
export const TOUR_STEPS: TourStep[] = [
  {
    title: 'Welcome to Velmora',
    body: 'Your private, invite-only hangout for a small circle of friends. No ads, no tracking, no noise.',
    Picture: () => <ProductLogo size={96} />,
  },
  {
    title: 'This is your character',
    body: 'It stands on stage in servers you join and walks around 3D rooms. Dress it up any time in Settings, 3D Character.',
    Picture: Character,
  },
  {
    title: 'Talk, call and share',
    body: 'Text channels with reactions, threads and voice messages. Jump into voice, turn on your camera or share your screen.',
    Picture: VideoCall,
  },
  {
    title: 'Your own room',
    body: 'Decorate My Room, then send its link to a friend. You approve each visit at the door.',
    Picture: Room,
  },
  {
    title: 'Servers and your look',
    body: 'Create a server, invite the friends you choose and give them roles. Pick a theme and accent, and lighter effects in Settings, Performance.',
    Picture: Places,
  },
];

/**
 * Shared by Character and the first tile of VideoCall, so that the same person appears in both.
 * They stand below TOUR_STEPS, but are read only when a picture renders.
 */
const SKIN = '#f0b490';
const HAIR = '#2a1736';

function Character({ name }: { name: string }) {
  return (
    <div className={styles.character}>
      <svg viewBox="0 0 120 168" width="120" height="168" aria-hidden="true">
        <ellipse cx="60" cy="160" rx="40" ry="6" fill="var(--shadow-color)" opacity=".4" />
        <g fill="none" strokeLinecap="round">
          <path d="M50 112v40M70 112v40" stroke="#3b2d6e" strokeWidth="15" />
          <path d="M48 156h-4M72 156h4" stroke="#fff0e2" strokeWidth="9" />
          <path d="M39 72Q24 88 30 106M81 72Q96 88 90 106" stroke="var(--accent)" strokeWidth="12" />
          <path d="M31 110v1M89 110v1" stroke={SKIN} strokeWidth="11" />
        </g>
        <path d="M38 76q0-14 14-14h16q14 0 14 14v36q0 8-8 8H46q-8 0-8-8z" fill="var(--accent)" />
        <path d="M53 56h14v8q-7 7-14 0z" fill="#d98f74" />
        <path d="M38 36q0-20 22-20t22 20q0 26-22 26T38 36z" fill={SKIN} />
        <path d="M36 40Q32 10 60 10t24 30q-4-10-12-16-16 10-30 6-4 4-6 10z" fill={HAIR} />
        <path
          d="M51 41v2M69 41v2M55 50q5 5 10 0"
          fill="none"
          stroke="#3a1c30"
          strokeWidth="2.6"
          strokeLinecap="round"
        />
      </svg>
      <b className="cut">{name}</b>
    </div>
  );
}

/** A lit room with its door ajar. */
function Room() {
  // The back wall ends at y 138, where the floor begins. The doorway is a bright rectangle from x
  // 228 to 272; the door leaf, painted over it, reaches only to 256, which leaves 16 units of
  // light. Its free edge ends at y 150, 6 below the hinged edge at 144, so it seems to swing
  // towards the viewer. Moving the doorway means moving the leaf and its handle as well.
  return (
    <svg viewBox="0 0 300 176" width="300" height="176" aria-hidden="true">
      <rect
        x="14"
        y="6"
        width="272"
        height="132"
        rx="14"
        fill="color-mix(in oklab, #6a5acd 34%, var(--bg-panel))"
      />
      <path
        d="M14 138h272l14 26q2 8-8 8H8q-10 0-8-8z"
        fill="color-mix(in oklab, #a8663f 62%, var(--bg-panel))"
      />
      <ellipse cx="128" cy="155" rx="84" ry="9" fill="var(--accent)" opacity=".45" />

      <rect x="36" y="26" width="66" height="58" rx="8" fill="#241a47" stroke="#e9cfae" strokeWidth="5" />
      <circle cx="82" cy="43" r="8" fill="#ffe9ba" />
      <path d="M39 81q14-22 28-12t32-8v20z" fill="#4a3a86" />
      <path d="M69 27v56" stroke="#e9cfae" strokeWidth="4" />

      <path d="M124 34h56M124 34v5M180 34v5" stroke="#e9cfae" strokeWidth="5" strokeLinecap="round" />
      <path d="M130 31V15h8v16M141 31V11h7v20M151 31V17h9v14" fill="#3cc4d6" />
      <circle cx="171" cy="24" r="7" fill="var(--accent)" />

      <g fill="var(--accent)">
        <rect x="62" y="92" width="112" height="42" rx="16" />
        <rect x="50" y="108" width="28" height="40" rx="12" />
        <rect x="158" y="108" width="28" height="40" rx="12" />
      </g>
      <rect x="74" y="118" width="88" height="24" rx="8" fill="#fff" opacity=".22" />
      <rect x="88" y="100" width="26" height="24" rx="7" fill="#ffd27e" transform="rotate(-10 101 112)" />

      <path d="M204 148V72" stroke="#e9cfae" strokeWidth="4" strokeLinecap="round" />
      <circle cx="204" cy="68" r="34" fill="#ffd27e" opacity=".2" />
      <path d="M192 76l5-20h14l5 20z" fill="#ffe9ba" />

      <rect x="228" y="46" width="44" height="98" rx="4" fill="#ffe0a6" />
      <path d="M228 46l28 8v96l-28-6z" fill="#8a4a3a" />
      <circle cx="250" cy="102" r="3" fill="#ffd27e" />
    </svg>
  );
}

function VideoCall() {
  // Two tiles of 146 with a gap of 8 fill the width: 146 + 8 + 146 = 300, hence the second x of
  // 154. They end at y 116, and the bar of buttons starts 8 below, at 124. The buttons sit on its
  // middle line, 124 + 20 = 144, and 38 apart around the centre at 150.
  return (
    <svg viewBox="0 0 300 168" width="300" height="168" aria-hidden="true">
      <VideoTile x={0} colour="var(--accent)" skin={SKIN} hair={HAIR} />
      <VideoTile x={154} colour="#3cc4d6" skin="#b97a58" hair="#1d1030" />
      <rect x="86" y="124" width="128" height="40" rx="20" fill="var(--surface-float)" />
      <g transform="translate(112 144)">
        <circle r="13" fill="var(--success)" />
        <rect x="-2.5" y="-7" width="5" height="9" rx="2.5" fill="var(--surface-float)" />
        <path d="M-5 0a5 5 0 0 0 10 0M0 5v3" fill="none" stroke="var(--surface-float)" strokeWidth="1.6" />
      </g>
      <g transform="translate(150 144)">
        <circle r="13" fill="var(--text-dim)" />
        <path d="M-7-4h9v8h-9zM4-1l4-3v8l-4-3z" fill="var(--surface-float)" />
      </g>
      <g transform="translate(188 144)">
        <circle r="13" fill="var(--danger-fill)" />
        <path d="M-7 2q7-6 14 0" fill="none" stroke="#fff" strokeWidth="4" strokeLinecap="round" />
      </g>
    </svg>
  );
}

function VideoTile({ x, colour, skin, hair }: { x: number; colour: string; skin: string; hair: string }) {
  // An id counts for the whole page, so it carries x: tour-tile-0 and tour-tile-154. Two tiles
  // with the same x would share one id.
  const clip = `tour-tile-${x}`;
  // Everything inside is drawn as if the tile began at 0, 0; the group moves it into place, 4 from
  // the top. The shoulders run down to y 124 and the tile ends at 112, so the clip cuts them off
  // and rounds the corners of the background too.
  return (
    <g transform={`translate(${x} 4)`}>
      <clipPath id={clip}>
        <rect width="146" height="112" rx="14" />
      </clipPath>
      <g clipPath={`url(#${clip})`}>
        <rect width="146" height="112" fill={`color-mix(in oklab, ${colour} 34%, var(--bg-panel))`} />
        <path d="M26 124q0-38 47-38t47 38z" fill={colour} />
        <path d="M65 74h16v12q-8 8-16 0z" fill={skin} filter="brightness(.86)" />
        <path d="M49 50q0-24 24-24t24 24q0 30-24 30T49 50z" fill={skin} />
        <path d="M47 54q-5-34 26-34t26 34q-5-12-13-18-17 11-32 7-4 4-7 11z" fill={hair} />
        <path
          d="M64 55v2M82 55v2M67 65q6 5 12 0"
          fill="none"
          stroke="#3a1c30"
          strokeWidth="2.6"
          strokeLinecap="round"
        />
      </g>
    </g>
  );
}

function Places() {
  // A narrow rail and a wide panel, 48 + 8 + 204 = 260 across. The squares of 28 start at x 10,
  // which centres them in the rail, above the dot at 24. In the panel, short accent lines stand
  // for headings and longer pale ones for text.
  return (
    <svg viewBox="0 0 260 160" width="260" height="160" aria-hidden="true">
      <rect width="48" height="160" rx="14" fill="var(--bg-rail)" stroke="var(--hairline)" />
      <rect x="10" y="14" width="28" height="28" rx="9" fill="var(--accent)" />
      <rect x="10" y="52" width="28" height="28" rx="9" fill="#6a5acd" />
      <circle cx="24" cy="140" r="7" fill="var(--online)" />
      <rect x="56" width="204" height="160" rx="14" fill="var(--surface-float)" stroke="var(--hairline)" />
      <g strokeWidth="8" strokeLinecap="round">
        <path d="M76 28h64" stroke="var(--accent)" />
        <path d="M76 54h150M76 74h112" stroke="var(--wash-3)" />
        <path d="M76 104h48" stroke="var(--accent)" />
        <path d="M76 130h132" stroke="var(--wash-3)" />
      </g>
    </svg>
  );
}
