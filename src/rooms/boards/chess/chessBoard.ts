import { Quaternion, Vector3 } from 'three';
import type { ChessState } from '@/core/tableGames/chess/chess';
import type { ChessMove } from '@/core/tableGames/chess/moves';
import type { Vec3 } from '@/core/three/vec3';
import type { BoardDefinition } from '../kit/boardController';
import { BOARD_COLORS } from '../kit/boardKit';
import { buildGridBase, CELL, cellOverlay, cellPosition, GROUND } from '../kit/gridBase';
import { instancedMaterial } from '../kit/instancedMaterial';
import { createMarks, dot, type Mark, rectangle, ring } from '../kit/marks';
import { createPieceSet, type Standing } from '../kit/pieceSet';
import { type ChessSelection, chessClick } from './chessClick';
import { type ChessPiece, chessPieceGeometry } from './chessPieces';

const PIECES: ChessPiece[] = ['p', 'n', 'b', 'r', 'q', 'k'];
export const PROMOTIONS: ChessPiece[] = ['q', 'r', 'b', 'n'];
const UP = new Vector3(0, 1, 0);
/** Knights look over their shoulder: from straight behind, a horse is only a lump. */
const KNIGHT_TURN = 0.95;
const FACING = [Math.PI + KNIGHT_TURN, KNIGHT_TURN].map((angle) =>
  new Quaternion().setFromAxisAngle(UP, angle),
);
/** Crosses and crowns turn their broad side to both players. */
const STRAIGHT = new Quaternion();

export const chessSquarePosition = (square: number): Vec3 => cellPosition(square % 8, 7 - (square >> 3));

export const chessBoard: BoardDefinition<ChessState, ChessSelection, ChessMove> = {
  build: (kit, group) => buildGridBase(kit, group, (column, row) => (7 - row) * 8 + column, true),
  prepare(kit, group) {
    const material = instancedMaterial(kit.own('polish'));
    material.roughness = 0.34;
    const kinds = Object.fromEntries(
      PIECES.map((piece) => [piece, { geometry: chessPieceGeometry(kit, piece), material, shadow: 0.17 }]),
    );
    const pieces = createPieceSet(kit, group, kinds, GROUND);
    const marks = createMarks(kit, group);
    const standing = (letter: string, at: Vec3, tag: number | string): Standing => {
      const kind = letter.toLowerCase();
      const side = letter === kind ? 1 : 0;
      return {
        kind,
        side,
        colour: side ? BOARD_COLORS.ebony : BOARD_COLORS.ivory,
        at,
        tag,
        turn: kind === 'n' ? (FACING[side] as Quaternion) : STRAIGHT,
        // A knight jumps over what stands in its way.
        arc: kind === 'n' ? 0.17 : 0.02,
      };
    };
    return {
      pieces,
      draw(view, player, sel, still) {
        const list = view.board.flatMap((letter, square) => {
          if (!letter) return [];
          const [x, y, z] = chessSquarePosition(square);
          return [standing(letter, [x, sel?.from === square ? y + 0.012 : y, z], square)];
        });
        const lit: Mark[] = [];
        const light = (square: number, colour: string, opacity: number) =>
          lit.push(cellOverlay(chessSquarePosition(square), colour, opacity));
        if (view.lastMove) {
          light(view.lastMove.from, BOARD_COLORS.last, 0.4);
          light(view.lastMove.to, BOARD_COLORS.last, 0.4);
        }
        if (view.check) light(view.board.indexOf(view.side ? 'k' : 'K'), BOARD_COLORS.check, 0.6);
        if (player !== null && sel) {
          light(sel.from, BOARD_COLORS.select, 0.6);
          for (const to of new Set(sel.moves.map((move) => move.to))) {
            const [x, y, z] = chessSquarePosition(to);
            const at: Vec3 = [x, y + 0.004, z];
            if (view.board[to]) lit.push(ring(at, BOARD_COLORS.target, 0.0714, 0.008));
            else lit.push(...dot(at, BOARD_COLORS.target, 0.024));
          }
          if (sel.promoting !== undefined) {
            const [x, , z] = chessSquarePosition(sel.promoting);
            const middle = Math.min(0.4, Math.max(-0.4, x));
            lit.push({
              at: [middle, 0.295, z],
              colour: BOARD_COLORS.ebony,
              opacity: 0.6,
              outline: rectangle(0.7, 0.18),
            });
            for (const [k, piece] of PROMOTIONS.entries())
              list.push(
                standing(player ? piece : piece.toUpperCase(), [middle + (k - 1.5) * CELL, 0.3, z], piece),
              );
          }
        }
        pieces.show(list, still);
        marks.show(lit);
      },
    };
  },
  click: chessClick,
};
