/*
 * Words a result by its kind, and gives null while there is none. A win or a ranking also carries
 * the winner's player index; a draw or an abandoned game leaves it out.
 */
import type { TableResult } from '@/core/wire/lounge';

interface ResultSummary {
  title: string;
  detail: string;
  /** The player index of who won. */
  winner?: number;
}

/** How a game ended, in words. */
export function tableResultSummary(
  result: TableResult | null,
  nameOf: (player: number) => string,
  wasPlayed: boolean,
): ResultSummary | null {
  if (!result) return null;
  const { reason } = result;
  switch (result.kind) {
    case 'abandoned':
      return result.loser === null || result.loser === undefined
        ? {
            title: reason || 'The table was closed',
            detail: wasPlayed ? 'Nobody has won' : 'Nobody started the game',
          }
        : { title: `${nameOf(result.loser)} left the game`, detail: reason };
    case 'draw':
      return { title: 'Draw', detail: reason };
    case 'ranking': {
      // The first entry is the winner, so [0, 2, 3, 1] names player 0; an empty order falls back
      // to 0 as well.
      const [winner = 0] = result.order;
      return { title: `${nameOf(winner)} won`, detail: reason, winner };
    }
    case 'win':
      return {
        title: `${nameOf(result.winner)} won by ${reason}`,
        detail: 'Set up the table again for a rematch',
        winner: result.winner,
      };
  }
}
