import { evaluateLinkHealth, type RecoveryAction, SAMPLING_GAP_MS } from './linkHealth';
import { deriveLinkStats, linkBars } from './linkStats';
import type { MeshOptions } from './meshOptions';
import { addToLog, describeSample, type MeshPeer } from './meshPeer';
import { parseRtcStats } from './parseRtcStats';

const STATS_INTERVAL_MS = 2000;

interface WatchOptions {
  peers: ReadonlyMap<string, MeshPeer>;
  now: () => number;
  isPassive: (peerId: string) => boolean;
  onLink: MeshOptions['onLink'];
  repair: (peer: MeshPeer, action: RecoveryAction) => void;
}

/** Samples the statistics of all links, judges how they do, and has the broken ones repaired. */
export function createLinkWatch({ peers, now, isPassive, onLink, repair }: WatchOptions) {
  let timer: ReturnType<typeof setInterval> | undefined;
  const isCurrent = (peer: MeshPeer) => peers.get(peer.id) === peer;

  function judge(peer: MeshPeer, sample?: { packets: number | null; loss: number }): void {
    if (!isCurrent(peer)) return;
    const { pc, health: before } = peer;
    // After a sleep, events come before the timer's next sample. Judged by them alone, the time asleep would
    // count as time in trouble and use up every repair at once.
    const hasSlept = before.trouble && now() - before.sampleAt > SAMPLING_GAP_MS;
    if (!sample && hasSlept && pc.connectionState !== 'connected') {
      void sampleOne(peer);
      return;
    }
    const { health, action } = evaluateLinkHealth(before, {
      now: now(),
      conn: pc.connectionState,
      ...sample,
      rttMs: peer.stats?.rttMs,
      polite: peer.polite,
      passive: isPassive(peer.id),
      movedAt: peer.movedAt,
    });
    peer.health = health;
    const bars = linkBars(health.state, peer.stats);
    if (health.state !== before.state) {
      const states = `${pc.connectionState}/${pc.iceConnectionState}`;
      addToLog(peer, now(), `${before.state} -> ${health.state} (${states})`);
    }
    if (health.state !== before.state || bars !== peer.bars) {
      peer.bars = bars;
      onLink(peer.id, health.state, bars);
    }
    // The owner may have removed the peer just now.
    if (!action || !isCurrent(peer)) return;
    addToLog(peer, now(), `action ${action}`);
    repair(peer, action);
  }

  async function sampleOne(peer: MeshPeer): Promise<void> {
    const report = await peer.pc.getStats().catch(() => null);
    if (!report || !isCurrent(peer)) return;
    const raw = parseRtcStats(report as Iterable<[string, RTCStats]>);
    const at = now();
    const seconds = peer.raw ? (at - peer.rawAt) / 1000 : 0;
    const stats = deriveLinkStats(peer.raw, raw, peer.health.state, seconds);
    Object.assign(peer, { raw, rawAt: at, stats });
    addToLog(peer, at, describeSample(stats, raw));
    judge(peer, { packets: raw.packets, loss: stats.loss });
  }

  /** A hidden page watches broken links only: were it to stop, two hidden pages would stay cut off. */
  function sample(): void {
    for (const peer of [...peers.values()]) {
      if (!document.hidden || peer.health.trouble) void sampleOne(peer);
    }
  }

  return {
    judge,
    sample,
    start() {
      timer ??= setInterval(sample, STATS_INTERVAL_MS);
    },
    stop() {
      clearInterval(timer);
      timer = undefined;
    },
  };
}
