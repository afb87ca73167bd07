/**
 * Draws a ring of four stroked arcs, each in its own fixed colour, and hides it from assistive
 * technology as decoration.
 */
export function GoogleMark() {
  return (
    <svg width="18" height="18" viewBox="0 0 24 24" fill="none" strokeWidth="4" aria-hidden="true">
      <path d="M19.2 6.3A9 9 0 0 0 5 6.6" stroke="#ea4335" />
      <path d="M5 6.6a9 9 0 0 0 0 10.8" stroke="#fbbc05" />
      <path d="M5 17.4a9 9 0 0 0 13 1" stroke="#34a853" />
      <path d="M18 18.4A9 9 0 0 0 21 12h-8.5" stroke="#4285f4" />
    </svg>
  );
}
