const STOPS =
  ':is(button, input, select, textarea):enabled, a[href], [tabindex="0"], [contenteditable="true"]';

const canBeReached = (element: HTMLElement) =>
  element.tabIndex >= 0 &&
  !element.closest('[inert]') &&
  (element.checkVisibility?.({ visibilityProperty: true }) ?? true);

const stopsIn = (frame: HTMLElement) => [...frame.querySelectorAll<HTMLElement>(STOPS)].filter(canBeReached);

/**
 * For the key presses of what covers the rest: at either end of the frame, Tab goes on at the other, or in what stands
 * `beside` it.
 */
export function keepFocusIn(
  frame: HTMLElement | null,
  event: Pick<KeyboardEvent, 'key' | 'shiftKey' | 'preventDefault'>,
  beside: HTMLElement | null = null,
): void {
  if (!frame || event.key !== 'Tab') return;
  const stops = stopsIn(frame);
  const across = beside ? stopsIn(beside) : [];
  const others = across.length > 0 ? across : stops;
  const [edge, next] = event.shiftKey ? [stops[0], others.at(-1)] : [stops.at(-1), others[0]];
  const { activeElement: active } = document;
  const isWithin = active !== frame && frame.contains(active);
  if (!next || (isWithin && active !== edge)) return;
  event.preventDefault();
  next.focus();
}

/** For the key presses of what stands beside a 3D room, which keeps Tab to itself and to that. */
export function goOnInRoom(
  event: Pick<KeyboardEvent, 'key' | 'shiftKey' | 'preventDefault'> & { currentTarget: HTMLElement },
): void {
  const room = document.querySelector<HTMLElement>('.lounge-overlay:not([inert])');
  if (room) keepFocusIn(event.currentTarget, event, room);
}
