import { Vector3 } from 'three';
import { smoothstep } from '@/core/numbers';
import type { Appearance } from '@/core/wire/characters';
import { STUDIO_FITS } from './accessories/accessoryFits';
import { COVERING_HEAD_ITEMS } from './accessories/headItems';
import { type Bend, bendShape } from './bendShape';
import { bandShape, cutShape, type Distance, pickTriangles, pointsOf } from './cutShape';
import { reshapeNeckline } from './neckline';
import { joinShapes, type PartShape } from './partShape';
import { boneIndex, placeOf, type StudioBase, type StudioPart } from './studioBase';

/** What of an appearance decides which garments are cut, and how. */
export type Outfit = Pick<Appearance, 'body' | 'head' | 'top' | 'bottom' | 'shoes' | 'headItem'>;

export interface Garments {
  hair: PartShape;
  top: PartShape;
  bottom: PartShape;
  shoes: PartShape;
}

const SWEATSHIRT = 1;
const JACKET = 2;
export const SHORTS = 1;
const SKIRT = 2;
const SNEAKERS = 0;
const TALL_BOOTS = 2;

/** Heights and widths at which the sculpted garments have edges to be cut along. */
const WAIST = 0.99;
const SLEEVE = 0.35;
const SHORTS_HEM = 0.62;
const SKIRT_WAIST = 0.97;
const BOOT_SHAFT = 0.37;
/** Width of hems, and how far from the middle of the neck collars reach. */
const HEM = 0.022;
const COLLAR = 0.072;

/** A body's own size beside the one that all lengths here are written for. */
export const unitOf = (base: StudioBase) => placeOf(base, 'J_Bip_C_Hips').y / 1.008;

/** Garments are cut once for as long as their model is loaded: the next figure may differ only in a colour. */
const wardrobes = new WeakMap<StudioBase, Map<string, PartShape>>();

function wardrobeOf(base: StudioBase) {
  const wardrobe = wardrobes.get(base) ?? new Map<string, PartShape>();
  wardrobes.set(base, wardrobe);
  return wardrobe;
}

/** Cuts the garments that somebody chose, and fits them onto their body. */
export function cutGarments(male: StudioBase, female: StudioBase, outfit: Outfit): Garments {
  const feminine = outfit.body === 'feminine';
  const body = feminine ? female : male;
  const unit = unitOf(body);
  const hips = placeOf(body, 'J_Bip_C_Hips').y;
  const knee = Math.abs(placeOf(body, 'J_Bip_L_LowerLeg').x);
  const inBoots = outfit.shoes === TALL_BOOTS;
  const cut = (base: StudioBase, part: StudioPart, ...borders: Distance[]) =>
    borders.reduce((shape, border) => cutShape(shape, border), base.parts[part]);

  function top(): PartShape {
    const { top: choice } = outfit;
    let shape = cut(male, 'top', (_, y) => y - WAIST);
    if (!choice)
      shape = bandShape(
        cutShape(shape, (x) => SLEEVE - Math.abs(x)),
        (x) => Math.abs(x) - SLEEVE + HEM,
      );
    if (choice !== SWEATSHIRT) shape = withoutHood(shape, male);
    shape = onHips(shape, male);
    const chest = placeOf(body, 'J_Bip_C_Chest').y;
    const [wide, deep] = choice ? [1.015, choice === JACKET ? 1.14 : 1.08] : [1, 1];
    const fitted = fit(shape, male, body, (p) => {
      const middle = Math.max(0, 1 - Math.abs(p.x) / (0.22 * unit));
      if (feminine && p.z < 0) p.z -= 0.022 * Math.exp(-(((p.y - chest - 0.055) / 0.12) ** 2)) * middle;
      p.x *= wide;
      p.z *= deep;
    });
    if (choice === SWEATSHIRT) return fitted;
    const neck = placeOf(body, 'J_Bip_C_Neck');
    return bandShape(reshapeNeckline(fitted, neck, unit, choice === JACKET), (x, y, z) =>
      Math.min(COLLAR * unit - Math.hypot(x - neck.x, z - neck.z), y - neck.y + 0.1 * unit),
    );
  }

  function bottom(): PartShape {
    if (outfit.bottom === SKIRT) {
      const shape = fit(
        cut(female, 'top', (_, y) => SKIRT_WAIST - y),
        female,
        body,
        (p) => {
          p.y = hips - (hips - p.y) * 0.87;
        },
      );
      return hangSkirt(shape, body, hips, unit);
    }
    // Trousers end inside tall boots, or they would show through.
    const hem = outfit.bottom === SHORTS ? SHORTS_HEM : inBoots ? BOOT_SHAFT - 0.025 : 0;
    const trousers = cut(male, 'bottom', (_, y) => y - hem);
    return fit(
      outfit.bottom === SHORTS ? bandShape(trousers, (_, y) => hem + HEM - y) : trousers,
      male,
      body,
    );
  }

  function shoes(): PartShape[] {
    const base = outfit.shoes === SNEAKERS ? male : female;
    const pair = fit(base.parts.shoes, base, body);
    if (!inBoots) return [pair];
    const shafts = cut(male, 'bottom', (_, y) => BOOT_SHAFT - y);
    return [
      pair,
      fit(shafts, male, body, (p) => {
        const middle = Math.sign(p.x) * knee;
        p.x = middle + (p.x - middle) * 1.1;
        p.z *= 1.1;
      }),
    ];
  }

  const hair = () => fitHair(outfit, male, female, body);
  const covered = COVERING_HEAD_ITEMS.has(outfit.headItem);
  const kept = wardrobeOf(male);
  const worn = (part: string, choice: number, make: () => PartShape) => {
    const key = `${outfit.body} ${part} ${choice}`;
    const garment = kept.get(key) ?? make();
    kept.set(key, garment);
    return garment;
  };
  return {
    hair: covered
      ? worn('coveredHair', outfit.head, () => bendShape(hair(), underHat(body, outfit.body)))
      : worn('hair', outfit.head, hair),
    top: worn('top', outfit.top, top),
    bottom: worn(inBoots ? 'bootedBottom' : 'bottom', outfit.bottom, bottom),
    shoes: worn('shoes', outfit.shoes, () => joinShapes(shoes())),
  };
}

