import { useEffect, useRef } from 'react';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import type { VisitScene } from '@/rooms/scene/visitScene';
import { captureSignal, type HeardTable, moveCue, resultCue } from './tableCues';
import type { OwnMove } from './useOwnMove';

/** After the sound of the last move. */
const RESULT_AFTER_MS = 350;

/** Lets a table be heard: its moves, and how its games begin and end. */
export function useTableSounds(
  scene: VisitScene | null,
  replica: TableReplica | undefined,
  { view, applied }: OwnMove,
): void {
  const heard = useRef<HeardTable>(null);
  const ending = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Once for every redraw: what changed is found by looking.
  useEffect(() => {
    if (!replica) return;
    const { game, seed, status } = replica.table;
    const before = heard.current;
    const now = { seed, applied, status, signal: captureSignal(game, view) };
    heard.current = now;
    const cue = moveCue(before, now);
    if (cue) scene?.tableSound(cue);
    if (!before || before.status === status) return;
    if (status === 'playing') scene?.tableSound('start');
    else if (before.status === 'playing' && status === 'finished') {
      const end = resultCue(replica.result, replica.myPlayerIndex);
      ending.current = setTimeout(() => scene?.tableSound(end), RESULT_AFTER_MS);
    }
  });
  useEffect(() => () => clearTimeout(ending.current), []);
}
