export interface TalkTimes {
  /** How long the place of a lost connection is kept. */
  holdMs: number;
  /** How long a call rings at most. Clients give up a little earlier. */
  ringMs: number;
  /** How long someone may stay alone in a call. */
  aloneMs: number;
  /** How long a Den waits for a guest who has left the room or lost a connection. */
  guestMs: number;
}

export const TALK_TIMES: TalkTimes = { holdMs: 20_000, ringMs: 60_000, aloneMs: 120_000, guestMs: 30_000 };
