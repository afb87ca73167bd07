import type { BackgammonState } from '@/core/tableGames/backgammon/backgammon';
import type { TableGameId, TableResult, TableStatus } from '@/core/wire/lounge';
import type { TableSound } from '@/rooms/scene/visitScene';

/** What the last look at a table was. */
export interface HeardTable {
  seed: number;
  applied: number;
  status: TableStatus;
  signal: number;
}

/** Grows whenever something was taken or hit. */
export function captureSignal(game: TableGameId | null, view: unknown): number {
  if (!view) return 0;
  if (game === 'backgammon') {
    const [first, second] = (view as BackgammonState).bar;
    return first + second;
  }
  if (game === 'okey' || game === 'okey101') return 0;
  return -(view as { board: readonly unknown[] }).board.filter(Boolean).length;
}

/** The sound of what was done since the last look. */
export function moveCue(before: HeardTable | null, now: HeardTable): TableSound | null {
  if (before?.seed !== now.seed || now.applied <= before.applied) return null;
  return now.signal > before.signal ? 'capture' : 'move';
}

export function resultCue(result: TableResult | null, player: number | null): TableSound {
  if (player === null || !result || result.kind === 'abandoned') return 'end';
  if (result.kind === 'draw') return 'draw';
  return (result.kind === 'win' ? result.winner : result.order[0]) === player ? 'win' : 'lose';
}
