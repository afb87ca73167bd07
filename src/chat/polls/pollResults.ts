/*
 * Turns a poll into what is shown of it: whether it is over, a text for the time left, and a
 * count, percentage and winner mark for its options. Nothing here reads the clock: the caller
 * passes the time, and the result of isPollOver can serve as closed in the other two functions.
 */
import type { Poll, PollOption } from '@/core/wire/messages';

const MINUTE_MS = 60_000;

/** A poll is over at its closing time, even before the server has said so. */
export function isPollOver({ closed, closesAt }: Poll, now: number): boolean {
  return closed || (closesAt !== null && Date.parse(closesAt) <= now);
}

export function pollStatusText({ closesAt }: Poll, closed: boolean, now: number): string {
  if (closed) return 'Final results';
  if (!closesAt) return 'Open';
  const leftMs = Date.parse(closesAt) - now;
  if (leftMs <= 0) return 'Final results';
  // Rounded down at both steps: 49 hours are 2940 minutes, then 49 hours, then 2d.
  const minutes = Math.floor(leftMs / MINUTE_MS);
  if (minutes < 60) return `${Math.max(1, minutes)}m left`;
  const hours = Math.floor(minutes / 60);
  return hours < 24 ? `${hours}h left` : `${Math.floor(hours / 24)}d left`;
}

export interface OptionResult {
  option: PollOption;
  count: number;
  percent: number;
  /** The person's own vote. */
  mine: boolean;
  winner: boolean;
}

export function pollResults({ options, totalVotes }: Poll, userId: string, closed: boolean): OptionResult[] {
  // Without options the 0 is all that is left, where Math.max alone would give -Infinity.
  const most = Math.max(0, ...options.map(({ voterIds }) => voterIds.length));
  const own = options.find(({ voterIds }) => voterIds.includes(userId));
  return options.map((option) => {
    const count = option.voterIds.length;
    return {
      option,
      count,
      percent: totalVotes > 0 ? Math.round((count / totalVotes) * 100) : 0,
      mine: option === own,
      winner: closed && count > 0 && count === most,
    };
  });
}
