import { useEffect } from 'react';

/** Selects buttons by their names, which may be followed by the key that does the same. */
export const buttonsNamed = (...names: string[]): string =>
  names.map((name) => `button[aria-label="${name}"], button[aria-label^="${name} ("]`).join();

/** End a talk in which one would otherwise be heard on. */
export const LEAVING = buttonsNamed('Disconnect', 'Disconnect from voice', 'Leave call', 'Leave direct call');

/** Either of them ends a voice message, which would otherwise go on recording. */
const RECORDING = '.composer [role="status"] > button';

/**
 * The press that closes a menu, or a window without a veil, also goes to the control that it meant beside it. Nothing
 * shows that it is covered: whoever pressed "Mute" or "Stop camera" there would be heard and seen on.
 *
 * @param scrim selects what lies around the window; false where it can be seen
 * @param meant selects the controls that get the press, beside those of a recording
 */
export function usePassOn(scrim: string | false, meant?: string): void {
  useEffect(() => {
    if (!scrim) return;
    const isAround = ({ target }: Event) => target instanceof Element && target.matches(scrim);
    // Whoever marks words in the window, and lets go beside it, has pressed nothing there.
    let beganAround = true;
    const begin = (event: Event) => {
      beganAround = isAround(event);
    };
    function passOn(event: MouseEvent): void {
      if (!beganAround || !isAround(event)) return;
      setTimeout(() => {
        const below = document.elementFromPoint(event.clientX, event.clientY);
        // In its place, so that a slow second press there counts as one.
        below
          ?.closest(meant ? `${meant}, ${RECORDING}` : RECORDING)
          ?.dispatchEvent(new MouseEvent('click', event));
      });
    }
    document.addEventListener('pointerdown', begin, true);
    document.addEventListener('click', passOn, true);
    return () => {
      document.removeEventListener('pointerdown', begin, true);
      document.removeEventListener('click', passOn, true);
    };
  }, [scrim, meant]);
}
