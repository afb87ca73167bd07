import { MathUtils, type PerspectiveCamera, type Texture, Vector3 } from 'three';
import { HEIGHT, WIDTH } from './brush';

/** Metres from who stands there to where the painted ground begins: pets walk round their owners before that. */
const BEHIND = 1.56;
/** However high the view is, this share of it stays above the ground. */
const LEAST_ABOVE = 0.4;

const edge = new Vector3();

/**
 * Lets a painting cover the view, cut evenly and never stretched. Its ground begins behind whoever stands at `target`, from
 * wherever one looks at them; `groundLine` is where that is in the painting, as a share from its top.
 */
export function framePainting(
  painting: Texture,
  groundLine: number,
  camera: PerspectiveCamera,
  target: Vector3,
): void {
  const narrowness = WIDTH / HEIGHT / camera.aspect;
  const { repeat, offset } = painting;
  repeat.set(Math.min(1, 1 / narrowness), Math.min(1, narrowness));
  camera.updateMatrixWorld();
  edge.subVectors(target, camera.position).setY(0).setLength(BEHIND).add(target).setY(0).project(camera);
  const above = Math.max(LEAST_ABOVE, (1 - edge.y) / 2);
  // Its lowest row goes on below it; above its top there would be nothing to go on with.
  const lowest = 1 - groundLine - (1 - above) * repeat.y;
  offset.set((1 - repeat.x) / 2, MathUtils.clamp(lowest, -repeat.y, 1 - repeat.y));
}
