import { HIDDEN_TILE } from '@/core/tableGames/okey/tiles';
import type { OkeyTableView } from '@/rooms/boards/okey/okeyTable';
import type { AnyOkeyState, OkeyGame } from './okeyMoves';

export const isTileGame = (game: string | null): game is OkeyGame => game === 'okey' || game === 'okey101';

/** For onlookers, who get the whole state. */
export const hideHands = <State extends AnyOkeyState>(state: State): State => ({
  ...state,
  hands: state.hands.map((hand) => hand.map(() => HIDDEN_TILE)),
});

/** What lies on the 3D table. Under the flat one only the others' racks do: the rest is shown there, and larger. */
export function viewOnTable(state: AnyOkeyState, player: number | null, isCovered: boolean): OkeyTableView {
  const seen = player === null ? hideHands(state) : state;
  if (!isCovered) return seen;
  const hands = seen.hands.map((hand, n) => (n === player ? [] : hand));
  return { joker: seen.joker, hands, discards: [], pile: [], indicator: null };
}
