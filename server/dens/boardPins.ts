/** Photos that people leave in a Den hang on its boards, which are part of the owner's document. */
import { MAX_PINS, validateDen } from '@/core/den/validateDen';
import type { DenItem, DenLayout, PhotoPin } from '@/core/wire/den';

type Pins = readonly PhotoPin[];

function changePins(den: DenLayout, change: (pins: Pins) => Pins): DenLayout {
  const items = den.items.map((item): DenItem => {
    const pins = item.pins && change(item.pins);
    return pins && pins !== item.pins ? { ...item, pins: [...pins] } : item;
  });
  return items.some((item, index) => item !== den.items[index]) ? { ...den, items } : den;
}

/**
 * On the first board with room, unless it hangs already. The same Den when there is no room, or when boards can't show
 * such a picture.
 */
export function pinPhoto(den: DenLayout, pin: PhotoPin): DenLayout {
  let isPinned = den.items.some(({ pins }) => pins?.some(({ imageUrl }) => imageUrl === pin.imageUrl));
  const changed = changePins(den, (pins) => {
    if (isPinned || pins.length >= MAX_PINS) return pins;
    isPinned = true;
    return [...pins, pin];
  });
  return validateDen(changed).length > 0 ? den : changed;
}

export const captionPhoto = (den: DenLayout, { imageUrl, caption }: PhotoPin): DenLayout =>
  changePins(den, (pins) =>
    pins.some((pin) => pin.imageUrl === imageUrl)
      ? pins.map((pin) => (pin.imageUrl === imageUrl ? { ...pin, caption } : pin))
      : pins,
  );

export const unpinPhoto = (den: DenLayout, { imageUrl }: PhotoPin): DenLayout =>
  changePins(den, (pins) =>
    pins.some((pin) => pin.imageUrl === imageUrl) ? pins.filter((pin) => pin.imageUrl !== imageUrl) : pins,
  );
