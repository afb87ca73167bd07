import { isOwnDoing, settlePlace } from '@/core/ui/settleMoved';

/**
 * To be called as others move what is in a side panel: a press just then was meant for something else there. What covers
 * the panel, such as the tablet or a call, hears every press.
 */
export function settlePanel(part: Element | null): void {
  if (!part || isOwnDoing()) return;
  const place = part.getBoundingClientRect();
  const seen = document.elementFromPoint?.(place.x + place.width / 2, place.y + place.height / 2);
  if (!seen || part.contains(seen)) settlePlace(place);
}
