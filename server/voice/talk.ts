/**
 * The people who talk in one voice channel or call, and what they tell each other there. Sound and pictures
 * flow between them directly; this carries only what their connections need to find each other.
 */
import type {
  PeerJoined,
  PeerLeft,
  PeerState,
  SignalEnvelope,
  SignalPayload,
  TalkEntry,
  VideoKinds,
} from '@/core/wire/voice';
import { later } from '../safely';

/** A way to one device, or to a bot. */
export interface Line {
  readonly id: string;
  readonly userId: string;
}

export interface TalkEvents {
  participants: TalkEntry;
  joined: PeerJoined;
  left: PeerLeft;
  signal: SignalEnvelope;
  state: PeerState;
  videoKinds: VideoKinds;
}

/** One event with its payload, as a whole. */
export type TalkEvent = { [E in keyof TalkEvents]: { event: E; payload: TalkEvents[E] } }[keyof TalkEvents];

type Tell<L> = <E extends keyof TalkEvents>(to: L[], event: E, payload: TalkEvents[E]) => void;

interface Seat<L> {
  line: L;
  state: PeerState | null;
  videoKinds: VideoKinds | null;
  /** The connection that had this place before, if its owner reconnected. */
  resumes: string | null;
  /** Devices of the same person whose place this one took. */
  replaced: Set<string>;
  /** Set while the connection is lost and the seat waits for its return. */
  absence: { timer: NodeJS.Timeout; missed: ((line: L) => void)[] } | null;
}

interface Rules<L> {
  tell: Tell<L>;
  /** How long the place of a lost connection is kept. */
  holdMs: number;
  /** A lost connection did not come back in time. */
  onExpired(userId: string): void;
}

export class Talk<L extends Line> {
  private readonly seats = new Map<string, Seat<L>>();
  /** How people were when last heard of, also those who have left: whoever was muted comes back muted. */
  private readonly lastStates = new Map<string, NonNullable<TalkEntry['own']>>();

  constructor(private readonly rules: Rules<L>) {}

  /** Everyone with a seat, also those whose connection is lost for the moment. */
  userIds(): string[] {
    return [...this.seats.keys()];
  }

  /** The ways to everyone who is there right now. */
  lines(): L[] {
    return [...this.seats.values()].flatMap(({ line, absence }) => (absence ? [] : line));
  }

  has(line: Line): boolean {
    const seat = this.seats.get(line.userId);
    return seat?.line.id === line.id && !seat.absence;
  }

  /** Whether the line can hang up for its person: no other device of theirs is here. */
  mayLeave(line: Line): boolean {
    const seat = this.seats.get(line.userId);
    return !seat || !!seat.absence || seat.line.id === line.id;
  }

  /** How the person was on another device, which they take the talk over from. */
  stateElsewhere(line: Line): TalkEntry['own'] {
    return this.has(line) ? undefined : this.lastStates.get(line.userId);
  }

  /**
   * Gives the person a seat on this line, and returns the line that loses it. With `resumes`, the person goes on from
   * a place that this talk knows nothing of, as after a restart; the others may still hold the link to it.
   */
  join(line: L, resumes: string | null = null, own = this.lastStates.get(line.userId)): L | null {
    if (this.has(line)) {
      this.welcome(line);
      return null;
    }
    const before = this.seats.get(line.userId);
    if (before) this.leave(line.userId);
    const replaced = new Set(before?.replaced).add(before?.line.id ?? '');
    this.tellOthers(line.userId, 'joined', { userId: line.userId, connectionId: line.id, resumes });
    this.seats.set(line.userId, { line, state: null, videoKinds: null, resumes, replaced, absence: null });
    this.welcome(line, own);
    return before && !before.absence ? before.line : null;
  }

