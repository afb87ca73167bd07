/*
 * Builds what figures wear and hold from small painted pieces, and hangs it on their bones.
 * `attach` and `attachHeld` find the bones in the root's frame, choose pieces by the numbers in
 * the look, have them merged into one mesh for each paint, and leave it to `hang` to turn the
 * place into the bone's own frame. Geometries are kept by key, materials by colour, and pieces
 * fitted to a head in `known`. A key therefore has to name everything that changes the shape, or
 * one figure would get what was made for another.
 */
import {
  type BufferGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  Quaternion,
  Vector3,
} from 'three';
import { createAssets } from '@/core/three/assets';
import type { Vec3 } from '@/core/three/vec3';
import type { Appearance } from '@/core/wire/characters';
import { insideFist } from '../closedHand';
import type { FigureAnchors } from '../dressing';
import { mergePieces } from '../pieces';
import { CLOSED_AROUND, UMBRELLA } from '../poses';
import type { AccessoryKit } from '../subKits';
import { accessoryFitOf, girthOf } from './accessoryFitOf';
import { ACCESSORY_PAINTS, type AccessoryPaint, type Piece } from './accessoryPiece';
import { ACCESSORY_SHAPES, type AccessoryShape, CAPE_COLUMNS } from './accessoryShapes';
import { BACK_ITEM_PIECES, BEHIND, CAPE, CHILD_CAPE } from './backItems';
import { bendCape, drape, hangCape, moveCape } from './drape';
import { FACE_ITEMS, MASKS } from './faceItems';
import { COVERING_HEAD_ITEMS, FITTED_HEAD_ITEMS, FIXED_HEAD_ITEMS } from './headItems';
import { CHILD_HELD_ITEM_PIECES, HELD_ITEM_PIECES, ROOM_TABLET_PIECES, umbrella } from './heldItems';
import { measureSurface, type Reach } from './surface';

/** Where an accessory goes: `at` is in the root's frame, and `size` the metres that a length of 1 stands for. */
interface Place {
  bone: Object3D;
  at: Vector3;
  size: number;
  /**
   * Stretches the item along the root's axes, on top of `size`.
   */
  girth?: Vec3;
}

/**
 * Works on a copy, since head and face are both placed from the same `headAt`.
 */
const sum = (from: Vector3, offset: Vec3) => from.clone().add(new Vector3(...offset));

/** From then on the accessory moves with the bone. */
function hang(item: Group, root: Object3D, { bone, at, size, girth = [1, 1, 1] }: Place) {
  item.position.copy(bone.worldToLocal(root.localToWorld(at)));
  // The bone's inverse turn cancels the one it will pass on, so the item starts out upright like
  // the root, however the bone is turned.
  item.quaternion
    .copy(bone.getWorldQuaternion(new Quaternion()).invert())
    .multiply(root.getWorldQuaternion(new Quaternion()));
  // Undoes the scale that the bone passes on: a size of 0.13 under a bone scaled by 1.1 becomes
  // 0.118, which shows as 0.13 again. A bone scaled to 0 counts as 1, to avoid dividing by zero.
  item.scale.set(...girth).multiplyScalar(size / (bone.getWorldScale(new Vector3()).x || 1));
  bone.add(item);
  return item;
}

/** Takes off what a figure has of its own where it would pierce or hide what is worn. */
function makeRoom(model: Object3D, { headItem, faceItem, backItem }: Appearance) {
  // Bones that only a look's own hat, moustache, or what it carries on its back, follows.
  const off = new Set([
    headItem && 'OwnHat',
    MASKS.has(faceItem) && 'OwnBeard',
    BEHIND.has(backItem) && 'OwnLoad',
  ]);
  model.traverse((part) => {
    // One mesh for each material.
    if (COVERING_HEAD_ITEMS.has(headItem) && part.name.startsWith('Headgear')) part.visible = false;
    // Skin that follows a bone can't be hidden by itself, but it shrinks to a point with the bone.
    // The 0 or `false` of an item that isn't worn is in the set too, and equals no name.
    if (off.has(part.name)) part.scale.setScalar(0);
  });
}

/** The same for all whose heads are alike. */
const wearerOf = ({ family, body, head, look }: Appearance) =>
  family === 'cute' || family === 'anime' ? `${family}${look}` : `${family}-${body}${head}`;

/** The same for all who are dressed and shaped alike. */
const clothesOf = (look: Appearance) =>
  [wearerOf(look), look.top, look.bottom, look.build, look.chest, look.hips, look.glutes].join();

