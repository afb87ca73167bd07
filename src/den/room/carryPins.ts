import { MAX_PINS } from '@/core/den/validateDen';
import type { DenItem, DenLayout, PhotoPin } from '@/core/wire/den';

const pinsIn = ({ items }: DenLayout): PhotoPin[] => items.flatMap(({ pins }) => pins ?? []);

/**
 * The owner's work, with the photos that visitors pinned and took down while it went on. Returns the same object when
 * there were none.
 */
export function carryPins(work: DenLayout, before: DenLayout, now: DenLayout): DenLayout {
  const urls = (den: DenLayout) => new Set(pinsIn(den).map(({ imageUrl }) => imageUrl));
  const [hadThen, hasNow, hasWork] = [urls(before), urls(now), urls(work)];
  const added = pinsIn(now).filter(({ imageUrl }) => !hadThen.has(imageUrl) && !hasWork.has(imageUrl));
  const isGone = ({ imageUrl }: PhotoPin) => hadThen.has(imageUrl) && !hasNow.has(imageUrl);
  if (added.length === 0 && !pinsIn(work).some(isGone)) return work;

  // Like the server, which puts each on the first board with room.
  const items = work.items.map((item): DenItem => {
    if (!item.pins) return item;
    const left = item.pins.filter((pin) => !isGone(pin));
    return { ...item, pins: [...left, ...added.splice(0, MAX_PINS - left.length)] };
  });
  return { ...work, items };
}
