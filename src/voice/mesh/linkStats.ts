import type { LinkState } from './linkHealth';

/** How a link does, as views show it. */
export interface LinkStats {
  state: LinkState;
  rttMs: number | null;
  jitterMs: number | null;
  jitterBufferMs: number | null;
  route: 'unknown' | 'direct' | 'relay';
  protocol: string | null;
  /** Share of the audio packets that were lost, 0 to 1. */
  loss: number;
  /** Share of the audio that was made up to cover gaps, 0 to 1. */
  concealment: number;
  kbpsIn: number;
  kbpsOut: number;
}

/** One statistics report, reduced to what is shown or compared with the next one. */
export interface RawLinkStats
  extends Pick<LinkStats, 'rttMs' | 'jitterMs' | 'jitterBufferMs' | 'route' | 'protocol'> {
  packets: number | null;
  lost: number;
  /** Audio samples made up to cover gaps, silence left out. */
  concealed: number;
  samples: number;
  audioLevel: number | null;
  bytesIn: number;
  bytesOut: number;
}

const SLOW_RTT_MS = 150;
const SLIGHT_LOSS = 0.02;

/** `before` is the connection's previous sample, taken `seconds` earlier. */
export function deriveLinkStats(
  before: RawLinkStats | null,
  now: RawLinkStats,
  state: LinkState,
  seconds: number,
): LinkStats {
  const received = (now.packets ?? 0) - (before?.packets ?? 0);
  const lost = now.lost - (before?.lost ?? 0);
  const concealed = now.concealed - (before?.concealed ?? 0);
  const samples = now.samples - (before?.samples ?? 0);
  const kbps = (bytes: number, bytesBefore = bytes) =>
    seconds > 0 ? Math.max(0, Math.round(((bytes - bytesBefore) * 8) / seconds / 1000)) : 0;
  const { rttMs, jitterMs, jitterBufferMs, route, protocol } = now;
  return {
    state,
    rttMs,
    jitterMs,
    jitterBufferMs,
    route,
    protocol,
    loss: received + lost > 0 ? Math.max(0, lost) / (received + lost) : 0,
    concealment: samples > 0 ? Math.max(0, concealed) / samples : 0,
    kbpsIn: kbps(now.bytesIn, before?.bytesIn),
    kbpsOut: kbps(now.bytesOut, before?.bytesOut),
  };
}

/** Signal bars from 0 to 4. */
export function linkBars(state: LinkState, stats: LinkStats | null): number {
  if (state === 'failed') return 0;
  if (state === 'reconnecting' || state === 'connecting') return 1;
  if (state === 'poor') return 2;
  return (stats?.rttMs ?? 0) > SLOW_RTT_MS || (stats?.loss ?? 0) > SLIGHT_LOSS ? 3 : 4;
}
