import { type Group, Matrix4, Quaternion, Shape, Vector3 } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { bevelBox } from '@/rooms/three/bevelBox';
import { cutOut } from '@/rooms/three/shapes';
import type { BoardKit } from '../kit/boardKit';
import { TILE } from './tableTile';

export const SLOTS = 15;
const PITCH = 0.067;
const LENGTH = SLOTS * PITCH + 0.02;
/** From the table's middle to the rack's front foot. */
const FRONT = 0.712;
const SLOPE = 0.74;
const ROW = TILE.height + 0.014;
const [RISE, RUN] = [Math.sin(SLOPE), Math.cos(SLOPE)];
const BOARD = 0.016;
/** Racks stand like the sails of a mill: that leaves each corner free for discards. */
const ASIDE = -0.04;

const UP = new Vector3(0, 1, 0);
const LEAN = new Quaternion().setFromAxisAngle(new Vector3(1, 0, 0), SLOPE);

/** Players sit anticlockwise: the next one is on the right. */
export const seatTurn = (seat: number) => new Quaternion().setFromAxisAngle(UP, (seat * Math.PI) / 2);

/** Where a tile rests on a player's rack. Slots 0 to 14 are the upper row, 15 to 29 the lower one. */
export function rackSlot(seat: number, slot: number, lifted = 0): { at: Vec3; turn: Quaternion } {
  const up = 0.014 + TILE.height / 2 + (slot < SLOTS ? ROW : 0) + lifted * 0.022;
  const out = BOARD + TILE.thickness / 2;
  const place = new Vector3(
    ((slot % SLOTS) - (SLOTS - 1) / 2) * PITCH + ASIDE,
    up * RISE + out * RUN,
    FRONT - 0.012 - up * RUN + out * RISE - BOARD * RISE,
  );
  const turn = seatTurn(seat);
  place.applyQuaternion(turn);
  return { at: [place.x, place.y, place.z], turn: turn.multiply(LEAN) };
}

/** A sloping back with two ledges, closed at both ends. */
export function buildRack(kit: BoardKit, group: Group, seat: number) {
  const long = 2 * ROW + 0.018;
  const [high, deep] = [long * RISE, long * RUN];
  const wedge = new Shape();
  wedge.moveTo(0.004, 0);
  wedge.lineTo(-deep - 0.02, 0);
  wedge.lineTo(-deep - 0.01, high + 0.006);
  wedge.lineTo(-deep + 0.004, high + 0.006);
  wedge.closePath();
  const turn = new Matrix4()
    .makeRotationFromQuaternion(seatTurn(seat))
    .multiply(new Matrix4().makeTranslation(ASIDE, 0, 0));
  const local = (x: number, y: number, z: number) => new Matrix4().makeTranslation(x, y, z);
  const body = cutOut(wedge, LENGTH, 0.004, 1).rotateY(-Math.PI / 2);
  // The outline was drawn with depth along x.
  body.applyMatrix4(local(0, 0, FRONT - 0.012));
  const parts = [body];
  for (const row of [0, 1]) {
    const along = 0.006 + row * ROW;
    const ledge = bevelBox(LENGTH - 0.004, 0.03, 0.009, 0.003);
    ledge.applyMatrix4(new Matrix4().makeRotationX(SLOPE));
    ledge.applyMatrix4(local(0, along * RISE + 0.011 * RUN, FRONT - 0.012 - along * RUN + 0.011 * RISE));
    parts.push(ledge);
  }
  for (const side of [-1, 1]) {
    const cheek = new Shape();
    cheek.moveTo(0.016, 0);
    cheek.lineTo(-deep - 0.024, 0);
    cheek.lineTo(-deep - 0.014, high + 0.012);
    cheek.quadraticCurveTo(-deep + 0.02, high + 0.018, -deep + 0.03, high - 0.004);
    cheek.lineTo(0.024, 0.024);
    cheek.closePath();
    parts.push(
      cutOut(cheek, 0.014, 0.004, 4)
        .rotateY(-Math.PI / 2)
        .applyMatrix4(local((side * (LENGTH + 0.012)) / 2, 0, FRONT - 0.012)),
    );
  }
  for (const [n, part] of parts.entries())
    kit.part(
      group,
      part.applyMatrix4(turn),
      [0, 0, 0],
      ['#8a5a38', '#a86f45', '#a86f45', '#6b4026', '#6b4026'][n] as string,
    );
}