  /**
   * Lets a person who reconnected go on where the earlier connection was. `replaced` means that another of
   * their devices has taken over meanwhile.
   */
  resume(line: L, previousId: string): 'resumed' | 'replaced' | 'unknown' {
    const seat = this.seats.get(line.userId);
    if (!seat) return 'unknown';
    if (seat.line.id === line.id) {
      this.welcome(line);
      return 'resumed';
    }
    if (seat.line.id !== previousId) return seat.replaced.has(previousId) ? 'replaced' : 'unknown';
    // A cut line can look alive for a while, and the others hold a place only for one that was dropped.
    this.drop(seat.line);
    const missed = seat.absence?.missed ?? [];
    clearTimeout(seat.absence?.timer);
    seat.absence = null;
    seat.line = line;
    seat.resumes = previousId;
    if (seat.state) seat.state = { ...seat.state, connectionId: line.id };
    this.tellOthers(line.userId, 'joined', {
      userId: line.userId,
      connectionId: line.id,
      resumes: previousId,
    });
    for (const tell of missed) tell(line);
    this.welcome(line);
    return 'resumed';
  }

  /** The connection is lost; the seat is kept for its return. */
  drop(line: Line): void {
    const seat = this.seats.get(line.userId);
    if (!seat || !this.has(line)) return;
    const timer = later(this.rules.holdMs, () => {
      this.seats.delete(line.userId);
      this.rules.onExpired(line.userId);
    });
    // Whole groups drop at once, and none of them can still be told of the others.
    const missed = [...this.seats.values()]
      .filter(({ absence }) => absence)
      .map(
        ({ line: gone }) =>
          (back: L) =>
            this.rules.tell([back], 'left', lost(gone)),
      );
    seat.absence = { timer, missed };
    if (seat.state) seat.state = { ...seat.state, speaking: false };
    this.tellOthers(line.userId, 'left', lost(line));
  }

  leave(userId: string): boolean {
    const seat = this.seats.get(userId);
    if (!seat) return false;
    clearTimeout(seat.absence?.timer);
    this.seats.delete(userId);
    this.tellOthers(userId, 'left', { userId, connectionId: seat.line.id, dropped: false });
    return true;
  }

  /** Whoever has left begins anew when they return. */
  forget(userId: string): void {
    this.lastStates.delete(userId);
  }

  /** Empties the talk without a word. */
  close(): void {
    for (const { absence } of this.seats.values()) clearTimeout(absence?.timer);
    this.seats.clear();
  }

  signal(from: Line, targetId: string, payload: SignalPayload): void {
    const target = this.lines().filter(({ id }) => id === targetId && id !== from.id);
    this.rules.tell(target, 'signal', { fromConnectionId: from.id, fromUserId: from.userId, payload });
  }

  setState(line: Line, flags: Pick<PeerState, 'muted' | 'deafened' | 'speaking'>): void {
    const seat = this.seats.get(line.userId);
    if (!seat) return;
    seat.state = { userId: line.userId, connectionId: line.id, ...flags };
    this.lastStates.set(line.userId, { muted: flags.muted, deafened: flags.deafened });
    this.tellOthers(line.userId, 'state', seat.state);
  }

  setVideoKinds(kinds: VideoKinds): void {
    const seat = this.seats.get(kinds.userId);
    if (!seat) return;
    seat.videoKinds = kinds;
    this.tellOthers(kinds.userId, 'videoKinds', kinds);
  }

  hasVideo(userId: string): boolean {
    const kinds = this.seats.get(userId)?.videoKinds;
    return Boolean(kinds?.cameraStreamId || kinds?.screenStreamId);
  }

  /** Who is there, and how they are: all that a device needs to be up to date. */
  private welcome(line: L, own?: TalkEntry['own']): void {
    const others = [...this.seats.values()].filter((seat) => seat.line !== line && !seat.absence);
    this.rules.tell([line], 'participants', {
      participants: others.map(({ line: { userId, id }, resumes }) => ({
        userId,
        connectionId: id,
        resumes,
      })),
      ...(own && { own }),
    });
    for (const { state, videoKinds } of others) {
      if (state) this.rules.tell([line], 'state', state);
      if (videoKinds) this.rules.tell([line], 'videoKinds', videoKinds);
    }
  }

  private tellOthers<E extends keyof TalkEvents>(userId: string, event: E, payload: TalkEvents[E]): void {
    this.rules.tell(
      this.lines().filter((line) => line.userId !== userId),
      event,
      payload,
    );
    if (event !== 'joined' && event !== 'left') return;
    for (const { line, absence } of this.seats.values()) {
      if (line.userId === userId) continue;
      absence?.missed.push((back) => this.rules.tell([back], event, payload));
    }
  }
}

const lost = ({ id, userId }: Line): PeerLeft => ({ userId, connectionId: id, dropped: true });
