/*
 * Shows a fixed notice with a drawn figure in place of an editor. It takes no props, keeps no
 * state and asks the server for nothing, so it looks the same for everyone.
 */
import { EmptyState } from '@/core/ui/EmptyState';

/** The page on which people dress their 3D character. The editor comes with the 3D rooms. */
export function CharacterPanel() {
  // The drawing is hidden from screen readers, as title and text say all there is to know. Two of
  // its fills are CSS variables and follow the theme; the others are fixed.
  return (
    <section className="sx-sec">
      <EmptyState
        art={
          <svg className="art" viewBox="0 0 160 120" aria-hidden="true">
            <ellipse cx="80" cy="108" rx="44" ry="6" fill="var(--wash-2)" />
            <path d="M56 104c0-26 8-40 24-40s24 14 24 40z" fill="var(--accent)" />
            <path d="M66 104c0-12 4-20 14-20s14 8 14 20z" fill="#fff" opacity=".22" />
            <circle cx="80" cy="42" r="24" fill="#f2c9a8" />
            <path d="M56 42c0-16 10-26 24-26s24 10 24 26c-6-2-10-8-12-14-8 8-22 12-36 14z" fill="#5c3a58" />
            <circle cx="72" cy="46" r="2.6" fill="#261d30" />
            <circle cx="88" cy="46" r="2.6" fill="#261d30" />
            <path
              d="M75 54c3 3 7 3 10 0"
              fill="none"
              stroke="#261d30"
              strokeWidth="2"
              strokeLinecap="round"
            />
          </svg>
        }
        title="Nothing to dress up yet"
        text="Your 3D character arrives together with the 3D rooms. Until then your avatar stands in for you."
      />
    </section>
  );
}
