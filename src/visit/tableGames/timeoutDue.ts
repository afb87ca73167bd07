import { TABLE_TIMEOUT_GRACE_MS } from '@/core/tableGames/tableGames';
import type { TableReplica } from '@/core/tableGames/tableReplica';

/** Whose client must act now on a turn that ran out: the player's own, or any other at the table. */
export function timeoutDue(replica: TableReplica, serverNow: number): 'own' | 'other' | null {
  const deadline = replica.deadline();
  if (deadline === null || replica.turn === null) return null;
  if (replica.myTurn) return serverNow >= deadline ? 'own' : null;
  return serverNow >= deadline + TABLE_TIMEOUT_GRACE_MS ? 'other' : null;
}
