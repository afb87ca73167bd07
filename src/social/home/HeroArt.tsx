/** The sky behind the greeting. */
export function HeroSky() {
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
  return (
    <svg className="hero-figure" viewBox="0 34 240 264" aria-hidden>
      <path d="M14 272q106 52 212 0l-30 18q-76 22-152 0z" fill="#4a2438" />
      <ellipse cx="120" cy="270" rx="108" ry="17" fill="#8fae6c" />
      <ellipse cx="120" cy="268" rx="82" ry="10" fill="#5f7d4f" />
      <g>
        <defs>
          <linearGradient id="hero-shirt" x1="1" y1="0" x2="0" y2="1">
            <stop offset="0" stopColor="#ffd08a" />
            <stop offset="1" stopColor="#e0704f" />
          </linearGradient>
          <linearGradient id="hero-legs" x1="1" y1="0" x2="0" y2="0">
            <stop offset="0" stopColor="#4b3a86" />
            <stop offset="1" stopColor="#2c2154" />
          </linearGradient>
        </defs>
        <g fill="none" strokeLinecap="round" strokeLinejoin="round">
          <path d="M144 236Q196 232 196 252Q186 266 96 270" stroke="#2c2154" strokeWidth="30" />
          <path d="M92 271l-10 1" stroke="#e2c5c0" strokeWidth="21" />
          <path d="M96 236Q44 232 44 252Q56 268 146 270" stroke="#00000038" strokeWidth="35" />
          <path d="M96 236Q44 232 44 252Q56 268 146 270" stroke="url(#hero-legs)" strokeWidth="30" />
          <path d="M152 271l11 1" stroke="#fff0e2" strokeWidth="22" />
        </g>
        <g className="breathe">
          <path
            d="M72 246Q62 176 86 156Q102 146 120 146T154 156Q178 176 168 246Q120 258 72 246z"
            fill="url(#hero-shirt)"
          />
          <path d="M108 128h24v22q-12 12-24 0z" fill="#d98f74" />
          <path
            d="M82 174Q52 204 74 234"
            fill="none"
            stroke="#e0704f"
            strokeWidth="24"
            strokeLinecap="round"
          />
          <path d="M76 236l14 6" stroke="#f0b490" strokeWidth="17" strokeLinecap="round" />
          <path
            d="M158 174Q190 204 166 234"
            fill="none"
            stroke="#ffd08a"
            strokeWidth="24"
            strokeLinecap="round"
          />
          <path d="M164 236l-14 6" stroke="#f0b490" strokeWidth="17" strokeLinecap="round" />
          <g className="head">
            <path d="M80 98Q74 48 120 48T160 98Q160 74 144 68Q112 78 92 70Q84 82 80 98z" fill="#2a1736" />
            <path d="M86 92Q86 62 120 62T154 92Q154 136 120 136T86 92z" fill="#f0b490" />
            <path d="M84 92Q80 58 108 54Q150 46 156 84Q142 84 134 70Q112 90 84 92z" fill="#2a1736" />
            <g stroke="#3a1c30" strokeWidth="3" strokeLinecap="round" fill="none">
              <path d="M100 102q5 4 10 0M130 102q5 4 10 0" />
              <path d="M113 118q8 7 16 0" />
            </g>
            <circle cx="99" cy="113" r="6" fill="#f0705f" opacity=".35" />
            <circle cx="143" cy="113" r="6" fill="#f0705f" opacity=".35" />
            <path
              d="M82 98Q76 44 120 44T158 98"
              fill="none"
              stroke="#fff0e2"
              strokeWidth="8"
              strokeLinecap="round"
            />
            <rect x="71" y="86" width="18" height="32" rx="9" fill="#ff8552" />
            <rect x="151" y="86" width="18" height="32" rx="9" fill="#ff8552" />
          </g>
        </g>
      </g>
    </svg>
  );
}
