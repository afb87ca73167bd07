import type { ReactNode } from 'react';
import type { OkeyMove, OkeyState } from '@/core/tableGames/okey/okey';
import type { Okey101Move, Okey101State } from '@/core/tableGames/okey/okey101';
import type { TableResult } from '@/core/wire/lounge';
import type { PersonSummary } from '@/core/wire/people';

/** What the tile games' view gets from the table. The panel with the result and the rematch stands beside it. */
export interface OkeyOverlayProps {
  game: 'okey' | 'okey101';
  /** What the player may see; onlookers get all of it, and must not be shown the hands. The same until it changes. */
  state: OkeyState | Okey101State;
  /** Null for onlookers. */
  playerIndex: number | null;
  myTurn: boolean;
  /** Also of a game that somebody left, which the rules know nothing of. */
  result: TableResult | null;
  /** The table's panel is open, and needs its place. */
  hasPanel: boolean;
  /** By player index. */
  names: readonly string[];
  /** By player index, for their pictures. */
  people: readonly (PersonSummary | undefined)[];
  /** The ring with the seconds left, for whoever is to move; it keeps its own time. */
  timer: ReactNode;
  /** Sends a move that the rules allow. The table's panel tells when it failed. */
  onMove(move: OkeyMove | Okey101Move): void;
}