/** Carries a garment from the body it was made for to another one, bone by bone. Both stand alike, unturned. */
function fit(shape: PartShape, from: StudioBase, to: StudioBase, bend?: Bend): PartShape {
  const moves = from.places.map((place, bone) => (to.places[bone] as Vector3).clone().sub(place));
  const position = shape.position.slice();
  const move = new Vector3();
  for (let point = 0; point < pointsOf(shape); point++) {
    move.set(0, 0, 0);
    for (let k = point * 4; k < point * 4 + 4; k++)
      move.addScaledVector(moves[shape.skinIndex[k] as number] as Vector3, shape.skinWeight[k] as number);
    position[point * 3] = (position[point * 3] as number) + move.x;
    position[point * 3 + 1] = (position[point * 3 + 1] as number) + move.y;
    position[point * 3 + 2] = (position[point * 3 + 2] as number) + move.z;
  }
  const fitted = { ...shape, position };
  return bend ? bendShape(fitted, bend) : fitted;
}

const [SHORT, LONG, , SWEPT] = [0, 1, 2, 3];

/** Hair moves with the head as one piece. */
function fitHair(
  { head: choice, body: build }: Outfit,
  male: StudioBase,
  female: StudioBase,
  body: StudioBase,
) {
  const from = choice === SHORT || choice === SWEPT ? male : female;
  const own = placeOf(from, 'J_Bip_C_Head');
  const head = placeOf(body, 'J_Bip_C_Head');
  const size = build === 'feminine' ? 0.97 : 1.03;
  const shape = bendShape(from.parts.hair, (p) => {
    p.sub(own).multiplyScalar(size).add(head);
    if (choice === LONG) p.y -= 1.5 * Math.max(0, head.y + 0.1 - p.y);
    if (choice === SWEPT && p.z < head.z) {
      const low = Math.max(0, 1 - (p.y - head.y) / 0.18);
      p.x += 0.055 * low;
      p.y += 0.035 * low;
    }
  });
  const follows = [boneIndex(body, 'J_Bip_C_Head'), 0, 0, 0];
  return {
    ...shape,
    skinIndex: shape.skinIndex.map((_, i) => follows[i % 4] as number),
    skinWeight: shape.skinWeight.map((_, i) => (i % 4 ? 0 : 1)),
  };
}

