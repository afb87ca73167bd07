import { Group } from 'three';
import {
  GAME_ROOM_RISER,
  GAME_ROOM_SEATS,
  GAME_ROOM_TABLE_SIZE,
  GAME_ROOM_TABLES,
  gameRoomSeatHeading,
} from '@/core/rooms/gameRoomPlaces';
import type { Spot, Vec3 } from '@/core/three/vec3';
import { BRASS } from '@/rooms/three/metals';
import { books, leg } from '../furniture/furniture';
import { blockSofas } from '../furniture/upholstery';
import type { RoomKit } from '../kit/bakedRoomKit';
import { OAK } from './oak';

export function stools(kit: RoomKit) {
  return (x: number, z: number) => {
    const group = kit.group(x, z, x * 3);
    kit.cylinder(0.25, 0.23, 0.06, [0, 0.5, 0], OAK, group);
    kit.cylinder(0.235, 0.25, 0.035, [0, 0.535, 0], '#d8a878', group);
    for (const a of [-0.13, 0.13])
      for (const b of [-0.13, 0.13]) leg(kit, group, a, b, 0.49, '#a06a40', 0.12, 0.026);
    for (const [size, at] of [
      [
        [0.3, 0.02, 0.02],
        [0, 0.2, 0.17],
      ],
      [
        [0.3, 0.02, 0.02],
        [0, 0.2, -0.17],
      ],
      [
        [0.02, 0.02, 0.3],
        [0.17, 0.24, 0],
      ],
      [
        [0.02, 0.02, 0.3],
        [-0.17, 0.24, 0],
      ],
    ] as [Vec3, Vec3][])
      kit.box(size, at, '#a06a40', 0, group);
    kit.contactShadow(x, z, 0.75, 0.75);
  };
}

const throwPillow = (kit: RoomKit, x: number, y: number, z: number, colour: string, turn: number) => {
  const pillow = kit.box([0.42, 0.4, 0.15], [x, y, z], colour, 0.07, kit.root, true);
  pillow.rotation.set(0.28, turn, 0.1);
};

export function tvCorner(kit: RoomKit) {
  const { box } = kit;
  const sofa = blockSofas(kit);
  sofa(0, -5.4, Math.PI, '#6f8db6', 3);
  const { x, z, width, depth, height } = GAME_ROOM_RISER;
  box([width, height, depth], [x, height / 2, z], OAK, 0.03);
  box([width + 0.04, 0.04, depth + 0.04], [x, height - 0.01, z], '#d8a878', 0.012);
  box(
    [width - 0.1, 0.014, 0.014],
    [x, height - 0.05, z - depth / 2 - 0.026],
    '#ffcf9a',
    0,
    kit.root,
    false,
    true,
  );
  kit.collider([width, height, depth], [x, height / 2, z]);
  kit.contactShadow(x, z, 4.2, 2.3);
  sofa(0, -2.85, Math.PI, '#d8c38c', 3, height);
  for (const [px, py, pz, colour] of [
    [-1.1, 0.82, -5.32, '#e0b070'],
    [1.12, 0.82, -5.32, '#c4694a'],
    [1.1, 1.12, -2.78, '#4f9c90'],
  ] as const)
    throwPillow(kit, px, py, pz, colour, Math.PI);

  box([5.2, 0.46, 0.55], [0, 0.29, -9.6], '#8f5a3a', 0.02);
  box([5.26, 0.035, 0.6], [0, 0.535, -9.6], OAK, 0.008);
  for (const k of [-1.95, -0.65, 0.65, 1.95]) {
    box([1.24, 0.36, 0.02], [k, 0.29, -9.315], '#a46c46');
    box([0.26, 0.02, 0.02], [k, 0.41, -9.3], BRASS);
  }
  kit.collider([5.2, 0.55, 0.6], [0, 0.28, -9.6]);
  box([0.12, 0.36, 0.26], [-1.7, 0.735, -9.6], '#f2ece0', 0.025);
  box([0.02, 0.3, 0.27], [-1.7, 0.735, -9.6], '#4a4a58');
  box([0.15, 0.04, 0.09], [-1.3, 0.575, -9.5], '#f2ece0', 0.018);
  kit.root.userData.bakedLamps.push(
    { at: [0, 0.9, -9.35], colour: '#ffc48e', intensity: 2, range: 4, size: [2.6, 0.02, 0.05] },
    { at: [0, 3.1, -9.2], colour: '#8fb4ff', intensity: 5, range: 7, size: [3.4, 1.8, 0.05] },
  );
}

