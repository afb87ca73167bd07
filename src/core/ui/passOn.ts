import { isTextField } from './keepFocus';
import { VEIL } from './secondPress';

/** Selects buttons by their names, which may be followed by the key that does the same. */
const named = (...names: string[]) =>
  names.map((name) => `button[aria-label="${name}"], button[aria-label^="${name} ("]`).join();

/** Ends being heard or seen, until one wants to be again. */
const SILENCING = [
  named('Mute', 'Deafen', 'Stop camera', 'Stop sharing'),
  // In a 3D room.
  named('Mute microphone', 'Turn camera off', 'Stop sharing screen'),
  // In two talks at once.
  'button[aria-label^="Mute in "]',
].join();

const UNMUTING = [
  named('Unmute', 'Unmute microphone', 'Undeafen'),
  'button[aria-label^="Unmute in "]',
].join();

/** A press that only closes a window must neither unmute nor hang up: these count where they are in full view. */
const TALK = [
  UNMUTING,
  named('Disconnect', 'Disconnect from voice', 'Leave call', 'Leave direct call'),
].join();

/** Either of them ends a voice message, which would otherwise go on recording. */
const RECORDING = '.composer [role="status"] > button';

/** These leave the page around them in view. `data-beside` selects what else gets the press. */
const CLEAR_VEIL = '.menu-backdrop, .scrim:has([data-beside])';

/** What a press on a window's veil, or beside an open menu, was aimed at. */
function aimOf({ target, clientX, clientY }: MouseEvent): HTMLElement | null | undefined {
  if (!(target instanceof Element) || !target.matches(`:root, ${VEIL}`)) return;
  // An open window takes them from the whole page, and a menu in a window from that, which still hides what it covers.
  const layers = [document.body, ...document.querySelectorAll<HTMLElement>('[data-layer]')];
  const before = layers.map(({ style }) => style.pointerEvents);
  for (const { style } of layers) style.pointerEvents = 'auto';
  const found = document.elementsFromPoint(clientX, clientY);
  for (const { style } of layers) style.pointerEvents = before.shift() ?? '';
  const depth = found.findIndex((element) => !element.matches(VEIL));
  const isClear = found.slice(0, depth).every((veil) => veil.matches(CLEAR_VEIL));
  const others = target.querySelector<HTMLElement>('[data-beside]')?.dataset.beside;
  const meant = [SILENCING, ...(isClear ? [TALK, RECORDING, others] : [])].filter(Boolean).join();
  const button = found[depth]?.closest<HTMLElement>(meant);
  return button?.checkVisibility?.({ opacityProperty: true }) === false ? null : button;
}

const OWN_MEDIA = [
  SILENCING,
  UNMUTING,
  named('Start camera', 'Turn camera on', 'Share screen', 'Share your screen'),
].join();

let aim: HTMLElement | null | undefined;
/** Noted as a press begins: by its end, "Unmute in …" may have become the narrower "Mute in …". */
let isOnMedia = false;

/*
 * A window, drawer or menu takes the presses around it, but not the microphone. Whoever presses "Mute" there would
 * otherwise only close it, or with something unsaved in it not even that, and be heard on.
 */
// Before controls over a video come back for this very press.
addEventListener(
  'pointerdown',
  (event) => {
    aim = aimOf(event);
    isOnMedia = event.target instanceof Element && !!event.target.closest(OWN_MEDIA);
  },
  true,
);
addEventListener(
  'click',
  (event) => {
    if (!aim || event.defaultPrevented || aimOf(event) !== aim) return;
    const button = aim;
    // A window or drawer stays, with what is being written in it, unless one goes on beside it. A menu closes.
    const isMenu = (event.target as Element).matches(':root, .menu-backdrop');
    if (!isMenu && button.matches(`${SILENCING}, ${TALK}`)) event.stopPropagation();
    // In its place, so that a second press there counts as one: below "Leave direct call" comes the voice channel's
    // "Disconnect". And only once this press is over, which controls over a video may drop.
    setTimeout(() => button.dispatchEvent(new MouseEvent('click', event)));
  },
  true,
);

/**
 * Whether somebody mutes in the middle of a word in a panel, which then stays. The rest would go into the half-written
 * message behind it, where Enter posts it, or start the camera by a "v".
 */
export function isMutedInWords(panel: HTMLElement | null): boolean {
  const { activeElement } = document;
  const hasWords = isTextField(activeElement) && !!(activeElement as HTMLInputElement).value;
  return isOnMedia && hasWords && !!panel?.contains(activeElement);
}
