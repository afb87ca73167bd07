import type { PhotoPin } from '@/core/wire/den';

/** Stays with a photo that changes places, and with it the focus. The same picture may hang on a board twice. */
export const photoKey = (pins: readonly PhotoPin[], index: number): string => {
  const url = pins[index]?.imageUrl;
  return `${url} ${pins.slice(0, index).filter(({ imageUrl }) => imageUrl === url).length}`;
};
