/*
 * Static drawings that take their colours from CSS variables, so they follow the theme. Both are
 * hidden from screen readers, and whoever shows one has to say in words what is empty.
 */
import type { LucideIcon } from 'lucide-react';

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

/** A message with what can be done about it. */
export function MarkedMessageArt({ icon: Icon }: { icon: LucideIcon }) {
  // The icon is placed by its corner: 112 + 20 / 2 = 122 and 72 + 20 / 2 = 82, the centre of the
  // last circle. It has to come after that circle, which would cover it.
  return (
    <svg className="art" viewBox="0 0 160 120" aria-hidden="true">
      <rect x="26" y="26" width="104" height="60" rx="12" fill="var(--bg-active)" />
      <circle cx="46" cy="46" r="9" fill="var(--text-dim)" opacity=".5" />
      <rect x="62" y="42" width="44" height="8" rx="4" fill="var(--text-dim)" opacity=".6" />
      <rect x="38" y="66" width="62" height="7" rx="3.5" fill="var(--text-dim)" opacity=".35" />
      <circle cx="122" cy="82" r="19" fill="var(--accent)" stroke="var(--bg-main)" strokeWidth="4" />
      <Icon x="112" y="72" width="20" height="20" color="var(--on-accent)" />
    </svg>
  );
}
