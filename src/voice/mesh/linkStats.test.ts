// @vitest-environment node
import { expect, it } from 'vitest';
import type { LinkState } from './linkHealth';
import { deriveLinkStats, linkBars } from './linkStats';
import { parseRtcStats } from './parseRtcStats';

/** Screen sound comes first in the report, and an unused pair last. */
const report = (packetsReceived: number, packetsLost: number, bytesReceived: number) =>
  Object.entries({
    screen: { type: 'inbound-rtp', kind: 'audio', mid: '10', packetsReceived: 7, bytesReceived: 0 },
    mic: {
      type: 'inbound-rtp',
      kind: 'audio',
      mid: '2',
      packetsReceived,
      packetsLost,
      bytesReceived,
      jitter: 0.004,
      concealedSamples: packetsLost * 960 + 500,
      silentConcealedSamples: 500,
      totalSamplesReceived: packetsReceived * 960,
      jitterBufferDelay: 90,
      jitterBufferEmittedCount: 1500,
    },
    video: { type: 'outbound-rtp', kind: 'video', bytesSent: 5000 },
    transport: { type: 'transport', selectedCandidatePairId: 'used' },
    used: {
      type: 'candidate-pair',
      currentRoundTripTime: 0.2,
      localCandidateId: 'near',
      remoteCandidateId: 'far',
    },
    other: { type: 'candidate-pair', state: 'succeeded', nominated: true, localCandidateId: 'far' },
    near: { type: 'local-candidate', candidateType: 'host', protocol: 'udp' },
    far: { type: 'remote-candidate', candidateType: 'relay' },
  }) as never;

it('compares the microphone’s packets and the traffic of two samples', () => {
  const before = parseRtcStats(report(100, 0, 10_000));
  const after = parseRtcStats(report(190, 10, 20_000));
  // Between the samples 90 packets arrived and 10 were lost, so the loss is 10 / 100. The 10,000
  // new bytes in 2 s make 40 kbit/s, while the bytes sent stay at 5000 and give 0. The jitter
  // buffer's 90 s over 1500 samples are 60 ms each.
  expect(deriveLinkStats(before, after, 'connected', 2)).toEqual({
    state: 'connected',
    rttMs: 200,
    jitterMs: 4,
    jitterBufferMs: 60,
    route: 'relay',
    protocol: 'udp',
    loss: 0.1,
    concealment: 9600 / (90 * 960),
    kbpsIn: 40,
    kbpsOut: 0,
  });
  // Without an earlier sample the counts run from zero, which gives 10 lost of 200. Traffic has
  // nothing to be compared with and stays 0.
  expect(deriveLinkStats(null, after, 'connected', 0)).toMatchObject({ loss: 0.05, kbpsIn: 0, kbpsOut: 0 });
});

it('makes do with an empty report', () => {
  const raw = parseRtcStats([]);
  expect(raw).toMatchObject({ packets: null, rttMs: null, route: 'unknown', protocol: null });
  // Nothing received and no samples would mean dividing by zero; both shares must come out as 0,
  // not NaN.
  expect(deriveLinkStats(null, raw, 'connecting', 0)).toMatchObject({ loss: 0, concealment: 0 });
});

// In the first four rows the state alone decides. For a connected link both limits are exclusive:
// 150 ms with a loss of 0.02 still has four bars, and passing either one costs a bar.
it.each<[LinkState, number, number, number]>([
  ['failed', 0, 0, 0],
  ['connecting', 0, 0, 1],
  ['reconnecting', 0, 0, 1],
  ['poor', 0, 0, 2],
  ['connected', 151, 0, 3],
  ['connected', 150, 0.03, 3],
  ['connected', 150, 0.02, 4],
])('%s with %i ms and a loss of %f has %i bars', (state, rttMs, loss, bars) => {
  const stats = deriveLinkStats(null, parseRtcStats([]), state, 0);
  // The tested values come after the spread, so that they replace the null and the 0 of the empty
  // report.
  expect(linkBars(state, { ...stats, rttMs, loss })).toBe(bars);
});
