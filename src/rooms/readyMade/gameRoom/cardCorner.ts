/*
 * Builds a corner for collected cards: two filled shelves, a prize in a glass case, seats round a
 * small trading table and a lit sign. Card pictures are painted once into two atlases, and the
 * meshes then take single cells from them, so many cards share a material. What fills the shelves
 * is drawn from kit.random, so the order of building decides which draws a shelf gets. Lamps go
 * onto the list on the kit root, which the caller must have created.
 */
import { MeshBasicMaterial, MeshStandardMaterial, PlaneGeometry } from 'three';
import { GAME_ROOM_SEATS, gameRoomSeatHeading } from '@/core/rooms/gameRoomPlaces';
import type { Spot, Vec3 } from '@/core/three/vec3';
import { pictureAtlas } from '../furniture/pictureAtlas';
import { beanBags } from '../furniture/upholstery';
import type { RoomKit } from '../kit/bakedRoomKit';
import { sparkle } from '../light/glow';
import { paintNeon } from './gameZoneWall';
import { paintGradedSlab, paintTradingCard } from './tradingCards';

const QUARTER = Math.PI / 2;
const COLOURS = ['#d8574e', '#4f7fd0', '#e6c25a', '#7fae6a', '#b79ad6'];
const PURPLE_WOOD = '#6a4a5c';

