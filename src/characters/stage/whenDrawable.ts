import type { Object3D, SkinnedMesh } from 'three';
import { wait } from '@/core/state/wait';

const LOOK_EVERY_MS = 10;

/** Ready-made figures start out empty, and get their mesh when its file has come. Their pets may be there before. */
const isDrawable = (part: Object3D): boolean =>
  part.name !== 'character-pet' &&
  ((part as Partial<SkinnedMesh>).isSkinnedMesh === true || part.children.some(isDrawable));

/** Waits for the mesh for as long as `goOn` wants it. */
export async function whenDrawable(figure: Object3D, goOn: () => boolean): Promise<void> {
  while (!isDrawable(figure) && goOn()) await wait(LOOK_EVERY_MS);
}
