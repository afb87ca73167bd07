/*
 * Plays remote streams through media elements and tracks whether the browser refuses to. A refused
 * element stays in the shared set and is tried again on the next gesture in the page or when the
 * hub wakes. The shared flag rises with a refusal and falls once no element in the set has a
 * stream but stands paused.
 */
import { onHubWake } from '@/core/hub/hub';
import { once } from '@/core/state/once';
import { disconnectBoost } from './elementVolume';

const elements = new Set<HTMLMediaElement>();
const listeners = new Set<(blocked: boolean) => void>();
let isBlocked = false;

/** The browser keeps remote voices silent until the person has touched the page. */
export const isAudioBlocked = () => isBlocked;

/** Hears every change of `isAudioBlocked`. Returns the remover. */
export function onAudioBlocked(listener: (blocked: boolean) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function setBlocked(blocked: boolean): void {
  // Listeners hear changes alone: three refused elements in a row make one call, not three.
  if (blocked === isBlocked) return;
  isBlocked = blocked;
  for (const listener of listeners) listener(blocked);
}

const isWaiting = (element: HTMLMediaElement) => element.srcObject !== null && element.paused;

function clearBlockedWhenAllPlay(): void {
  if (![...elements].some(isWaiting)) setBlocked(false);
}

/** Plays the element's stream, now or as soon as the browser lets it. */
export function playRemoteAudio(element: HTMLMediaElement): void {
  installRetries();
  elements.add(element);
  void tryToPlay(element);
}

export function releaseRemoteAudio(element: HTMLMediaElement): void {
  // Goes first, so that a `play()` still pending cannot raise the flag for an element nobody uses
  // any more.
  elements.delete(element);
  disconnectBoost(element);
  element.srcObject = null;
  clearBlockedWhenAllPlay();
}

export function retryBlockedAudio(): void {
  for (const element of elements) void tryToPlay(element);
}

async function tryToPlay(element: HTMLMediaElement): Promise<void> {
  if (!isWaiting(element)) return;
  try {
    await element.play();
    clearBlockedWhenAllPlay();
  } catch (error) {
    // Other failures, such as a stream replaced during `play()`, say nothing about permission.
    const isRefused = error instanceof DOMException && error.name === 'NotAllowedError';
    if (isRefused && elements.has(element)) setBlocked(true);
  }
}

const installRetries = once(() => {
  const retry = () => {
    if (isBlocked) retryBlockedAudio();
  };
  for (const gesture of ['pointerdown', 'keydown', 'touchend']) {
    // Capturing hears the gesture even where a handler further down stops it.
    window.addEventListener(gesture, retry, { capture: true, passive: true });
  }
  onHubWake(retryBlockedAudio);
});