/** Shelves full of collected cards, a prize under glass, and a place to trade. */
export function buildCardCorner(kit: RoomKit, stool: (x: number, z: number) => void): void {
  const { box, root } = kit;
  // Doubling the scale lets the painter work in units of 128 x 192 on a cell of 256 x 384. The
  // eight cells match the eight card numbers drawn in buildCardVaultShelf.
  const slabs = pictureAtlas(kit, [4, 2], [256, 384], (context, i) => {
    context.scale(2, 2);
    paintGradedSlab(context, i);
  });
  // Cell 0 holds card 6 and cell 1 holds card 1. The card leaves a margin of 30 at the sides and
  // 40 above and below, filled with the dark ground.
  const cards = pictureAtlas(kit, [2, 1], [512, 716], (context, i) => {
    context.fillStyle = '#241a33';
    context.fillRect(0, 0, 512, 716);
    paintTradingCard(context, i ? 1 : 6, 30, 40, 452, 636);
  });
  buildCardVaultShelf(kit, -11.65, -7.5, QUARTER, slabs);
  buildCardVaultShelf(kit, -9.3, -9.65, 0, slabs);

  // An eighth of a turn makes the case look out of its corner towards the middle of the room.
  const show = kit.group(-11.1, -9.35, Math.PI / 4);
  box([0.62, 0.9, 0.62], [0, 0.45, 0], '#5a4570', 0.02, show);
  box([0.66, 0.035, 0.66], [0, 0.915, 0], '#e0b04a', 0, show);
  for (const a of [-0.3, 0.3])
    for (const b of [-0.3, 0.3]) box([0.018, 0.55, 0.018], [a, 1.2, b], '#e0b04a', 0, show);
  // Made at the origin and then moved under the case: add() takes it from its former parent, and
  // the position set next counts from the case.
  const easel = kit.group(0, 0, 0);
  show.add(easel);
  easel.position.set(0, 1.18, 0);
  easel.rotation.x = -0.18;
  box([0.33, 0.45, 0.02], [0, 0, -0.012], '#e0b04a', 0.005, easel);
  kit.mesh(cards.sheet(0, 0.3, 0.42), cards.material, [0, 0, 0.002], easel);
  // Without depth writing, the glass cannot hide transparent things that are drawn after it.
  const glass = kit.track(
    new MeshStandardMaterial({
      color: '#bfe9ff',
      transparent: true,
      opacity: 0.12,
      roughness: 0.05,
      depthWrite: false,
    }),
  );
  const cover = box([0.6, 0.55, 0.6], [0, 1.2, 0], '#bfe9ff', 0, show);
  cover.material = glass;
  Object.assign(cover, { castShadow: false });
  kit.collider([0.62, 0.9, 0.62], [-11.1, 0.45, -9.35], Math.PI / 4);

  // The bag and its shadow follow seat 25, but the collider between them has fixed numbers and
  // must be moved by hand.
  const [x, z] = GAME_ROOM_SEATS[25] as Spot;
  beanBags(kit)(x, z, gameRoomSeatHeading(25), '#a06c8c');
  kit.collider([0.5, 0.8, 0.4], [-10.85, 0.4, -6]);
  kit.contactShadow(x, z, 1.5, 1.4);
  stool(...(GAME_ROOM_SEATS[26] as Spot));

  kit.cylinder(0.42, 0.4, 0.05, [-9.3, 0.5, -7.1], '#d0a070');
  kit.cylinder(0.04, 0.05, 0.46, [-9.3, 0.25, -7.1], '#8a5a36');
  kit.cylinder(0.2, 0.26, 0.04, [-9.3, 0.02, -7.1], '#8a5a36');
  // The table top ends at 0.5 + 0.025 = 0.525; the cards start at 0.527, just clear of it. Each is
  // turned by up to 0.6 radians either way.
  for (let k = 0; k < 4; k++)
    box(
      [0.1, 0.006, 0.14],
      [-9.45 + 0.1 * k, 0.53, -7.1],
      ['#d8574e', '#f2ece0', '#4f7fd0', '#e6c25a'][k] as string,
    ).rotation.y = (kit.random() - 0.5) * 1.2;
  kit.cylinder(0.038, 0.03, 0.08, [-9.1, 0.565, -7.32], '#f2ece0');
  kit.collider([0.9, 0.55, 0.9], [-9.3, 0.27, -7.1]);
  kit.contactShadow(-9.3, -7.1, 1.2, 1.2);

  box([0.04, 0.8, 2.4], [-11.96, 3.6, -7.5], '#3a2c4a', 0.01);
  const sign = kit.srgbTexture(1024, 288, (context) =>
    paintNeon(context, 'CARD VAULT', '#ffe6f7', '#ff4fa8'),
  );
  // The plane's shape, 2.2 to 0.62, is close to the picture's 1024 to 288, so the letters are not
  // stretched. It hangs 0.01 before the board, and without tone mapping its colours stay as
  // painted.
  const neon = kit.mesh(
    new PlaneGeometry(2.2, 0.62),
    kit.track(new MeshBasicMaterial({ map: sign, transparent: true, toneMapped: false, depthWrite: false })),
    [-11.93, 3.6, -7.5],
  );
  neon.rotation.y = QUARTER;
  neon.castShadow = false;
  for (const [i, at] of [-9.9, -8.7].entries()) {
    box([0.8, 1.12, 0.06], [at, 3.4, -9.94], '#80523a', 0.01);
    kit.mesh(cards.sheet(i, 0.7, 1), cards.material, [at, 3.4, -9.9]);
  }
  root.userData.bakedLamps.push(
    { at: [-11.5, 3.6, -7.5], colour: '#ff76bc', intensity: 4, range: 4.5, size: [0.02, 0.2, 1] },
    { at: [-10, 2.9, -8.2], colour: '#d9b8ff', intensity: 2, range: 5 },
    { at: [-9.3, 4.4, -9.4], colour: '#ffcb98', intensity: 1.6, range: 3, size: [0.9, 0.02, 0.02] },
  );
  // Three points before the sign, flattened to nine numbers in the order x, y, z.
  root.add(
    sparkle(
      [-6.7, -7.5, -8.3].flatMap((at) => [-11.85, 3.6, at]),
      2,
      '#ff3f9c',
      0.3,
    ),
  );
}

/**
 * Everything is placed in the unit's own space, except for the lamps, collider and shadow, which
 * need world positions.
 */
