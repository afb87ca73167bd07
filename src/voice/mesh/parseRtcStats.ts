/*
 * Turns one WebRTC statistics report into a flat record of a link's totals and readings. A single
 * pass indexes the entries by id, adds up the bytes and picks the microphone's inbound stream; the
 * candidate pair and its two candidates are looked up only afterwards, since a report may list
 * them in any order. Nothing is kept between calls, and the counters are running totals, so a rate
 * needs two reports.
 */
import type { RawLinkStats } from './linkStats';

/** Entries of a statistics report; browsers leave out what they do not know. */
interface StatsEntry extends RTCStats {
  // transport
  selectedCandidatePairId?: string;
  // inbound-rtp and outbound-rtp
  kind?: string;
  mid?: string;
  bytesReceived?: number;
  bytesSent?: number;
  packetsReceived?: number;
  packetsLost?: number;
  jitter?: number;
  concealedSamples?: number;
  silentConcealedSamples?: number;
  totalSamplesReceived?: number;
  jitterBufferDelay?: number;
  jitterBufferEmittedCount?: number;
  audioLevel?: number;
  // candidate-pair
  state?: string;
  nominated?: boolean;
  selected?: boolean;
  currentRoundTripTime?: number;
  localCandidateId?: string;
  remoteCandidateId?: string;
  // local-candidate and remote-candidate
  candidateType?: string;
  relayProtocol?: string;
  protocol?: string;
}

/**
 * Keeps an unknown time as null, where multiplying would give NaN; 0.05 s becomes 50.
 */
const inMs = (seconds: number | undefined) => (seconds === undefined ? null : seconds * 1000);

export function parseRtcStats(report: Iterable<[string, StatsEntry]>): RawLinkStats {
  const entries = new Map<string, StatsEntry>();
  let selectedPairId: string | undefined;
  let usablePair: StatsEntry | undefined;
  let audio: StatsEntry | undefined;
  let bytesIn = 0;
  let bytesOut = 0;
  for (const [id, entry] of report) {
    entries.set(id, entry);
    if (entry.type === 'transport') {
      // A transport without a selected pair must not wipe out the one already found.
      selectedPairId = entry.selectedCandidatePairId ?? selectedPairId;
    } else if (entry.type === 'inbound-rtp') {
      bytesIn += entry.bytesReceived ?? 0;
      if (entry.kind === 'audio' && isEarlierSlot(entry, audio)) audio = entry;
    } else if (entry.type === 'outbound-rtp') {
      bytesOut += entry.bytesSent ?? 0;
    } else if (entry.type === 'candidate-pair' && entry.state === 'succeeded') {
      if (entry.nominated || entry.selected) usablePair = entry;
    }
  }
  // The transport's own choice comes first. Where it names none, or one that is not in the report,
  // the last succeeded pair marked nominated or selected serves instead.
  const pair = (selectedPairId && entries.get(selectedPairId)) || usablePair;
  return { ...audioStats(audio), ...routeStats(pair, entries), bytesIn, bytesOut };
}

/** The microphone has the lowest media id; screen sound comes later. */
function isEarlierSlot(entry: StatsEntry, taken: StatsEntry | undefined): boolean {
  if (!taken) return true;
  if (entry.mid === undefined) return false;
  // Compared as numbers, since as text '10' would come before '2'.
  return taken.mid === undefined || Number(entry.mid) < Number(taken.mid);
}

/**
 * No audio stream gives null packets, which differs from a stream that has received 0. Concealment
 * during silence is taken off: 500 concealed samples, 450 of them silent, count as 50. The buffer
 * delay is a sum over all emitted samples, so 960 s over 48000 samples is 20 ms; with none emitted
 * it is null.
 */
function audioStats(audio: StatsEntry | undefined) {
  const emitted = audio?.jitterBufferEmittedCount ?? 0;
  return {
    packets: audio ? (audio.packetsReceived ?? 0) : null,
    lost: audio?.packetsLost ?? 0,
    jitterMs: inMs(audio?.jitter),
    concealed: (audio?.concealedSamples ?? 0) - (audio?.silentConcealedSamples ?? 0),
    samples: audio?.totalSamplesReceived ?? 0,
    jitterBufferMs: emitted > 0 ? inMs((audio?.jitterBufferDelay ?? 0) / emitted) : null,
    audioLevel: audio?.audioLevel ?? null,
  };
}

/**
 * One relayed end is enough to make the route 'relay'. Without a known local candidate the route
 * stays 'unknown', even if the remote one is a relay.
 */
function routeStats(
  pair: StatsEntry | undefined,
  entries: ReadonlyMap<string, StatsEntry>,
): Pick<RawLinkStats, 'rttMs' | 'route' | 'protocol'> {
  const local = entries.get(pair?.localCandidateId ?? '');
  const remote = entries.get(pair?.remoteCandidateId ?? '');
  const isRelayed = local?.candidateType === 'relay' || remote?.candidateType === 'relay';
  return {
    rttMs: inMs(pair?.currentRoundTripTime),
    route: local ? (isRelayed ? 'relay' : 'direct') : 'unknown',
    protocol: local?.relayProtocol || local?.protocol || null,
  };
}