/** Presses hair together where any hat that covers the head has room for it. */
function underHat(base: StudioBase, body: Outfit['body']): Bend {
  const { offset, radius } = STUDIO_FITS[body].headFrame;
  const head = placeOf(base, 'J_Bip_C_Head');
  // The fit is for a figure that faces +z, which the base doesn't.
  const middle = new Vector3(head.x - offset[0], head.y + offset[1] + 0.2 * radius, head.z - offset[2]);
  const room = new Vector3(0.9, 0.76, 0.9).multiplyScalar(radius);
  const inside = new Vector3();
  return (p) => {
    const pressed = smoothstep(middle.y - 0.2 * radius, middle.y + 0.1 * radius, p.y);
    if (!pressed) return;
    inside.subVectors(p, middle);
    const reach = Math.hypot(inside.x / room.x, Math.max(0, inside.y) / room.y, inside.z / room.z);
    if (reach > 1) p.copy(middle).addScaledVector(inside, 1 + (1 / reach - 1) * pressed);
  };
}

/** The waistband stays with the hips, the rest hangs around both legs. */
function hangSkirt(shape: PartShape, body: StudioBase, hips: number, unit: number): PartShape {
  const halves = ['ClothFrontL', 'ClothFrontR', 'ClothBackL', 'ClothBackR'].map((name) =>
    boneIndex(body, name),
  );
  const [frontLeft, frontRight, backLeft, backRight] = halves as [number, number, number, number];
  const waist = boneIndex(body, 'J_Bip_C_Hips');
  const skinIndex = new Uint8Array(shape.skinIndex.length);
  const skinWeight = new Float32Array(shape.skinWeight.length);
  for (let point = 0; point < pointsOf(shape); point++) {
    const [x, y, z] = shape.position.subarray(point * 3, point * 3 + 3) as unknown as [
      number,
      number,
      number,
    ];
    // These bodies face -z, with their left at -x.
    const front = 1 - smoothstep(-0.08 * unit, 0.08 * unit, z);
    const left = 1 - smoothstep(-0.09 * unit, 0.09 * unit, x);
    const low = 1 - smoothstep(hips - 0.15 * unit, hips + 0.015 * unit, y);
    const shares = [
      [waist, 1 - low],
      [frontLeft, low * front * left],
      [frontRight, low * front * (1 - left)],
      [backLeft, low * (1 - front) * left],
      [backRight, low * (1 - front) * (1 - left)],
    ] as const;
    // A point follows four bones at most.
    const most = [...shares].sort((a, b) => b[1] - a[1]).slice(0, 4);
    const sum = most.reduce((total, [, share]) => total + share, 0);
    skinIndex.set(
      most.map(([bone]) => bone),
      point * 4,
    );
    skinWeight.set(
      most.map(([, share]) => share / sum),
      point * 4,
    );
  }
  return { ...shape, skinIndex, skinWeight };
}

/** The hem of a top follows the hips, not the legs. */
function onHips(shape: PartShape, base: StudioBase): PartShape {
  const hips = boneIndex(base, 'J_Bip_C_Hips');
  const stays = base.bones.map(({ name }, bone) => (name.includes('UpperLeg') ? hips : bone));
  return { ...shape, skinIndex: shape.skinIndex.map((bone) => stays[bone] as number) };
}

/** The hood is a piece of its own, and the only one that reaches above the neck. */
function withoutHood(shape: PartShape, base: StudioBase): PartShape {
  const neck = placeOf(base, 'J_Bip_C_Neck').y;
  const links = Int32Array.from({ length: pointsOf(shape) }, (_, point) => point);
  const pieceOf = (point: number) => {
    let piece = point;
    while (links[piece] !== piece) {
      links[piece] = links[links[piece] as number] as number;
      piece = links[piece] as number;
    }
    return piece;
  };
  for (let at = 0; at < shape.index.length; at += 3)
    for (const next of [1, 2])
      links[pieceOf(shape.index[at + next] as number)] = pieceOf(shape.index[at] as number);
  const hoods = new Set<number>();
  for (let point = 0; point < links.length; point++)
    if ((shape.position[point * 3 + 1] as number) > neck + 0.02) hoods.add(pieceOf(point));
  return pickTriangles(shape, ([corner]) => !hoods.has(pieceOf(corner)));
}
