const LOGO_STYLE = { objectFit: 'contain' } as const;

export function ProductLogo({ size = 48 }: { size?: number }) {
  return (
    <img src="./logo.png" alt="Velmora" width={size} height={size} draggable={false} style={LOGO_STYLE} />
  );
}

/** The logo where the product's name is already said. */
export function DecorativeLogo({ size = 24 }: { size?: number }) {
  return (
    <img
      src="./logo.png"
      alt=""
      aria-hidden
      width={size}
      height={size}
      draggable={false}
      style={LOGO_STYLE}
    />
  );
}
