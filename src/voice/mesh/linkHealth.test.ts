// @vitest-environment node
import { expect, it } from 'vitest';
import { evaluateLinkHealth, type HealthSample, initialLinkHealth, type LinkHealth } from './linkHealth';

type Situation = Partial<HealthSample>;

/** Evaluates every two seconds, as the mesh does, and tells when what happened. */
function live(from: LinkHealth, until: number, situation: (now: number) => Situation, start = from.sampleAt) {
  let health = from;
  const actions: string[] = [];
  const states: string[] = [];
  for (let now = start + 2000; now <= until; now += 2000) {
    const sample = { now, conn: 'connected' as const, polite: false, passive: false, ...situation(now) };
    const result = evaluateLinkHealth(health, sample);
    health = result.health;
    if (result.action) actions.push(`${now / 1000} ${result.action}`);
    if (states.at(-1) !== health.state) states.push(health.state);
  }
  return { health, actions, states };
}

const talking = (now: number): Situation => ({ packets: now / 20, loss: 0 });
/**
 * Zero packets never count as new audio, but unlike a missing number they let the stall test run.
 */
const silent: Situation = { packets: 0, loss: 0 };
/** Has been connected for four seconds. */
const { health: connected } = live(initialLinkHealth(0), 4000, talking);

// Samples fall on even seconds, so a rung due at 15 s is taken at 16. The polite side adds 4 s to
// both rebuilds, but not to the restart or the end. A failed connection restarts at once, at 6 s,
// and its other rungs count from there: 9 s later is 15, taken at 16. A stall counts from the last
// audio at 4 s and ends without `giveUp`.
it.each<[string, LinkHealth, Situation, string[], string]>([
  [
    'a link that never connects',
    initialLinkHealth(0),
    { conn: 'connecting' },
    ['16 restartIce', '30 rebuild', '46 rebuildRelay', '90 giveUp'],
    'failed',
  ],
  [
    'the same on the polite side',
    initialLinkHealth(0),
    { conn: 'connecting', polite: true },
    ['16 restartIce', '34 rebuild', '50 rebuildRelay', '90 giveUp'],
    'failed',
  ],
  [
    'a link that breaks for good',
    connected,
    { conn: 'failed' },
    ['6 restartIce', '16 rebuild', '24 rebuildRelay', '52 giveUp'],
    'failed',
  ],
  [
    'a connected link without audio, left alone in the end',
    connected,
    silent,
    ['10 restartIce', '16 rebuild', '24 rebuildRelay'],
    'poor',
  ],
  ['a broken link that is only watched', connected, { conn: 'failed', passive: true }, [], 'reconnecting'],
  ['a silent link that is only watched', connected, { ...silent, passive: true }, [], 'connected'],
])('repairs %s', (_, from, situation, expected, state) => {
  const { actions, health } = live(from, 100_000, () => situation);
  expect(actions).toEqual(expected);
  expect(health.state).toBe(state);
});

it.each<[string, LinkHealth, string[]]>([
  ['a first connection', initialLinkHealth(0), ['50 restartIce', '64 rebuild', '78 rebuildRelay']],
  ['the successor of one that worked', connected, ['46 restartIce', '52 rebuild', '60 rebuildRelay']],
])('leaves %s alone for as long as its making goes on', (_, from, expected) => {
  // Progress stops at 40 s. A first connection counts as moving for 10 s more, and each sample
  // until then holds the restart just short of due: at 48 s `badSince` becomes 33 s, so the
  // restart comes at 50 and the rebuild, due at 63, at 64. A successor has only 5 s, hence 46.
  const slow = (now: number) => ({ conn: 'connecting' as const, movedAt: Math.min(now - 1000, 40_000) });
  expect(live(from, 80_000, slow).actions).toEqual(expected);
});

it('goes on calling a link lost that begins anew after all repairs', () => {
  const anew = { ...initialLinkHealth(0), connectedOnce: true };
  expect(live(anew, 10_000, () => ({ conn: 'connecting' })).states).toEqual(['reconnecting']);
});

it('notices audio that flows again after a stall was left alone', () => {
  // The stall was given up at 34 s, 30 s after the last audio. Only a packet count above the
  // remembered 200 ends that.
  const { health } = live(connected, 40_000, () => silent);
  expect(live(health, 42_000, talking).states).toEqual(['connected']);
});

it('shows no interruption of two seconds', () => {
  const blip = live(connected, 12_000, (now) => (now === 6000 ? { conn: 'disconnected' } : talking(now)));
  expect(blip).toMatchObject({ states: ['connected'], actions: [] });
});

it('counts no time without samples, be it towards a stall or a repair', () => {
  const minuteLater = 64_000;
  // The count is still 200 after a gap of 62 s. The gap moves `packetsAt` from 4 s to 66 s, so no
  // stall has begun.
  const stalled = live(connected, minuteLater + 2000, () => ({ packets: 200, loss: 0 }), minuteLater);
  expect(stalled).toMatchObject({ actions: [], states: ['connected'] });

  const { health: broken } = live(connected, 8000, () => ({ conn: 'disconnected', packets: null }));
  // Trouble began at 6 s and had lasted 2 s at the last sample. The gap of 58 s moves its start to
  // 64 s, so the 2.5 s for a restart are over at 68, not at 66.
  const woken = live(
    broken,
    minuteLater + 4000,
    () => ({ conn: 'disconnected', packets: null }),
    minuteLater,
  );
  expect(woken.actions).toEqual(['68 restartIce']);
});

it('repairs in time what broke while nothing was sampled', () => {
  // This sample has no packets, so only the start of trouble sets `sampleAt`. Were it still 4 s,
  // the next sample would see a gap and move the start to 602 s, and the restart would come at
  // 606.
  const { health } = evaluateLinkHealth(connected, {
    now: 600_000,
    conn: 'disconnected',
    polite: false,
    passive: false,
  });
  const { actions } = live(health, 612_000, () => ({ conn: 'disconnected', packets: null }), 600_000);
  expect(actions).toEqual(['604 restartIce', '610 rebuild']);
});

it('takes three samples in a row to call a link poor, and three to take it back', () => {
  // The 0.01 breaks the first run of bad samples, so only the sixth value completes three in a
  // row.
  const losses = [0.1, 0.1, 0.01, 0.1, 0.1, 0.1, 0, 0, 0];
  const shown = losses.map((_, n) => {
    const loss = (now: number) => losses[(now - 6000) / 2000];
    // Replays the samples from the start up to the n-th and keeps the last state. Audio goes on
    // flowing, so loss alone can make the link poor.
    return live(connected, 6000 + n * 2000, (now) => ({ ...talking(now), loss: loss(now) })).health.state;
  });
  expect(shown.map((state) => state === 'poor')).toEqual([
    false,
    false,
    false,
    false,
    false,
    true,
    true,
    true,
    false,
  ]);
});
