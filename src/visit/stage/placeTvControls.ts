import { isOwnDoing, settlePlace } from '@/core/ui/settleMoved';

interface Anchor {
  x: number;
  y: number;
  visible: boolean;
}

/** Pixels from the window's edges and from other controls. */
const MARGIN = 8;
const HEADER = 88;
const FOOT = 108;

/** Where they stood last, and how tall. */
const places = new WeakMap<HTMLElement, { top: number; tall: number }>();

/**
 * What others queue below them moves them all. "Mute TV" would give way to "Play", which takes the film from everybody.
 */
function settleGrown(room: HTMLElement, controls: HTMLElement, top: number, tall: number): void {
  const before = places.get(controls);
  places.set(controls, { top, tall });
  if (!before || tall === before.tall || top === before.top || isOwnDoing()) return;
  const { x, bottom, width } = controls.getBoundingClientRect();
  const tallest = Math.max(tall, before.tall);
  settlePlace(new DOMRect(x, bottom - tallest, width, tallest), null, room);
}

/** Puts the television's controls just below its screen, clear of everything else. */
export function placeTvControls(controls: HTMLElement, { x, y, visible }: Anchor, isFocused: boolean): void {
  const room = controls.parentElement;
  if (!room) return;
  const { style } = controls;
  // Whoever writes a link as a shared screen ends goes on, also after a call: their letters would work the room.
  if (!visible && (room.inert || controls.querySelector('form:focus-within'))) return;
  // Hidden, they would lose the keyboard to the page, where Escape does nothing.
  if (!visible && controls.contains(document.activeElement)) room.focus({ preventScroll: true });
  style.visibility = visible ? '' : 'hidden';
  if (!visible) return;
  const { clientWidth: width, clientHeight: height } = room;
  const top = room.getBoundingClientRect().top;

  if (isFocused) {
    const toolbar = room.querySelector('.lounge-toolbar')?.getBoundingClientRect();
    const corner = room.querySelector('.room-corner')?.getBoundingClientRect();
    // In narrow windows the corner's controls stand at the upper edge, and never in the way.
    const isBeside = corner && toolbar && corner.bottom > toolbar.top;
    const isCrowded = isBeside && width / 2 + controls.scrollWidth / 2 > corner.left - MARGIN;
    const below = isCrowded ? corner : toolbar;
    const tall = controls.offsetHeight;
    Object.assign(style, {
      left: '50%',
      top: 'auto',
      bottom: `${below ? height - (below.top - top) + MARGIN : 80}px`,
      maxHeight: `${height - 4 * MARGIN}px`,
      transform: 'translateX(-50%)',
    });
    // They stand on what is below them.
    settleGrown(room, controls, -tall, tall);
    return;
  }

  const wide = Math.min(controls.scrollWidth, width - 2 * MARGIN);
  const left = Math.max(MARGIN, Math.min(width - wide - MARGIN, x - wide / 2));
  let limit = height - FOOT;
  const chat = room.querySelector('.room-chat')?.getBoundingClientRect();
  if (chat && left < chat.right + MARGIN && left + wide > chat.left - MARGIN) {
    limit = Math.min(limit, chat.top - top - 10);
  }
  const tall = Math.min(controls.scrollHeight, Math.max(0, limit - HEADER));
  let upper = Math.max(HEADER, Math.min(limit - tall, y));
  // Whoever wants to sit down would otherwise stop the film for everyone.
  for (const prompt of room.querySelectorAll('.room-prompt')) {
    const box = prompt.getBoundingClientRect();
    const [above, below] = [box.top - top - MARGIN - tall, box.bottom - top + MARGIN];
    if (left >= box.right + MARGIN || left + wide <= box.left - MARGIN) continue;
    if (upper > above && upper < below) upper = below <= limit - tall ? below : Math.max(HEADER, above);
  }
  Object.assign(style, {
    left: `${Math.round(left)}px`,
    top: `${Math.round(upper)}px`,
    bottom: 'auto',
    maxHeight: `${Math.max(0, limit - HEADER)}px`,
    transform: '',
  });
  settleGrown(room, controls, upper, tall);
}
