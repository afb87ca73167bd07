// Part of the code: a picture of its own would be missing where the connection is, which is just when it is shown.
import logo from './logo.svg?inline';

export function ProductLogo({ size = 48 }: { size?: number }) {
  return <img src={logo} alt="Velmora" width={size} height={size} draggable={false} />;
}

/** The logo where the product's name is already said. */
export function DecorativeLogo({ size = 24 }: { size?: number }) {
  return <img src={logo} alt="" aria-hidden width={size} height={size} draggable={false} />;
}
