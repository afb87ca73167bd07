import { settlePlace } from './settleMoved';

/** As something comes or goes that fills the window. */
export const settleWindow = (focused?: Element | null) =>
  settlePlace(new DOMRect(0, 0, innerWidth, innerHeight), focused);

/**
 * As others end the 3D room under somebody's hands: the next press would send what is half written below. What lies over
 * the room, such as the tablet or a call, stays and goes on to hear, and so does a field there in which somebody writes.
 */
export function settleRoom(): void {
  if (document.querySelector('.lounge-overlay:not([inert])')) settleWindow(document.activeElement);
}