function buildCardVaultShelf(
  kit: RoomKit,
  x: number,
  z: number,
  heading: number,
  slabs: ReturnType<typeof pictureAtlas>,
): void {
  const unit = kit.group(x, z, heading);
  const box = (size: Vec3, at: Vec3, colour: string, glow = false) =>
    kit.box(size, at, colour, 0, unit, false, glow);
  for (const s of [-1.17, 1.17]) box([0.06, 2.65, 0.42], [s, 1.325, 0], PURPLE_WOOD);
  box([2.48, 0.07, 0.5], [0, 2.68, 0], PURPLE_WOOD);
  box([2.3, 2.6, 0.03], [0, 1.325, -0.195], '#4a3a5c');
  box([2.3, 0.52, 0.38], [0, 0.32, 0], PURPLE_WOOD);
  for (const s of [-0.56, 0.56]) {
    box([1.06, 0.44, 0.02], [s, 0.33, 0.2], '#7c586a');
    kit.ellipsoid([s * 0.15, 0.36, 0.22], [0.02, 0.02, 0.02], '#e8c27a', unit).userData.lightStep = 1;
  }
  const items = [0.62, 1.12, 1.62, 2.12];
  for (const [row, y] of items.entries()) {
    box([2.3, 0.04, 0.42], [0, y, 0], '#7c586a');
    box([2.26, 0.014, 0.014], [0, y + 0.465, 0.19], '#ffcf9a', true);
    const at: Vec3 = [0, y + 0.42, 0.12];
    // The lamp's place is worked out before anything has been drawn, so the matrices of the unit
    // and its parents are brought up to date here.
    unit.updateWorldMatrix(true, false);
    kit.root.userData.bakedLamps.push({
      at: unit.localToWorld(unit.position.clone().set(...at)).toArray(),
      colour: '#ffbf86',
      intensity: 0.9,
      range: 1.6,
      size: heading ? [0.02, 0.01, 1] : [1, 0.01, 0.02],
    });
    // u is the left edge of the next item. A slab is 0.115 wide with a gap of 0.02, so the first
    // one moves u from -1.06 to -0.925.
    for (let u = -1.06; u < 1.02; ) {
      const kind = kit.random();
      const card = Math.floor(kit.random() * 8);
      const base = y + 0.02;
      let wide = 0.115;
      // The lowest row holds 40% small boxes, 35% balls and 25% tall boxes. Higher rows hold 12%
      // and 10% of the first two, and slabs for the rest.
      if (kind < (row ? 0.12 : 0.4)) {
        wide = 0.09;
        box(
          [0.07, 0.115, 0.014],
          [u + wide / 2, base + 0.058, 0.08],
          COLOURS[card % 5] as string,
        ).rotation.x = -0.08;
        box([0.07, 0.014, 0.016], [u + wide / 2, base + 0.112, 0.076], '#fff3c4').rotation.x = -0.08;
      } else if (kind < (row ? 0.22 : 0.75)) {
        wide = 0.13;
        ball(kit, unit, [u + wide / 2, base + 0.075, 0.06]);
      } else if (!row) {
        wide = 0.06;
        box(
          [0.045, 0.2, 0.16],
          [u + wide / 2, base + 0.1, 0.03],
          ['#4f7fd0', '#d8574e', '#3f9c8c', '#8c7fd6'][card % 4] as string,
        );
      } else {
        box([0.1, 0.15, 0.012], [u + wide / 2, base + 0.075, 0.05], '#cfd8e0').rotation.x = -0.1;
        // Leans back by the same angle as its slab and sits 0.0015 before the slab's front, so the
        // picture is not swallowed.
        const face = kit.mesh(
          slabs.sheet(card, 0.096, 0.144),
          slabs.material,
          [u + wide / 2, base + 0.0757, 0.0575],
          unit,
        );
        face.rotation.x = -0.1;
      }
      u += wide + 0.02;
    }
  }
  const size: Vec3 = [2.4, 2.65, 0.45];
  kit.collider(size, [x, 1.325, z], heading);
  kit.contactShadow(x, z, 2.7, 0.9, heading);
}

/**
 * Two cones meet at their wide ends, radius 0.058. The band between them is 0.052 * 1.17 = 0.061,
 * so it stands out a little. The foot ends 0.075 below the centre, which is the height at which
 * the caller places it.
 */
function ball(kit: RoomKit, unit: ReturnType<RoomKit['group']>, [x, y, z]: Vec3) {
  kit.cylinder(0.045, 0.045, 0.02, [x, y - 0.065, z], '#4a3a5c', unit);
  const whole = kit.cylinder(0.052, 0.052, 0.014, [x, y, z], '#3a3440', unit);
  whole.scale.set(1.17, 1, 1.17);
  for (const [s, colour] of [
    [1, '#d8453f'],
    [-1, '#f2efe6'],
  ] as const)
    kit.cylinder(s > 0 ? 0.03 : 0.058, s > 0 ? 0.058 : 0.03, 0.045, [x, y + s * 0.028, z], colour, unit);
}
