/*
 * Drives `createMembership` through a fake SignalR hub, whose line the tests drop and bring back
 * under the same or another connection id. The talk and its rules are stubs, so the outcome is
 * read from which rule was called: `join`, `resume`, `leave` or `lost`. Tests enter first and call
 * `end` last, since that removes the timer and the window listeners that would otherwise reach
 * into the next test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { createMembership } from './membership';
import type { Talk } from './talk';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

afterEach(() => void vi.useRealTimers());

/** Somebody in a talk, who can hang up. */
function inTalk() {
  let isOver = false;
  const talk = {
    isOver: () => isOver,
    announce: vi.fn(),
    wake: vi.fn(),
    mesh: { refreshRoles: vi.fn() },
    isCutOff: vi.fn(() => false),
    muteUnasked: vi.fn(),
  } as unknown as Talk;
  const hangUp = () => {
    isOver = true;
  };
  // By default the server agrees to everything, and `lost` ends the talk, so that later checks of
  // `isOver` see it as over.
  const rules = {
    join: vi.fn(async () => true),
    resume: vi.fn(async () => true),
    leave: vi.fn(async () => undefined),
    lost: vi.fn(hangUp),
  };
  return { talk, rules, hangUp, membership: createMembership(talk, rules) };
}

it('joins nobody anew who hangs up while the server looks for their former place', async () => {
  const { rules, hangUp, membership } = inTalk();
  await membership.enter();
  let refuse = (_reason: Error) => {};
  // Left pending, so that hanging up falls between the question and its refusal.
  rules.resume.mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  fakeHub.lose();
  fakeHub.connectionId = 'next';
  fakeHub.comeBack();
  await vi.waitFor(() => expect(rules.resume).toHaveBeenCalled());
  hangUp();
  await membership.end();
  refuse(new Error('That place is gone.'));
  // One turn of the event loop lets the refusal run through its handlers. The single `join` is the
  // one from `enter`.
  await new Promise((resolve) => setTimeout(resolve));
  expect(rules.join).toHaveBeenCalledOnce();
});

// The limit is 300,000 ms: a minute stays below it, eight hours do not. In the last case the
// connection kept its id and still answers, which tells a changed clock from real sleep.
it.each([
  ['that slept for a minute takes up its place', 60_000, true, 'resume'],
  ['that slept for a night is not heard in the morning', 8 * 3_600_000, true, 'lost'],
  ['whose clock was changed goes on talking', 8 * 3_600_000, false, undefined],
] as const)('a device %s', async (_, passedMs, isLineLost, outcome) => {
  vi.useFakeTimers();
  const { rules, membership } = inTalk();
  await membership.enter();

  // Timers stand still meanwhile.
  vi.setSystemTime(Date.now() + passedMs);
  if (isLineLost) {
    fakeHub.lose();
    fakeHub.connectionId = `after ${passedMs}`;
    fakeHub.comeBack();
  }
  // Long enough for two of the checks that run every 10 seconds.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(rules.resume).toHaveBeenCalledTimes(outcome === 'resume' ? 1 : 0);
  expect(rules.lost).toHaveBeenCalledTimes(outcome === 'lost' ? 1 : 0);
  await membership.end();
});

it.each([
  ['are heard again after 4 minutes', 4, true, true, 0],
  ['are muted after 6 minutes, in which they may have begun to talk to somebody else', 6, true, true, 1],
  ['talk on after 6 minutes without the server alone', 6, false, true, 0],
  ['are not muted for the next talk if this one has ended meanwhile', 6, true, false, 0],
] as const)('people whom the others can’t hear %s', async (_, minutes, isCutOff, goesOn, times) => {
  vi.useFakeTimers();
  const { rules, talk, membership } = inTalk();
  vi.mocked(talk.isCutOff).mockReturnValue(isCutOff);
  await membership.enter();
  rules.resume.mockResolvedValue(goesOn);
  fakeHub.lose();
  // Here the timers run along with the clock, so no sleep is seen. Only the time since the person
  // was last heard grows: 240,000 ms stays under the limit of 300,000, 360,000 exceeds it.
  await vi.advanceTimersByTimeAsync(minutes * 60_000);
  // Under the old id the return would count as the same connection, and `resume` would not be
  // asked.
  fakeHub.connectionId += ' anew';
  fakeHub.comeBack();
  await vi.advanceTimersByTimeAsync(1000);
  expect(talk.muteUnasked).toHaveBeenCalledTimes(times);
  await membership.end();
});

it('says goodbye when the page goes, also one that the browser may keep, and is not in the talk if it does', async () => {
  const { rules, membership } = inTalk();
  await membership.enter();
  window.dispatchEvent(Object.assign(new Event('pagehide'), { persisted: true }));
  // Checked before `end`, which says goodbye as well.
  expect(rules.leave).toHaveBeenCalledOnce();
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
  expect(rules.lost).toHaveBeenCalledOnce();
  await membership.end();
});

it('neither the mouse nor the keys that turn pages lead out of a talk', async () => {
  const press = (button: number) => new MouseEvent('mouseup', { button, bubbles: true, cancelable: true });
  const keys = () =>
    new KeyboardEvent('keydown', { key: 'ArrowLeft', altKey: true, bubbles: true, cancelable: true });
  // Built anew for each use, because an event once prevented stays so.
  const waysOut = () => [press(3), press(4), keys()];
  // `dispatchEvent` returns false when a listener has prevented the default.
  const isAllowed = (event: Event) => document.body.dispatchEvent(event);
  const { membership } = inTalk();
  await membership.enter();
  expect(waysOut().some(isAllowed)).toBe(false);
  expect([press(0), press(1)].every(isAllowed)).toBe(true);
  await membership.end();
  expect(waysOut().every(isAllowed)).toBe(true);
});
