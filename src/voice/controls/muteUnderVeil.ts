import { VEIL } from '@/core/ui/secondPress';
import { buttonsNamed, LEAVING } from '@/core/ui/usePassOn';

/**
 * Ends being heard or seen, until one wants to be again. A press that only closes a window must neither unmute nor hang
 * up.
 */
const SILENCING = [
  buttonsNamed('Mute', 'Deafen', 'Stop camera', 'Stop sharing'),
  // In a 3D room.
  buttonsNamed('Mute microphone', 'Turn camera off', 'Stop sharing screen'),
  // In two talks at once.
  'button[aria-label^="Mute in "]',
].join();

/**
 * A window that leaves the page around it in view: whoever presses "Leave call" there means it. Closed by that press, it
 * would leave the rest of a private message to the channel below.
 */
const CLEAR_VEIL = '.scrim:has([data-beside])';

/** What a press on a window's veil, or beside an open menu, was aimed at. */
function silencerUnder({ target, clientX, clientY }: MouseEvent): HTMLElement | null | undefined {
  if (target !== document.documentElement && !(target as Element).matches(VEIL)) return;
  const { style } = document.body;
  const { pointerEvents } = style;
  // An open window takes them from the whole page.
  style.pointerEvents = 'auto';
  const below = document.elementsFromPoint(clientX, clientY).find((element) => !element.matches(VEIL));
  style.pointerEvents = pointerEvents;
  const meant = (target as Element).matches(CLEAR_VEIL) ? `${SILENCING}, ${LEAVING}` : SILENCING;
  const button = below?.closest<HTMLElement>(meant);
  return button?.checkVisibility?.({ opacityProperty: true }) ? button : null;
}

let aim: HTMLElement | null | undefined;

/*
 * A window or drawer dims the page, but not the microphone. Whoever presses "Mute" beside it would otherwise only close
 * it, or with something unsaved in it not even that, and be heard on.
 */
// Before controls over a video come back for this very press.
addEventListener('pointerdown', (event) => (aim = silencerUnder(event)), true);
addEventListener(
  'click',
  (event) => {
    if (!aim || event.defaultPrevented || silencerUnder(event) !== aim) return;
    // The window or drawer stays. A menu closes by any press.
    if ((event.target as Element).matches('.scrim, [data-under-drawer]')) event.stopPropagation();
    const button = aim;
    // In its place, so that a second press there counts as one: below "Leave direct call" comes the voice channel's
    // "Disconnect". And only once this press is over, which controls over a video may drop.
    setTimeout(() => button.dispatchEvent(new MouseEvent('click', event)));
  },
  true,
);
