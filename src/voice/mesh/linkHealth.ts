/**
 * `connecting`: never connected yet. `poor`: connected but lossy, slow or without audio.
 * `reconnecting`: was connected, now in trouble. `failed`: every repair was tried.
 */
export type LinkState = 'connecting' | 'connected' | 'poor' | 'reconnecting' | 'failed';

export type RecoveryAction = 'restartIce' | 'rebuild' | 'rebuildRelay' | 'giveUp';

/** Not connected yet, not connected any more, or connected without new audio packets. */
type Trouble = 'connect' | 'transport' | 'stall';

/** What is remembered of one link between evaluations; times are in milliseconds. */
export interface LinkHealth {
  readonly state: LinkState;
  readonly connectedOnce: boolean;
  readonly trouble: Trouble | null;
  /** Where the ladder's times are measured from. */
  readonly badSince: number;
  /** The highest rung taken; 4 means given up. */
  readonly step: number;
  /** Audio packets when their number last grew; null for a new connection. */
  readonly packets: number | null;
  readonly packetsAt: number;
  readonly sampleAt: number;
  readonly poor: boolean;
  readonly poorRun: number;
  readonly goodRun: number;
  /** A stall outlasted every repair, so it is left alone until audio flows again. */
  readonly stallDone: boolean;
}

export interface HealthSample {
  now: number;
  conn: RTCPeerConnectionState;
  /** Present in statistics samples only; null without inbound audio. */
  packets?: number | null;
  /** Present in statistics samples only, 0 to 1. */
  loss?: number;
  rttMs?: number | null;
  polite: boolean;
  /** No stall test and no repairs: the link is only watched. */
  passive: boolean;
  /** When the making of the connection last went on. */
  movedAt?: number;
}

/**
 * When each rung is due, in milliseconds of trouble. The last one gives up. Slow devices in a large group take many
 * seconds for their first connections, and a repair would only make them begin again.
 */
export const RECOVERY_LADDERS: Record<Trouble, readonly [number, number, number, number]> = {
  connect: [15_000, 30_000, 45_000, 90_000],
  transport: [2500, 9000, 17_000, 45_000],
  stall: [5000, 11_000, 19_000, 30_000],
};
/** The polite side rebuilds later, so that the two sides do not tear down each other's attempt. */
const POLITE_DELAY_MS = 4000;
/** A longer pause between samples means that the page was hidden or the device slept. */
export const SAMPLING_GAP_MS = 6000;
/**
 * A connection whose making went on this recently is slow, not broken: a repair would throw away what it has. Shorter
 * than the time between two repairs, which would otherwise wait for each other.
 */
const STANDSTILL_MS: Record<Trouble, number> = { connect: 10_000, transport: 5000, stall: 0 };
const STALL_MS = 5000;
/** Interruptions up to this long are not shown. */
const BLIP_MS = 2500;
const POOR_LOSS = 0.08;
const POOR_RTT_MS = 400;
const RUN_TO_CHANGE = 3;

export const initialLinkHealth = (now: number): LinkHealth => ({
  state: 'connecting',
  connectedOnce: false,
  trouble: 'connect',
  badSince: now,
  step: 0,
  packets: null,
  packetsAt: now,
  sampleAt: now,
  poor: false,
  poorRun: 0,
  goodRun: 0,
  stallDone: false,
});

/** One rung further, so that the two sides do not go on resetting each other. */
export const afterRemoteReset = (health: LinkHealth): LinkHealth => ({
  ...health,
  step: Math.min(3, Math.max(health.step, 1) + 1),
});

type Draft = { -readonly [Key in keyof LinkHealth]: LinkHealth[Key] };

/** Judges a link anew; at most one repair is due at a time. */
export function evaluateLinkHealth(
  health: LinkHealth,
  sample: HealthSample,
): { health: LinkHealth; action?: RecoveryAction } {
  const next: Draft = { ...health };
  const hasNewAudio = countPackets(next, sample);
  if (sample.conn === 'connected') judgeConnected(next, sample, hasNewAudio);
  else if (!next.trouble && sample.conn !== 'closed') {
    startTrouble(next, next.connectedOnce ? 'transport' : 'connect', sample.now);
    // A hidden page samples no healthy link: what went before must not count as a gap in this trouble.
    next.sampleAt = sample.now;
  }
  const action = next.trouble && !sample.passive ? climb(next, next.trouble, sample) : undefined;
  next.state = stateOf(next, sample.now);
  return { health: next, action };
}