export function cardTable(kit: RoomKit, i: number, stool: (x: number, z: number) => void) {
  const { box, cylinder, root } = kit;
  const [cx, cz] = GAME_ROOM_TABLES[i] as Spot;
  const size = GAME_ROOM_TABLE_SIZE;
  box([size, 0.08, size], [cx, 0.8, cz], OAK, 0.03);
  box([1.48, 0.02, 1.48], [cx, 0.845, cz], '#4c7562', 0, root, true);
  box([1.5, 0.12, 1.5], [cx, 0.7, cz], '#9c6840');
  for (const a of [-0.68, 0.68])
    for (const b of [-0.68, 0.68]) cylinder(0.06, 0.035, 0.76, [cx + a, 0.38, cz + b], '#9c6840');
  const decor = new Group();
  decor.name = `table-decor-${i}`;
  root.add(decor);
  for (let k = 0; k < 4; k++)
    box(
      [0.16, 0.012, 0.23],
      [cx - 0.3 + 0.2 * k, 0.872, cz + (k % 2 ? 0.15 : -0.1)],
      k % 2 ? '#f4efe6' : '#d8574e',
      0,
      decor,
    ).rotation.y = (kit.random() - 0.5) * 0.8;
  for (const [k, colour] of ['#d8574e', '#4f7fd0', '#e6c25a'].entries())
    cylinder(0.05, 0.05, 0.02, [cx + 0.45, 0.875 + 0.022 * k, cz - 0.4], colour, decor);
  kit.collider([size, 0.9, size], [cx, 0.45, cz]);
  kit.contactShadow(cx, cz, 2.4, 2.4);
  const sofa = blockSofas(kit);
  for (let seat = 6 + 6 * i; seat < 10 + 6 * i; seat++) {
    const [x, z] = GAME_ROOM_SEATS[seat] as Spot;
    sofa(x, z, gameRoomSeatHeading(seat), i ? '#cf8f8a' : '#8aa384', 1);
  }
  for (const seat of [10 + 6 * i, 11 + 6 * i]) stool(...(GAME_ROOM_SEATS[seat] as Spot));
}

export function sofaCorner(kit: RoomKit) {
  const { cylinder } = kit;
  const sofa = blockSofas(kit);
  cylinder(0.6, 0.58, 0.05, [-8, 0.5, 6.4], '#d8c4a8');
  cylinder(0.5, 0.5, 0.03, [-8, 0.46, 6.4], '#a4744c');
  for (let k = 0; k < 3; k++) {
    const a = (k * 2 * Math.PI) / 3;
    cylinder(0.035, 0.025, 0.46, [-8 + 0.4 * Math.sin(a), 0.23, 6.4 + 0.4 * Math.cos(a)], '#a4744c');
  }
  cylinder(0.16, 0.08, 0.08, [-7.85, 0.565, 6.3], '#f2ece0');
  books(kit, -8.25, 0.525, 6.55, 0.5, 0.32, ['#4f7fd0', '#e0b070']);
  kit.collider([1.2, 0.55, 1.2], [-8, 0.27, 6.4]);
  kit.contactShadow(-8, 6.4, 1.6, 1.6);
  sofa(-8, 8.3, Math.PI, '#c98078', 2);
  const [x, z] = GAME_ROOM_SEATS[23] as Spot;
  sofa(x, z, gameRoomSeatHeading(23), '#5a9c88', 1);
  throwPillow(kit, -8.72, 0.82, 8.36, '#e6cd8c', Math.PI + 0.2);
}
