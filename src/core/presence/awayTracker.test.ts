/*
 * Runs the tracker on fake timers and window events and collects in `sent` what its sender is
 * told. The tracker keeps its state in the module, so each test starts it anew and stops it
 * afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { announceAway, markActive, setAwaySender, startAwayTracker } from './awayTracker';

let connected: boolean;
let sent: boolean[];
let stop: () => void;

const happens = (event: string) => window.dispatchEvent(new Event(event));

beforeEach(() => {
  vi.useFakeTimers();
  // Goes back to present before `sent` is emptied, so a report this causes is not counted.
  markActive();
  connected = true;
  sent = [];
  setAwaySender(async (away) => {
    if (!connected) throw new Error('not connected');
    sent.push(away);
  });
  stop = startAwayTracker();
});
afterEach(() => stop());

it('reports five minutes without input, and the first input after them', () => {
  vi.advanceTimersByTime(200_000);
  happens('mousemove');
  // The move at 200,000 ms restarted the countdown, so 1 ms of the 300,000 is left here.
  vi.advanceTimersByTime(299_999);
  expect(sent).toEqual([]);
  vi.advanceTimersByTime(1);
  happens('mousemove');
  happens('keydown');
  expect(sent).toEqual([true, false]);
});

it('reports after the next connect what changed without a connection', async () => {
  connected = false;
  happens('blur');
  await vi.advanceTimersByTimeAsync(0);
  expect(sent).toEqual([]);
  connected = true;
  announceAway();
  expect(sent).toEqual([true]);
});

it('runs once, and sends nothing once stopped', () => {
  startAwayTracker()();
  happens('blur');
  happens('focus');
  expect(sent).toEqual([true, false]);
  stop();
  happens('blur');
  announceAway();
  vi.advanceTimersByTime(600_000);
  expect(sent).toEqual([true, false]);
});
