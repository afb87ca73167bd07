import type { ReactNode } from 'react';
import './AuthScene.css';

type Side = 'left' | 'right';

/** One of the two people beside the sign-in card: decoration only. */
export function AuthScene({ side }: { side: Side }) {
  const left = side === 'left';
  return (
    <figure className={`scene scene-${side}`} aria-hidden="true">
      <svg viewBox="0 0 300 420" role="presentation">
        <defs>
          <radialGradient id={`scene-aura-${side}`}>
            <stop offset="0" stopColor="var(--accent)" stopOpacity=".34" />
            <stop offset="1" stopColor="var(--accent)" stopOpacity="0" />
          </radialGradient>
        </defs>
        <circle className="scene-aura" cx="150" cy="200" r="170" fill={`url(#scene-aura-${side})`} />
        <g transform={`rotate(${left ? -16 : 16} 150 226)`}>
          <ellipse className="scene-orbit" cx="150" cy="226" rx="146" ry="46" />
        </g>
        <circle cx={left ? 286 : 14} cy="188" r="5" fill="var(--accent)" />
        <ellipse cx="150" cy="364" rx="112" ry="13" fill="var(--shadow-color)" opacity=".35" />
        <g transform={left ? 'translate(18 62) scale(1.1)' : 'translate(282 62) scale(-1.1 1.1)'}>
          {left ? <Listener /> : <Caller />}
        </g>
      </svg>
      <figcaption>{left ? 'TUNE IN.' : 'STAY CONNECTED.'}</figcaption>
    </figure>
  );
}

interface Colours {
  skin: string;
  neck: string;
  /** From the lit to the shaded side. */
  top: [string, string];
  trousers: [string, string];
}

/** Crossed legs and an upper body; arms and head are the figure's own. */
function Seated({ id, colours, children }: { id: string; colours: Colours; children: ReactNode }) {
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
      <g className="scene-breathe">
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

function Cheeks() {
  return (
    <g fill="#f0705f" opacity=".35">
      <circle cx="99" cy="113" r="6" />
      <circle cx="143" cy="113" r="6" />
    </g>
  );
}

/** Wears headphones and nods along. */
function Listener() {
  const skin = '#f0b490';
  const colours: Colours = {
    skin,
    neck: '#d98f74',
    top: ['#ff9a68', '#b23e62'],
    trousers: ['#4b3a86', '#2c2154'],
  };
  return (
    <Seated id="left" colours={colours}>
      <g fill="none" strokeLinecap="round">
        <path d="M82 174Q52 204 74 234" stroke="#b23e62" strokeWidth="24" />
        <path d="M76 236l14 6" stroke={skin} strokeWidth="17" />
        <path d="M158 174Q190 204 166 234" stroke="#ff9a68" strokeWidth="24" />
        <path d="M164 236l-14 6" stroke={skin} strokeWidth="17" />
      </g>
      <g className="scene-nod">
        <path d="M80 98Q74 48 120 48T160 98Q160 74 144 68Q112 78 92 70Q84 82 80 98z" fill="#2a1736" />
        <path d="M86 92Q86 62 120 62T154 92Q154 136 120 136T86 92z" fill={skin} />
        <path d="M84 92Q80 58 108 54Q150 46 156 84Q142 84 134 70Q112 90 84 92z" fill="#2a1736" />
        <g stroke="#3a1c30" strokeWidth="3" strokeLinecap="round" fill="none">
          <path className="scene-blink" d="M100 102q5 4 10 0M130 102q5 4 10 0" />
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

/** Holds a phone and glances at it. */
function Caller() {
  const skin = '#b97a58';
  const colours: Colours = {
    skin,
    neck: '#96593d',
    top: ['#f6c978', '#b8692f'],
    trousers: ['#2f7c84', '#1a4a58'],
  };
  return (
    <Seated id="right" colours={colours}>
      <g fill="none" strokeLinecap="round">
        <path d="M82 174Q52 204 76 232" stroke="#b8692f" strokeWidth="24" />
        <path d="M78 234l14 7" stroke={skin} strokeWidth="17" />
      </g>
      <g className="scene-lift">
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
      <g className="scene-glance">
        <circle cx="104" cy="40" r="18" fill="#1d1030" />
        <path d="M80 116Q68 50 120 50T160 116z" fill="#1d1030" />
        <path d="M86 92Q86 62 120 62T154 92Q154 136 120 136T86 92z" fill={skin} />
        <path
          d="M84 100Q82 60 118 58Q156 58 156 100Q148 92 140 74Q118 92 96 84Q88 90 84 100z"
          fill="#1d1030"
        />
        <g stroke="#3a1c30" strokeWidth="3" strokeLinecap="round" fill="none">
          <path className="scene-blink" d="M104 101v2M134 101v2" strokeWidth="3.5" />
          <path d="M113 118q8 7 16 0" />
        </g>
        <Cheeks />
      </g>
    </Seated>
  );
}
