/**
 * Supplies the gradients that the drawn shapes refer to by id, such as `url(#piece-puff)`, so a
 * drawing carries no light of its own and looks flat on a page without them. The svg has no size
 * and is out of the flow. A key here becomes the end of an id that `halo` asks for by tone, so
 * both must be renamed together.
 */
const GLOWS = { warm: '#ffcf80', pink: '#ff6fa8', blue: '#7f8cff' };

/** The light that lies on drawn furniture. Stands once on a page that shows some, before the first of it. */
export function PieceLight() {
  return (
    <svg width="0" height="0" style={{ position: 'absolute' }} aria-hidden="true">
      <defs>
        <radialGradient id="piece-puff" cx=".42" cy=".34" r=".8">
          <stop stopColor="#fff" stopOpacity=".26" />
          <stop offset=".5" stopColor="#fff" stopOpacity="0" />
          <stop offset="1" stopColor="#1a0c14" stopOpacity=".3" />
        </radialGradient>
        <linearGradient id="piece-sheen" x2=".7" y2="1">
          <stop stopColor="#fff" stopOpacity=".2" />
          <stop offset=".5" stopColor="#fff" stopOpacity="0" />
          <stop offset="1" stopColor="#1a0c14" stopOpacity=".18" />
        </linearGradient>
        {Object.entries(GLOWS).map(([tone, color]) => (
          <radialGradient key={tone} id={`piece-glow-${tone}`}>
            <stop stopColor={color} stopOpacity=".55" />
            <stop offset=".45" stopColor={color} stopOpacity=".2" />
            <stop offset="1" stopColor={color} stopOpacity="0" />
          </radialGradient>
        ))}
      </defs>
    </svg>
  );
}
