import { BUTTON } from '@/core/ui/secondPress';
import { isOwnDoing, SETTLE_MS, settlePlace } from '@/core/ui/settleMoved';

/** What keeps somebody from being heard who is. "Deafen" does so as well, and stands beside "Mute"; so does leaving. */
const SILENCES =
  '[aria-label^="Mute"], [aria-label^="Mute"] ~ [aria-label^="Deafen"], [aria-label="Leave call"], [aria-label="Disconnect"]';

/** Where each button stands, from the foot of their bar: that grows upwards where they get another row. */
function measure(bar: Element) {
  const { x, bottom: y, width } = bar.getBoundingClientRect();
  const places = new Map<Element, DOMRect>();
  for (const button of bar.querySelectorAll(BUTTON)) {
    const place = button.getBoundingClientRect();
    places.set(button, new DOMRect(place.x - x, place.y - y, place.width, place.height));
  }
  return { x, y, width, places };
}

/**
 * A `ref` for the buttons of a talk, which move as one of them comes or goes by what others do. For a moment, a press is
 * dropped where another button stood before. Where "Mute" or "Leave call" stood, it does that: whoever means it must not
 * be heard.
 */
export function settleShifted(bar: Element | null) {
  if (!bar) return;
  let latest = measure(bar);
  let moved = { at: Number.NEGATIVE_INFINITY, from: latest };
  const watcher = new MutationObserver(() => {
    const before = latest;
    latest = measure(bar);
    const { x, y, width, places } = latest;
    // In a bar of another width, nobody knows where they stood.
    if (isOwnDoing() || width !== before.width) return;
    moved = { at: performance.now(), from: before };
    for (const [button, now] of places) {
      for (const [other, was] of before.places) {
        const left = Math.max(now.left, was.left);
        const top = Math.max(now.top, was.top);
        const sharedWidth = Math.min(now.right, was.right) - left;
        const sharedHeight = Math.min(now.bottom, was.bottom) - top;
        if (button !== other && sharedWidth > 0 && sharedHeight > 0)
          settlePlace(new DOMRect(x + left, y + top, sharedWidth, sharedHeight));
      }
    }
  });
  watcher.observe(bar, { childList: true, subtree: true });

  // A press is dropped by when it began, however long it lasts.
  let pressedAt = Number.POSITIVE_INFINITY;
  const notePress = () => {
    pressedAt = performance.now();
  };
  function passOn({ target, clientX, clientY }: MouseEvent) {
    const pressed = target as Node;
    if (pressedAt - moved.at > SETTLE_MS || !bar?.contains(pressed)) return;
    const [x, y] = [clientX - latest.x, clientY - latest.y];
    for (const button of bar.querySelectorAll<HTMLElement>(SILENCES)) {
      const { left, right, top, bottom } = moved.from.places.get(button) ?? new DOMRect();
      const isMeant = left <= x && x <= right && top <= y && y <= bottom;
      if (isMeant && !button.contains(pressed)) button.click();
    }
  }
  // On the window, where the press itself may be dropped.
  window.addEventListener('pointerdown', notePress, true);
  window.addEventListener('click', passOn, true);
  return () => {
    watcher.disconnect();
    window.removeEventListener('pointerdown', notePress, true);
    window.removeEventListener('click', passOn, true);
  };
}
