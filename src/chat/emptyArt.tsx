/** Drawings of places that hold nothing yet, in the theme's colours. */

export const messagesArt = (
  <svg className="art" viewBox="0 0 160 120" aria-hidden="true">
    <circle cx="34" cy="40" r="12" fill="var(--accent)" />
    <rect x="54" y="24" width="78" height="32" rx="12" fill="var(--bg-active)" />
    <rect x="66" y="36" width="46" height="8" rx="4" fill="var(--text-dim)" opacity=".6" />
    <rect x="28" y="66" width="70" height="32" rx="12" fill="var(--bg-hover)" />
    <rect x="40" y="78" width="34" height="8" rx="4" fill="var(--text-dim)" opacity=".4" />
    <circle cx="118" cy="82" r="12" fill="var(--success)" />
  </svg>
);