function startTrouble(next: Draft, trouble: Trouble, since: number): void {
  next.trouble = trouble;
  next.badSince = since;
  next.step = 0;
}

function endTrouble(next: Draft): void {
  next.trouble = null;
  next.step = 0;
}

/** Tells whether audio packets have arrived since the last sample. */
function countPackets(next: Draft, { now, conn, packets }: HealthSample): boolean {
  if (packets === undefined) return false;
  const gap = now - next.sampleAt;
  if (gap > SAMPLING_GAP_MS) {
    // Time without samples counts towards nothing; but what began within it began no later than now.
    next.packetsAt = Math.min(now, next.packetsAt + gap);
    if (next.trouble) next.badSince = Math.min(now, next.badSince + gap);
  }
  next.sampleAt = now;
  if (conn !== 'connected' || packets === null || packets <= (next.packets ?? 0)) return false;
  next.packets = packets;
  next.packetsAt = now;
  next.stallDone = false;
  return true;
}

function judgeConnected(next: Draft, sample: HealthSample, hasNewAudio: boolean): void {
  const { now, packets, loss, rttMs, passive } = sample;
  if (next.trouble === 'connect' || next.trouble === 'transport') {
    endTrouble(next);
    next.packetsAt = now;
  } else if (next.trouble === 'stall' && hasNewAudio) {
    endTrouble(next);
  }
  if (!next.connectedOnce) {
    next.connectedOnce = true;
    next.packetsAt = now;
  }
  const mayStall = !next.trouble && !next.stallDone && !passive && packets !== undefined;
  if (mayStall && now - next.packetsAt >= STALL_MS) startTrouble(next, 'stall', next.packetsAt);

  if (loss === undefined) return;
  const isBad = loss > POOR_LOSS || (rttMs ?? 0) > POOR_RTT_MS;
  next.poorRun = isBad ? next.poorRun + 1 : 0;
  next.goodRun = isBad ? 0 : next.goodRun + 1;
  if (next.poorRun >= RUN_TO_CHANGE) next.poor = true;
  if (next.goodRun >= RUN_TO_CHANGE) next.poor = false;
}

/** Takes the next rung of the ladder if it is due. */
function climb(
  next: Draft,
  trouble: Trouble,
  { now, conn, polite, movedAt = Number.NEGATIVE_INFINITY }: HealthSample,
): RecoveryAction | undefined {
  if (conn !== 'failed' && now - movedAt < STANDSTILL_MS[trouble]) {
    // The repairs keep their distance from each other.
    const due = RECOVERY_LADDERS[trouble][next.step] ?? 0;
    next.badSince = Math.max(next.badSince, now - due);
    return undefined;
  }
  const elapsed = now - next.badSince;
  const delay = polite ? POLITE_DELAY_MS : 0;
  const [restart, rebuild, relay, end] = RECOVERY_LADDERS[trouble];
  if (next.step === 0 && (elapsed >= restart || (conn === 'failed' && trouble !== 'stall'))) {
    next.step = 1;
    return 'restartIce';
  }
  if (next.step === 1 && elapsed >= rebuild + delay) {
    next.step = 2;
    return 'rebuild';
  }
  if (next.step === 2 && elapsed >= relay + delay) {
    next.step = 3;
    return 'rebuildRelay';
  }
  if (next.step !== 3 || elapsed < end) return undefined;
  if (trouble === 'stall' && conn === 'connected') {
    endTrouble(next);
    next.stallDone = true;
    return undefined;
  }
  next.step = 4;
  return 'giveUp';
}

function stateOf(health: LinkHealth, now: number): LinkState {
  if (health.step >= 4) return 'failed';
  // Where all repairs failed and the two began anew, it is still a lost link that people wait for.
  if (health.trouble === 'connect') return health.connectedOnce ? 'reconnecting' : 'connecting';
  if (health.trouble === 'stall') return 'reconnecting';
  if (health.trouble) return now - health.badSince >= BLIP_MS ? 'reconnecting' : health.state;
  return health.poor || health.stallDone ? 'poor' : 'connected';
}
