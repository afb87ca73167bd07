import { PHONE_LAYOUT } from '@/core/ui/hooks/useMediaQuery';
import { OVERLAY_SELECTOR } from '@/core/ui/overlays';
import { closeDrawers, useWorkspaceStore } from './workspaceStore';

const MIN_SWIPE_PX = 60;
/** A swipe may drift this far from the horizontal, for each pixel along it. */
const MAX_SLOPE = 0.6;
const EDGE_PX = 30;

interface Point {
  x: number;
  y: number;
}

/** What a swipe does with the drawers. */
export function swipeOutcome(
  start: Point,
  end: Point,
  drawers: { navOpen: boolean; membersOpen: boolean },
): 'open-nav' | 'close' | null {
  const dx = end.x - start.x;
  if (Math.abs(dx) < MIN_SWIPE_PX || Math.abs(end.y - start.y) > MAX_SLOPE * Math.abs(dx)) return null;
  if (dx > 0 && drawers.membersOpen) return 'close';
  if (dx > 0 && !drawers.navOpen && start.x < EDGE_PX) return 'open-nav';
  return dx < 0 && drawers.navOpen ? 'close' : null;
}

function scrollsSideways(target: EventTarget | null): boolean {
  let element = target instanceof Element ? target : null;
  for (; element && element !== document.body; element = element.parentElement) {
    if (element.scrollWidth <= element.clientWidth) continue;
    const { overflowX } = getComputedStyle(element);
    if (overflowX === 'auto' || overflowX === 'scroll') return true;
  }
  return false;
}

/** Not in a call or a 3D room that covers it, where fingers move other things. */
const isInWorkspace = (target: EventTarget | null) =>
  target instanceof Element && target.closest('.app') && !target.closest(OVERLAY_SELECTOR);

/** Lets a finger open and close the drawers of the phone layout. */
export function startSwipes(): () => void {
  const listening = new AbortController();
  const options = { passive: true, signal: listening.signal };
  let start: Point | null = null;

  window.addEventListener(
    'touchstart',
    ({ touches, target }) => {
      const [touch] = touches;
      const counts =
        touches.length === 1 &&
        matchMedia(PHONE_LAYOUT).matches &&
        isInWorkspace(target) &&
        !scrollsSideways(target);
      start = touch && counts ? { x: touch.clientX, y: touch.clientY } : null;
    },
    options,
  );
  window.addEventListener(
    'touchend',
    ({ changedTouches: [touch] }) => {
      if (!touch || !start) return;
      const end = { x: touch.clientX, y: touch.clientY };
      const outcome = swipeOutcome(start, end, useWorkspaceStore.getState());
      start = null;
      if (outcome === 'open-nav') useWorkspaceStore.setState({ navOpen: true });
      else if (outcome) closeDrawers();
    },
    options,
  );
  return () => listening.abort();
}
