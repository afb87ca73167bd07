import { BoxGeometry, Quaternion, Vector3 } from 'three';
import type { TileTable } from '@/core/tableGames/okey/drawing';
import { HIDDEN_TILE, isOkeyTile } from '@/core/tableGames/okey/tiles';
import type { Vec3 } from '@/core/three/vec3';
import { joined } from '@/rooms/three/coloured';
import { type BoardController, type BoardDefinition, createBoardController } from '../kit/boardController';
import { BOARD_COLORS, type BoardKit, type BoardLook } from '../kit/boardKit';
import { instancedMaterial } from '../kit/instancedMaterial';
import { createPieceSet, type Standing } from '../kit/pieceSet';
import { buildRack, rackSlot, SLOTS, seatTurn } from './tableRack';
import { ATLAS, TILE, tileFace, tileFaces, tileGeometry } from './tableTile';

/** A game of either kind. What an overlay shows may be left out. */
export type OkeyTableView = Pick<TileTable, 'hands' | 'discards' | 'pile' | 'joker'> & {
  indicator: number | null;
  table?: number[][];
};

const { width, height, thickness } = TILE;
const LYING = 0.002 + thickness / 2;
/** Tiles lie in stacks of five, as players build them. */
const STACK = 5;
const PILE_PITCH = 0.071;
const UP = new Vector3(0, 1, 0);

/** Each player discards to the right, where the next player can take the tile. */
const discardPlace = (seat: number): Vector3 =>
  new Vector3(0.607, LYING, 0.646).applyQuaternion(seatTurn(seat));

const pilePlace = (n: number, stacks: number): Vec3 => [
  (Math.floor(n / STACK) - (stacks - 1) / 2) * PILE_PITCH + 0.05,
  LYING + (n % STACK) * thickness,
  -0.02,
];

/** A golden frame around the tiles that stand for any. */
const goldenEdge = () =>
  joined(
    ...[-1, 1].flatMap((side) => [
      new BoxGeometry(width + 0.009, 0.008, 0.006).translate(
        0,
        thickness / 2 - 0.002,
        (side * (height + 0.0015)) / 2,
      ),
      new BoxGeometry(0.006, 0.008, height - 0.002).translate(
        (side * (width + 0.0015)) / 2,
        thickness / 2 - 0.002,
        0,
      ),
    ]),
  );

function tilePieces(kit: BoardKit, group: Parameters<typeof createPieceSet>[1]) {
  const ivory = kit.own('polish');
  ivory.map = tileFaces(kit);
  ivory.roughness = 0.36;
  instancedMaterial(ivory, ATLAS);
  const gold = instancedMaterial(kit.own('metal'));
  gold.roughness = 0.35;
  const tile = kit.cachedGeometry('tile', tileGeometry);
  const edge = kit.cachedGeometry('edge', goldenEdge);
  return createPieceSet(
    kit,
    group,
    {
      tile: { geometry: tile, material: ivory, shadow: [0.098, 0.13] },
      edge: { geometry: edge, material: gold, shadow: 0 },
    },
    LYING,
  );
}

/** Where every tile of a view is. */
function standingTiles(view: OkeyTableView, reader: Quaternion): Standing[] {
  const standing: Standing[] = [];
  const add = (tile: number, at: Vec3, turn: Quaternion) => {
    const isWild = tile !== HIDDEN_TILE && isOkeyTile(tile, view.joker);
    standing.push({
      kind: 'tile',
      side: 0,
      colour: '#ffffff',
      face: tileFace(tile),
      at,
      turn,
      arc: 0.09,
      ...(isWild && { wears: { kind: 'edge', colour: BOARD_COLORS.gold } }),
    });
  };
  for (const [seat, hand] of view.hands.entries()) {
    for (const [slot, tile] of hand.slice(0, SLOTS * 2).entries()) {
      const { at, turn } = rackSlot(seat, slot);
      add(tile, at, turn);
    }
  }
  const stacks = Math.max(1, Math.ceil(view.pile.length / STACK));
  for (const n of view.pile.keys()) add(HIDDEN_TILE, pilePlace(n, stacks), new Quaternion());
  if (view.indicator !== null) add(view.indicator, [pilePlace(0, stacks)[0] - 0.1, LYING, -0.02], reader);
  for (const [seat, thrown] of view.discards.entries()) {
    const { x, y, z } = discardPlace(seat);
    for (const [n, tile] of thrown.slice(-3).entries()) {
      const askew = new Quaternion().setFromAxisAngle(UP, ((tile * 7) % 5) * 0.05 - 0.1);
      add(tile, [x, y + n * thickness, z], askew.multiply(reader));
    }
  }
  for (const [tile, at] of layMelds(view.table ?? [], reader)) add(tile, at, reader);
  return standing;
}

/** Melds in rows on both sides of the pile, readable for the player who looks. */
function layMelds(melds: readonly (readonly number[])[], reader: Quaternion): [number, Vec3][] {
  const [step, gap, wide] = [0.068, 0.03, 1];
  const lengthOf = (row: readonly (readonly number[])[]) =>
    row.reduce((sum, meld) => sum + meld.length * step + gap, 0);
  const rows: (readonly number[])[][] = [[]];
  for (const meld of melds) {
    const row = rows.at(-1) as (readonly number[])[];
    if (lengthOf([...row, meld]) > wide) rows.push([meld]);
    else row.push(meld);
  }
  return rows.flatMap((row, n) => {
    const z = [0.13, -0.17, 0.24, -0.28, 0.35, -0.39][n] ?? 0.46;
    let x = -(lengthOf(row) - gap) / 2 + step / 2;
    return row.flatMap((meld) => {
      const laid = meld.map((tile, place): [number, Vec3] => {
        const at = new Vector3(x + place * step, LYING, z).applyQuaternion(reader);
        return [tile, [at.x, at.y, at.z]];
      });
      x += meld.length * step + gap;
      return laid;
    });
  });
}

const okeyTable: BoardDefinition<OkeyTableView, never, never> = {
  build(kit, group) {
    for (const seat of [0, 1, 2, 3]) buildRack(kit, group, seat);
    // A cloth of its own: numbers need the same calm green on every table.
    kit.block(group, [1.424, 0.003, 1.424], [0, 0.0005, 0], '#3a9268', 0, 'soft');
    kit.merge(group);
  },
  prepare(kit, group) {
    const pieces = tilePieces(kit, group);
    return {
      pieces,
      draw: (view, player, _sel, still) => pieces.show(standingTiles(view, seatTurn(player ?? 0)), still),
    };
  },
  click: () => undefined,
};

/** Four racks, the pile, discards and melds, to look at: people play on the flat rack in front of it. */
export const createOkeyTable = (look?: BoardLook): BoardController =>
  createBoardController('okey', okeyTable, look);
