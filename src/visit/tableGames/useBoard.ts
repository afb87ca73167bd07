import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import { createBoardForGame } from '@/rooms/boards/createBoardForGame';
import type { BoardController } from '@/rooms/boards/kit/boardController';
import type { VisitScene } from '@/rooms/scene/visitScene';
import { useVisitStore } from '../visitStore';
import type { AnyOkeyState } from './okey/okeyMoves';
import { viewOnTable } from './okey/okeyViews';
import { useLetGo } from './useLetGo';
import type { OwnMove } from './useOwnMove';

interface BoardOptions {
  scene: VisitScene | null;
  layout: RoomTableLayout;
  replica: TableReplica | undefined;
  own: OwnMove;
  /** A flat table lies over the one in the room. */
  isCovered: boolean;
}

/** Keeps a board on the table while a game is on it or has just ended, and lets the person move on it. */
export function useBoard({ scene, layout, replica, own, isCovered }: BoardOptions): void {
  const [board, setBoard] = useState<BoardController | null>(null);
  const { tableId = 0, game = null, status, seed, playerSeats } = replica?.table ?? {};
  const shownGame = status === 'playing' || status === 'finished' ? game : null;
  const firstSeat = playerSeats?.[0];

  // A rematch has another seed, and gets a board of its own: before the panels show whose turn it is, or the first click
  // would find none.
  useLayoutEffect(() => {
    const made = scene && shownGame && createBoardForGame(shownGame, { dress: scene.dress });
    if (!made) return;
    const { centre, feltY, roomSeats } = layout;
    const [x, z] = roomSeats[firstSeat ?? -1] ?? [centre.x, centre.z - 1];
    made.group.position.set(centre.x, feltY, centre.z);
    made.group.rotation.y = Math.atan2(x - centre.x, z - centre.z);
    const decor = `table-decor-${tableId}`;
    scene.addObject(made.group);
    scene.setNamedVisible(decor, false);
    setBoard(made);
    return () => {
      setBoard(null);
      scene.removeObject(made.group);
      scene.setNamedVisible(decor, true);
      made.dispose();
    };
  }, [scene, layout, tableId, shownGame, seed, firstSeat]);

  const player = replica?.myPlayerIndex ?? null;
  useEffect(() => {
    const isTiles = board?.game === 'okey';
    board?.sync(
      isTiles && own.view ? viewOnTable(own.view as AnyOkeyState, player, isCovered) : own.view,
      player,
    );
  }, [board, own.view, player, isCovered]);
  useEffect(() => {
    if (!own.canMove) board?.clearSelection();
  }, [board, own.canMove]);

  useLetGo(() => !!board?.clearSelection());

  const latest = useRef(own);
  latest.current = own;
  useEffect(() => {
    if (!scene || !board) return;
    scene.setTablePointer((ray, kind) => {
      const { canMove, play } = latest.current;
      if (!canMove) return false;
      if (kind === 'hover') return board.hover(ray);
      const { move, refusal } = board.click(ray);
      if (move) play(move);
      else if (refusal) useVisitStore.setState({ status: refusal });
      return true;
    });
    return () => scene.setTablePointer(null);
  }, [scene, board]);
}
