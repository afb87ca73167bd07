/*
 * Turns whatever a failed capture threw into one sentence for the person, chosen by the error's
 * name alone.
 */
import { isIos } from '@/core/api/platform';

/** Tells the person why the microphone could not be captured, and what to do. */
export function micErrorText(error: unknown): string {
  // A thrown value that is no error object gives '' here. It matches no case and ends at the
  // permission text below, as does an error of another name, such as NotAllowedError.
  switch (error instanceof Error || error instanceof DOMException ? error.name : '') {
    case 'NotFoundError':
    case 'OverconstrainedError':
      return 'No microphone was found. Plug one in or pick another input device in Settings > Voice.';
    case 'NotReadableError':
    case 'AbortError':
      return 'Your microphone is in use by another app or was disconnected. Close the other app and try again.';
  }
  return isIos
    ? 'Velmora cannot use your microphone. On iPhone open Settings > Apps > Safari > Microphone and choose Allow (for the Home Screen app: Settings > Velmora), then try again.'
    : 'Velmora cannot use your microphone. Allow microphone access for Velmora in your browser or device settings, then try again.';
}
