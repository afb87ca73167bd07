/*
 * Checks the pause after blur with fake timers and animations, and then the reduced-motion flag
 * with its page attribute and listeners.
 */
import { expect, it, vi } from 'vitest';
import {
  isMotionPaused,
  isReducedMotion,
  onQuietMotionChange,
  setMotionPreference,
  startBlurPause,
} from './quietMotion';

function fakeAnimation(iterations: number) {
  const animation = {
    playState: 'running',
    effect: { getTiming: () => ({ iterations }) },
    pause: () => {
      animation.playState = 'paused';
    },
    play: () => {
      animation.playState = 'running';
    },
  };
  return animation;
}

it('pauses endless animations 10 s after the window loses focus', () => {
  vi.useFakeTimers();
  const endless = fakeAnimation(Infinity);
  const short = fakeAnimation(3);
  document.getAnimations = () => [endless, short] as unknown as Animation[];
  startBlurPause();

  window.dispatchEvent(new Event('blur'));
  // Focus comes 1 ms before the 10,000 are over and clears the timer, so the 10,000 ms after it
  // bring no pause.
  vi.advanceTimersByTime(9999);
  window.dispatchEvent(new Event('focus'));
  vi.advanceTimersByTime(10_000);
  expect(isMotionPaused()).toBe(false);

  window.dispatchEvent(new Event('blur'));
  vi.advanceTimersByTime(10_000);
  expect([endless.playState, short.playState]).toEqual(['paused', 'running']);
  window.dispatchEvent(new Event('focus'));
  expect(endless.playState).toBe('running');
});

it('publishes reduced motion and tells only of changes', () => {
  const listener = vi.fn();
  const remove = onQuietMotionChange(listener);
  setMotionPreference('system');
  setMotionPreference('reduce');
  setMotionPreference('reduce');
  expect(isReducedMotion()).toBe(true);
  expect(document.documentElement.dataset.motion).toBe('reduce');
  setMotionPreference('system');
  expect(document.documentElement.hasAttribute('data-motion')).toBe(false);
  // Two of the four calls change the outcome: the first 'reduce' and the last 'system'. This needs
  // a system that does not ask for reduced motion itself.
  expect(listener).toHaveBeenCalledTimes(2);
  remove();
});
