import { DoubleSide, Group, Mesh, MeshStandardMaterial, type Object3D, Quaternion, Vector3 } from 'three';
import { createAssets } from '@/core/three/assets';
import type { Vec3 } from '@/core/three/vec3';
import type { FigureAnchors } from '../dressing';
import { mergePieces } from '../pieces';
import type { AccessoryKit } from '../subKits';
import { accessoryFitOf, girthOf } from './accessoryFitOf';
import { ACCESSORY_PAINTS, type AccessoryPaint, type Piece } from './accessoryPiece';
import { ACCESSORY_SHAPES, type AccessoryShape } from './accessoryShapes';
import { BACK_ITEM_PIECES } from './backItems';
import { FACE_ITEM_PIECES } from './faceItems';
import { COVERING_HEAD_ITEMS, HEAD_ITEM_PIECES } from './headItems';
import { CHILD_HELD_ITEM_PIECES, HELD_ITEM_PIECES, ROOM_TABLET_PIECES } from './heldItems';

/** Where an accessory goes: `at` is in the root's frame, and `size` the metres that a length of 1 stands for. */
interface Place {
  bone: Object3D;
  at: Vector3;
  size: number;
  girth?: Vec3;
}

const sum = (from: Vector3, offset: Vec3) => from.clone().add(new Vector3(...offset));

/** From then on the accessory moves with the bone. */
function hang(item: Group, root: Object3D, { bone, at, size, girth = [1, 1, 1] }: Place) {
  item.position.copy(bone.worldToLocal(root.localToWorld(at)));
  item.quaternion
    .copy(bone.getWorldQuaternion(new Quaternion()).invert())
    .multiply(root.getWorldQuaternion(new Quaternion()));
  item.scale.set(...girth).multiplyScalar(size / (bone.getWorldScale(new Vector3()).x || 1));
  bone.add(item);
  return item;
}

/** What of a figure's own would pierce a hat, or hide what is worn. It has one mesh for each material. */
function hideHeadgear(model: Object3D, headItem: number) {
  const inTheWay = COVERING_HEAD_ITEMS.has(headItem) ? ['Headgear', 'TallHat'] : ['TallHat'];
  model.traverse((part) => {
    if (inTheWay.some((name) => part.name.startsWith(name))) part.visible = false;
  });
}

/** All figures of a view share its shapes and materials, so who undresses a figure only takes the accessories off. */
export function createAccessoryKit(): AccessoryKit {
  const { track, cachedGeometry, dispose } = createAssets();
  const materials = new Map<string, MeshStandardMaterial>();

  function materialOf(colour: string) {
    const made =
      materials.get(colour) ??
      track(new MeshStandardMaterial({ color: colour, roughness: 0.65, side: DoubleSide }));
    materials.set(colour, made);
    return made;
  }

  const shapeOf = (shape: AccessoryShape) => cachedGeometry(shape, ACCESSORY_SHAPES[shape]);

  function build(key: string, pieces: Piece[], colour: string): Group {
    const item = new Group();
    for (const paint of new Set<AccessoryPaint>(pieces.map((piece) => piece.paint))) {
      const painted = pieces.filter((piece) => piece.paint === paint);
      const mesh = new Mesh(
        cachedGeometry(`${key}:${paint}`, () => mergePieces(painted, shapeOf)),
        materialOf(paint === 'main' ? colour : ACCESSORY_PAINTS[paint]),
      );
      mesh.castShadow = true;
      item.add(mesh);
    }
    return item;
  }

  /** Positions of the bones as the figure stands, in the root's frame. */
  function measure(root: Object3D, ...bones: Object3D[]) {
    root.updateWorldMatrix(true, true);
    return bones.map((bone) => root.worldToLocal(bone.getWorldPosition(new Vector3())));
  }

  return {
    attach({ root, head, chest, top, model }: FigureAnchors, look) {
      const { headItem, faceItem, backItem } = look;
      if (!headItem && !faceItem && !backItem) return [];
      const [headAt, chestAt] = measure(root, head, chest) as [Vector3, Vector3];
      const fit = accessoryFitOf(look, model.scale.x);
      const radius = Math.max(0.06, (top - headAt.y) / 2);
      const headFrame = fit?.headFrame ?? { offset: [0, radius, 0], radius };
      const faceFrame = fit?.faceFrame ?? headFrame;

      if (headItem) hideHeadgear(model, headItem);

      const put = (key: string, pieces: Piece[] | undefined, colour: string, place: Place) =>
        pieces ? [hang(build(key, pieces, colour), root, place)] : [];
      return [
        ...put(`h${headItem}`, HEAD_ITEM_PIECES[headItem], look.headColor, {
          bone: head,
          at: sum(headAt, headFrame.offset),
          size: headFrame.radius,
        }),
        ...put(`f${faceItem}`, FACE_ITEM_PIECES[faceItem], look.faceColor, {
          bone: head,
          at: sum(headAt, faceFrame.offset),
          size: faceFrame.radius,
        }),
        ...put(`b${backItem}`, BACK_ITEM_PIECES[backItem], look.backColor, {
          bone: chest,
          at: new Vector3(0, chestAt.y, chestAt.z),
          size: Math.max(0.08, (headAt.y - chestAt.y) * 0.75),
          girth: girthOf(look),
        }),
      ];
    },

    attachHeld({ root, hand, heldSize }, { family, heldItem, heldColor }, tablet) {
      const ofChild = family === 'cute' ? CHILD_HELD_ITEM_PIECES[heldItem] : undefined;
      const pieces = ofChild ?? HELD_ITEM_PIECES[heldItem];
      if (!pieces) return null;
      const item = tablet
        ? build('room-tablet', ROOM_TABLET_PIECES, heldColor)
        : build(`${ofChild ? 'child' : 'held'}${heldItem}`, pieces, heldColor);
      if (tablet) item.name = 'personal-tablet';
      const [at] = measure(root, hand) as [Vector3];
      return hang(item, root, { bone: hand, at, size: heldSize });
    },

    dispose() {
      dispose();
      materials.clear();
    },
  };
}