/** All figures of a view share its shapes and materials, so who undresses a figure only takes the accessories off. */
export function createAccessoryKit(): AccessoryKit {
  const { track, cachedGeometry, dispose } = createAssets();
  const materials = new Map<string, MeshStandardMaterial>();

  function materialOf(paint: AccessoryPaint, chosen: string) {
    const color = paint === 'main' ? chosen : ACCESSORY_PAINTS[paint];
    // For other paints this is `false`, and spreading that adds nothing. Glass writes no depth, so
    // that what is drawn later behind it still shows.
    const glass = paint === 'glass' && {
      roughness: 0.1,
      transparent: true,
      opacity: 0.22,
      depthWrite: false,
    };
    const made =
      materials.get(color) ??
      track(new MeshStandardMaterial({ color, roughness: 0.65, side: DoubleSide, ...glass }));
    materials.set(color, made);
    return made;
  }

  const shapeOf = (shape: AccessoryShape) => cachedGeometry(shape, ACCESSORY_SHAPES[shape]);

  function build(
    key: string,
    pieces: Piece[],
    colour: string,
    shape: (merged: BufferGeometry, paint: AccessoryPaint) => BufferGeometry = (merged) => merged,
  ) {
    const item = new Group();
    // A cape with its clasp, for example, becomes two meshes, with keys that end in `:main` and
    // `:gold`. The chosen colour is left out of the key, as it changes only the material.
    for (const paint of new Set<AccessoryPaint>(pieces.map((piece) => piece.paint))) {
      const painted = pieces.filter((piece) => piece.paint === paint);
      const mesh = new Mesh(
        cachedGeometry(`${key}:${paint}`, () => shape(mergePieces(painted, shapeOf), paint)),
        materialOf(paint, colour),
      );
      // Shadows take no account of opacity, so clear glass would cast a solid one.
      mesh.castShadow = paint !== 'glass';
      item.add(mesh);
    }
    return item;
  }

  /** Pieces of what depends on who wears it: worked out once for each of them. */
  const known = new Map<string, Piece[]>();
  function fitted(
    key: string,
    make: ((reach: Reach) => Piece[]) | undefined,
    colour: string,
    { reach, isCloth = false }: { reach: () => Reach; isCloth?: boolean },
  ) {
    if (!make) return undefined;
    // The figure is measured here just once for each key; cloth calls `reach` again when its
    // `main` part is draped.
    const pieces = known.get(key) ?? make(reach());
    known.set(key, pieces);
    return build(
      key,
      pieces,
      colour,
      isCloth ? (part, paint) => (paint === 'main' ? drape(part, reach()) : part) : undefined,
    );
  }

  /** Positions of the bones as the figure stands, in the root's frame. */
  function measure(root: Object3D, ...bones: Object3D[]) {
    // Refreshes parents and children alike, as the figure may have been posed or moved since its
    // matrices were last worked out.
    root.updateWorldMatrix(true, true);
    return bones.map((bone) => root.worldToLocal(bone.getWorldPosition(new Vector3())));
  }

  return {
    attach({ root, head, chest, top, model, seatedDrop }: FigureAnchors, look) {
      const { headItem, faceItem, backItem } = look;
      // A figure that wears nothing is neither measured nor changed.
      if (!headItem && !faceItem && !backItem) return [];
      const [headAt, chestAt] = measure(root, head, chest) as [Vector3, Vector3];
      const fit = accessoryFitOf(look, model.scale.x);
      // Stands in where no fit is known: half the way from the head bone to the top, and at least
      // 6 cm. With the bone at 1.54 and the top at 1.8 that is 0.13, around a middle at 1.67.
      const radius = Math.max(0.06, (top - headAt.y) / 2);
      const headFrame = fit?.headFrame ?? { offset: [0, radius, 0], radius };
      const faceFrame = fit?.faceFrame ?? headFrame;

      // Comes before the surface is measured below, so that the figure's own hat, beard or load
      // has already been dealt with.
      makeRoom(model, look);

      const worn: Group[] = [];
      const wear = (item: Group, place: Place) => worn.push(hang(item, root, place));
      const placeOf = ({ offset, radius: size }: typeof headFrame) => ({
        bone: head,
        at: sum(headAt, offset),
        size,
      });
      const [headPlace, facePlace] = [placeOf(headFrame), placeOf(faceFrame)];
      const wearer = wearerOf(look);

      // Each measures the head, so both are made before either hangs on it.
      const face = fitted(`f${faceItem}:${wearer}`, FACE_ITEMS[faceItem], look.faceColor, {
        reach: () => measureSurface(model, { root, ...facePlace }, { head, part: 'head', within: 2 }),
        isCloth: MASKS.has(faceItem),
      });
      // Fixed items have one geometry for all heads; fitted ones have the wearer in their key.
      const hat = FIXED_HEAD_ITEMS[headItem]
        ? build(`h${headItem}`, FIXED_HEAD_ITEMS[headItem], look.headColor)
        : fitted(`h${headItem}:${wearer}`, FITTED_HEAD_ITEMS[headItem], look.headColor, {
            reach: () => measureSurface(model, { root, ...headPlace }, { head, part: 'head', within: 2 }),
          });
      if (hat) wear(hat, headPlace);
      if (face) wear(face, facePlace);

      const isCape = backItem === CAPE;
      const backPieces = isCape && look.family === 'cute' ? CHILD_CAPE : BACK_ITEM_PIECES[backItem];
      if (backPieces) {
        const place = {
          bone: chest,
          at: new Vector3(0, chestAt.y, chestAt.z),
          size: Math.max(0.08, (headAt.y - chestAt.y) * 0.75),
          girth: girthOf(look),
        };
        // Hung first, because `bendCape` copies the hung corners into its two other shapes.
        // Heights count from the chest in back sizes: with the chest at 1.21, a `seatedDrop` of
        // 0.7 and a size of 0.2475, the seat is at -0.51 / 0.2475 ≈ -2.06 and the hips at 0.6 of
        // that, ≈ -1.24.
        const toMeasure = (cape: BufferGeometry) =>
          bendCape(
            hangCape(
              cape,
              measureSurface(model, { root, ...place }, { head, part: 'body', within: 5 }),
              CAPE_COLUMNS,
            ),
            (seatedDrop - chestAt.y) / place.size,
            (-0.6 * (chestAt.y - seatedDrop)) / place.size,
          );
        // A cape takes the shape of the clothes below it, so they are part of its key. Other back
        // items share one geometry and are adapted by `girth` alone.
        const item = isCape
          ? build(`b${backItem}:${clothesOf(look)}`, backPieces, look.backColor, (part, paint) =>
              paint === 'main' ? toMeasure(part) : part,
            )
          : build(`b${backItem}`, backPieces, look.backColor);
        wear(item, place);
        // Meshes have these influences only if their geometry has morph shapes, which tells the
        // cape from its clasp.
        const cape = item.children.find((part) => (part as Mesh).morphTargetInfluences) as Mesh | undefined;
        // The chest's height at this moment is taken as the standing one, so the figure must not
        // be seated yet.
        if (cape)
          moveCape(cape, { root, chest, drop: seatedDrop, skirt: model.getObjectByName('ClothBackL') });
      }
      return worn;
    },

    attachHeld({ root, head, top, hand, heldSize }, look, tablet) {
      const { family, heldItem, heldColor } = look;
      const [wristAt, headAt] = measure(root, hand, head) as [Vector3, Vector3];
      const isClosed = !tablet && CLOSED_AROUND.has(heldItem);
      // What a hand closes around sits inside the fist; anything else is placed from the wrist.
      const at = isClosed ? root.worldToLocal(insideFist(hand, new Vector3())) : wristAt;
      const place = { bone: hand, at, size: heldSize };
      if (tablet && heldItem) {
        const item = build('room-tablet', ROOM_TABLET_PIECES, heldColor);
        item.name = 'personal-tablet';
        return hang(item, root, place);
      }
      if (heldItem === UMBRELLA) {
        const key = `held${heldItem}:${wearerOf(look)}:${look.height}`;
        // The way from the hand to the point above the head, in hand sizes: from (-0.33, 0.88, 0)
        // to a top of 1.8, at 0.08 each, it is (4.125, 11.5, 0). It differs between figures, hence
        // wearer and height in the key.
        const crown = headAt.setY(top).sub(at).divideScalar(heldSize);
        return hang(build(key, umbrella(crown.toArray(), family === 'cute'), heldColor), root, place);
      }
      const ofChild = family === 'cute' ? CHILD_HELD_ITEM_PIECES[heldItem] : undefined;
      // Children fall back to the common pieces where they have none of their own; the prefix of
      // the key keeps the two apart.
      const pieces = ofChild ?? HELD_ITEM_PIECES[heldItem];
      return pieces
        ? hang(build(`${ofChild ? 'child' : 'held'}${heldItem}`, pieces, heldColor), root, place)
        : null;
    },

    dispose() {
      // Calls the function from `createAssets`, not this method. The maps are emptied as well, so
      // that nothing disposed of is handed out again.
      dispose();
      materials.clear();
      known.clear();
    },
  };
}
