// @vitest-environment node
import { expect, it } from 'vitest';
import { stepMicGate } from './stepMicGate';

/**
 * What a level at the threshold leaves behind at 1000, with the hold of 400 ms.
 */
const OPEN = { open: true, holdUntil: 1400 };
const CLOSED = { open: false, holdUntil: 1400 };

it.each([
  ['opens at the threshold', CLOSED, 0.12, 0.12, 5000, true, { open: true, holdUntil: 5400 }],
  ['bridges a short pause', OPEN, 0.05, 0.12, 1400, true, OPEN],
  ['closes after a long one', OPEN, 0.05, 0.12, 1401, true, CLOSED],
  ['stays closed in silence, also within the hold', CLOSED, 0.05, 0.12, 1200, true, CLOSED],
  ['lets everything pass at threshold 0', CLOSED, 0, 0, 5000, true, OPEN],
  ['lets everything pass without a meter', CLOSED, 0, 0.12, 5000, false, OPEN],
] as const)('%s', (_, gate, level, threshold, now, isMeterRunning, next) => {
  // The rows at 1400 and 1401 show that the hold includes its last millisecond. Where everything
  // passes, `holdUntil` stays 1400 although it is 5000 by then: that way of opening starts no
  // hold.
  expect(stepMicGate(gate, level, threshold, now, isMeterRunning)).toEqual(next);
});
