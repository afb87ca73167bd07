// @vitest-environment node
import { expect, it, vi } from 'vitest';
import { proximityFactor, setProximityVolumes } from './proximity';
import { streamVolumeKey, volumeCurve, volumeKeyUser } from './volumes';

// Each row is a stored volume and its gain. 0.5 gives 0.5 ** 3 = 0.125, 1.5 lies above the curve
// and stays, 3 is cut to 2 and -1 to 0.
it.each([
  [undefined, 1],
  [0.5, 0.125],
  [1, 1],
  [1.5, 1.5],
  [3, 2],
  [-1, 0],
])('plays a stored volume of %s at %s', (stored, gain) => expect(volumeCurve(stored)).toBe(gain));

it('finds the person of either volume key', () => {
  expect([streamVolumeKey('ada'), 'ada'].map(volumeKeyUser)).toEqual(['ada', 'ada']);
});

it('weakens voices by distance only in the room that measured it', () => {
  // Ben has no entry, so he keeps the factor 1 even in the measured room.
  setProximityVolumes('lounge', new Map([['ada', 0.5]]));
  expect([proximityFactor('lounge', 'ada'), proximityFactor('lounge', 'ben')]).toEqual([0.5, 1]);
  expect(proximityFactor('kitchen', 'ada')).toBe(1);
});

it('holds the microphone in the background until the last talk ends, also after a failure', async () => {
  const calls: string[] = [];
  // The refused first start records nothing, so the one `start` in the list belongs to a later
  // attempt.
  const start = vi.fn(async () => void calls.push('start')).mockRejectedValueOnce(new Error('refused'));
  const CallKeepAlive = { start, stop: async () => void calls.push('stop') };
  // `doMock` is not hoisted: it works only for imports that run after it, hence the `await import`
  // below.
  vi.doMock('@/core/api/platform', () => ({ isNativeAndroid: true }));
  vi.doMock('@/core/api/ownPhonePlugins', () => ({ CallKeepAlive }));
  const { setCallKeepAlive } = await import('./callKeepAlive');

  await expect(setCallKeepAlive('voice', true)).rejects.toThrow('refused');
  await Promise.all([
    setCallKeepAlive('direct', true),
    setCallKeepAlive('voice', false),
    setCallKeepAlive('direct', false),
  ]);
  expect(calls).toEqual(['start', 'stop']);
});
