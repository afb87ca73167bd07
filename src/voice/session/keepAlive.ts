/*
 * Switches the call keep-alive on and off for a reason without making the caller wait; failures
 * are logged under the caller's tag.
 */
import { setCallKeepAlive } from '../audio/callKeepAlive';

/** Lets Android keep the microphone going in the background. */
export function startKeepAlive(reason: 'voice' | 'direct', tag: string, onFailed: () => void): void {
  setCallKeepAlive(reason, true).catch((error) => {
    console.error(`[${tag}] Could not start Android call service`, error);
    onFailed();
  });
}

/**
 * Unlike a failed start, a failed stop reaches nobody but the log.
 */
export function stopKeepAlive(reason: 'voice' | 'direct', tag: string): void {
  setCallKeepAlive(reason, false).catch((error) =>
    console.error(`[${tag}] Could not stop Android call service`, error),
  );
}
