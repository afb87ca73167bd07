import { MAX_PINS } from '@/core/den/validateDen';
import type { DenItem, DenLayout, PhotoPin } from '@/core/wire/den';

const pinsIn = ({ items }: DenLayout) =>
  new Map(items.flatMap(({ pins }) => pins ?? []).map((pin) => [pin.imageUrl, pin]));

/** The owner's work, with what visitors did to the photos on its boards while it went on. */
export function carryPins(work: DenLayout, before: DenLayout, now: DenLayout): DenLayout {
  const [old, latest, own] = [pinsIn(before), pinsIn(now), pinsIn(work)];
  const added = [...latest.values()].filter(({ imageUrl }) => !old.has(imageUrl) && !own.has(imageUrl));

  function catchUp(pin: PhotoPin): PhotoPin[] {
    const [was, is] = [old.get(pin.imageUrl), latest.get(pin.imageUrl)];
    if (!was) return [pin];
    if (!is) return [];
    const isReworded = pin.caption === was.caption && is.caption !== was.caption;
    return [isReworded ? { ...pin, caption: is.caption } : pin];
  }
  // Like the server, which puts each on the first board with room.
  const items = work.items.map((item): DenItem => {
    if (!item.pins) return item;
    const left = item.pins.flatMap(catchUp);
    return { ...item, pins: [...left, ...added.splice(0, MAX_PINS - left.length)] };
  });
  return { ...work, items };
}
