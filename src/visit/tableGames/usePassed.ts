import { useRef } from 'react';
import type { BackgammonState } from '@/core/tableGames/backgammon/backgammon';
import type { TableReplica } from '@/core/tableGames/tableReplica';

/** A roll in words; after a double the game holds four dice. */
export const diceText = (dice: readonly number[]): string => dice.slice(0, 2).join(' and ');

/**
 * Who could not use their dice since the last turn, with what they had rolled, by player index. The game forgets it
 * with the next checker that moves; people are told for the whole turn.
 */
export function usePassed(replica: TableReplica): ReadonlyMap<number, string> {
  const told = useRef({ key: '', passed: new Map<number, string>() });
  const state = replica.table.game === 'backgammon' && (replica.state as BackgammonState | null);
  const key = state ? `${replica.table.seed} ${state.rolls}` : '';
  if (told.current.key !== key) {
    const turns = state ? state.passed : [];
    const passed = new Map(turns.map(({ seat, dice }) => [seat, diceText(dice)]));
    told.current = { key, passed };
  }
  return told.current.passed;
}
