import { type Box3, BoxGeometry, type Group, Mesh, MeshBasicMaterial, Vector3 } from 'three';
import { DEN_ITEM_ACTIONS } from '@/core/den/itemOptions';
import type { DenItem } from '@/core/wire/den';
import type { DenTags } from '@/rooms/scene/roomObject';
import type { DenTools } from '../tools/types';

/** What a click on a piece means; nothing for most. */
export function tagsOf({ type }: DenItem, index: number): DenTags {
  const action = DEN_ITEM_ACTIONS[type]?.action;
  if (action) return { denAction: { action, index } };
  if (type === 'recordPlayer') return { denMusic: true };
  if (type === 'jukebox') return { denMusic: true, denJukebox: true };
  if (type !== 'photoBoard') return {};
  // The room's own photographs hang on a board that is no piece of the document.
  return { denMemories: true, ...(index >= 0 && { denBoard: index }) };
}

/** Makes the boxes that the pointer meets in place of pieces: a ray through every triangle would take too long. */
export function createPickBoxes({ enlist, track }: DenTools) {
  const unseen = track(new MeshBasicMaterial({ visible: false }));
  const cube = track(new BoxGeometry());
  const boxes: Mesh[] = [];
  return {
    boxes,
    add(group: Group, bounds: Box3) {
      if (bounds.isEmpty()) return undefined;
      const box = new Mesh(cube, unseen);
      bounds.getCenter(box.position);
      box.scale.copy(bounds.getSize(new Vector3())).addScalar(0.01);
      group.attach(box);
      return enlist(boxes, box);
    },
  };
}
