import { isOwnDoing, settlePlace } from '@/core/ui/settleMoved';

/** To be called as others move what is in a side panel: a press just then was meant for something else there. */
export function settlePanel(part: Element | null): void {
  if (part && !isOwnDoing()) settlePlace(part.getBoundingClientRect(), null, part);
}
