/** Drawings of an empty workspace, in the theme's colours. */

const row = { x: 28, width: 104, height: 28, rx: 10 } as const;

/**
 * Built once when the module loads and hidden from screen readers, as the title beside it says the
 * same. The two panels span x 22 to 50 and 58 to 138, leaving 22 units on either side of the 160
 * wide view. The tiles are 14 wide in a 28 wide rail, hence their x of 22 + 7 = 29.
 */
export const serversArt = (
  <svg className="art" viewBox="0 0 160 120" aria-hidden="true">
    <rect x="22" y="16" width="28" height="88" rx="10" fill="var(--bg-active)" />
    <rect x="29" y="24" width="14" height="14" rx="5" fill="var(--accent)" />
    <rect x="29" y="44" width="14" height="14" rx="5" fill="var(--text-dim)" opacity=".6" />
    <rect x="29" y="64" width="14" height="14" rx="5" fill="var(--text-dim)" opacity=".35" />
    <rect x="58" y="16" width="80" height="88" rx="12" fill="var(--bg-hover)" />
    <rect x="70" y="30" width="40" height="8" rx="4" fill="var(--text-dim)" opacity=".6" />
    <rect x="70" y="48" width="54" height="6" rx="3" fill="var(--text-dim)" opacity=".35" />
    <rect x="70" y="62" width="46" height="6" rx="3" fill="var(--text-dim)" opacity=".35" />
    <circle cx="118" cy="86" r="7" fill="var(--success)" />
  </svg>
);

/**
 * `row` brings everything but `y`, so each use must add it: 20 and 56 leave a gap of 8 between
 * rows 28 high. The circle is drawn after the rows to lie over the corner of the second, and its
 * outline in the background colour cuts it free. The plus runs 7 units each way from the centre at
 * 122, 84.
 */
export const channelsArt = (
  <svg className="art" viewBox="0 0 160 120" aria-hidden="true">
    <rect {...row} y="20" fill="var(--bg-active)" />
    <rect x="42" y="30" width="54" height="8" rx="4" fill="var(--text-dim)" opacity=".6" />
    <rect {...row} y="56" fill="var(--bg-hover)" />
    <rect x="42" y="66" width="36" height="8" rx="4" fill="var(--text-dim)" opacity=".4" />
    <circle cx="122" cy="84" r="17" fill="var(--accent)" stroke="var(--bg-main)" strokeWidth="4" />
    <path d="M122 77v14M115 84h14" stroke="var(--on-accent)" strokeWidth="3" strokeLinecap="round" />
  </svg>
);

/**
 * Dots and bars share the middle line of their row: 22 + 14 = 36 and 58 + 14 = 72, with bars 8
 * high starting 4 above it. The pointer comes last because SVG paints in document order, and it
 * has to cover the second row.
 */
export const pickArt = (
  <svg className="art" viewBox="0 0 160 120" aria-hidden="true">
    <rect {...row} y="22" fill="var(--bg-active)" />
    <circle cx="44" cy="36" r="6" fill="var(--accent)" />
    <rect x="58" y="32" width="50" height="8" rx="4" fill="var(--text-dim)" opacity=".6" />
    <rect {...row} y="58" fill="var(--bg-hover)" />
    <circle cx="44" cy="72" r="6" fill="var(--success)" />
    <rect x="58" y="68" width="34" height="8" rx="4" fill="var(--text-dim)" opacity=".4" />
    <path
      d="M112 78l6 20 5-8 9-2z"
      fill="var(--text)"
      stroke="var(--bg-main)"
      strokeWidth="3"
      strokeLinejoin="round"
    />
  </svg>
);
