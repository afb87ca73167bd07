import { afterEach, expect, it, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { createMembership } from './membership';
import type { Talk } from './talk';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

afterEach(() => void vi.useRealTimers());

it.each([
  ['a minute goes on talking', 60_000, true],
  ['a night is not heard in the morning', 8 * 3_600_000, false],
])('a device that slept for %s', async (_, sleptMs, goesOn) => {
  vi.useFakeTimers();
  let isOver = false;
  const talk = {
    isOver: () => isOver,
    announce: vi.fn(),
    wake: vi.fn(),
    mesh: { refreshRoles: vi.fn() },
  } as unknown as Talk;
  const rules = {
    join: vi.fn(async () => true),
    resume: vi.fn(async () => true),
    leave: vi.fn(async () => undefined),
    lost: vi.fn(() => {
      isOver = true;
    }),
  };
  const membership = createMembership(talk, rules);
  await membership.enter();

  // Timers stand still meanwhile.
  vi.setSystemTime(Date.now() + sleptMs);
  fakeHub.lose();
  fakeHub.connectionId = `after ${sleptMs}`;
  fakeHub.comeBack();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(rules.resume).toHaveBeenCalledTimes(goesOn ? 1 : 0);
  expect(rules.lost).toHaveBeenCalledTimes(goesOn ? 0 : 1);
  await membership.end();
});
