import {
  type DraughtsMove,
  type DraughtsState,
  isKing,
  pieceOwner,
} from '@/core/tableGames/draughts/draughtsGame';
import type { Vec3 } from '@/core/three/vec3';
import type { BoardDefinition } from '../kit/boardController';
import { BOARD_COLORS } from '../kit/boardKit';
import { buildGridBase, cellOverlay, cellPosition, GROUND } from '../kit/gridBase';
import { instancedMaterial } from '../kit/instancedMaterial';
import { createMarks, dot, type Mark } from '../kit/marks';
import { createPieceSet, type Standing } from '../kit/pieceSet';
import { type DraughtsMovesFrom, type DraughtsSelection, draughtsClick } from './draughtsClick';
import { crownedDisc, goldenCrown, turnedDisc } from './draughtsPieces';

const RADIUS = 0.066;
const HEIGHT = 0.022;

export const draughtsSquarePosition = (square: number): Vec3 => cellPosition(square % 8, square >> 3);

export function draughtsBoard(
  movesFrom: DraughtsMovesFrom,
): BoardDefinition<DraughtsState, DraughtsSelection, DraughtsMove> {
  return {
    build: (kit, group) => buildGridBase(kit, group, (column, row) => row * 8 + column, false),
    prepare(kit, group) {
      const wood = instancedMaterial(kit.own('polish'));
      wood.roughness = 0.36;
      const gold = instancedMaterial(kit.own('metal'));
      gold.roughness = 0.4;
      gold.envMapIntensity = 0.8;
      const kinds = {
        man: {
          geometry: kit.cachedGeometry('man', () => turnedDisc(RADIUS, HEIGHT)),
          material: wood,
          shadow: 0.18,
        },
        king: {
          geometry: kit.cachedGeometry('king', () => crownedDisc(RADIUS, HEIGHT)),
          material: wood,
          shadow: 0.19,
        },
        crown: {
          geometry: kit.cachedGeometry('crown', () =>
            goldenCrown(RADIUS).translate(0, HEIGHT * 2 - 0.002, 0),
          ),
          material: gold,
          shadow: 0,
        },
      };
      const pieces = createPieceSet(kit, group, kinds, GROUND);
      const marks = createMarks(kit, group);
      return {
        pieces,
        draw(view, player, sel, still) {
          const list: Standing[] = [];
          const last = view.last?.path ?? [];
          for (const [square, code] of view.board.entries()) {
            const side = pieceOwner(code);
            if (side === null) continue;
            const king = isKing(code);
            const [x, ground, z] = draughtsSquarePosition(square);
            const y = sel?.paths[0]?.[0] === square ? ground + 0.012 : ground;
            list.push({
              kind: king ? 'king' : 'man',
              side,
              colour: side ? BOARD_COLORS.ebony : BOARD_COLORS.ivory,
              at: [x, y, z],
              tag: square,
              arc: 0.05,
              ...(square === last.at(-1) && { via: last.slice(1, -1).map(draughtsSquarePosition) }),
              ...(king && { wears: { kind: 'crown', colour: BOARD_COLORS.gold } }),
            });
          }
          const lit: Mark[] = last.map((square) =>
            cellOverlay(draughtsSquarePosition(square), BOARD_COLORS.last, 0.35),
          );
          if (player !== null && sel) {
            for (const square of sel.paths[0]?.slice(0, sel.step + 1) ?? [])
              lit.push(cellOverlay(draughtsSquarePosition(square), BOARD_COLORS.select, 0.6));
            const ends = new Set(sel.paths.map((path) => path[path.length - 1] as number));
            const stops = new Set(sel.paths.flatMap((path) => path.slice(sel.step + 1, -1)));
            for (const square of new Set([...ends, ...stops])) {
              const [x, y, z] = draughtsSquarePosition(square);
              lit.push(...dot([x, y + 0.004, z], BOARD_COLORS.target, ends.has(square) ? 0.024 : 0.014));
            }
          }
          pieces.show(list, still);
          marks.show(lit);
        },
      };
    },
    click: (view, player, sel, tag) => draughtsClick(movesFrom, view, player, sel, tag),
  };
}
