import { type Camera, type Light, type Mesh, type Object3D, Scene, Texture, type WebGLRenderer } from 'three';
import { createPauses } from '@/rooms/three/createPauses';
import { isIn } from '../readyMade/kit/bakedRoomKit';
import type { RoomObject } from './roomObject';

interface Program {
  /** Gone once no material needs it any more. */
  program: unknown;
  isReady(): boolean;
  getUniforms(): unknown;
}

interface Compiled {
  /** One for each way in which the material was drawn. */
  programs?: Map<string, Program>;
}

const LOOK_AGAIN_MS = 8;

/** Has the graphics card compile all shaders of a scene, several at a time, and answers once they can be used. */
async function compile(renderer: WebGLRenderer, scene: Scene, camera: Camera): Promise<Set<object>> {
  const materials = renderer.compile(scene, camera);
  const programs = new Set<Program>();
  for (const material of materials)
    for (const program of (renderer.properties.get(material) as Compiled).programs?.values() ?? [])
      programs.add(program);
  for (const program of programs)
    while (program.program && !program.isReady())
      await new Promise((next) => setTimeout(next, LOOK_AGAIN_MS));
  const rest = createPauses();
  for (const program of programs) {
    if (program.program) program.getUniforms();
    await rest();
  }
  return materials;
}

/** Answers once the graphics card has done all that it was told, without keeping the page from its work. */
async function idle(renderer: WebGLRenderer): Promise<void> {
  const gl = renderer.getContext() as WebGL2RenderingContext;
  const done = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
  if (!done) return;
  gl.flush();
  while (gl.getSyncParameter(done, gl.SYNC_STATUS) === gl.UNSIGNALED)
    await new Promise((next) => setTimeout(next, LOOK_AGAIN_MS));
  gl.deleteSync(done);
}

/**
 * Draws each material once where nobody sees it. A graphics card finishes their shaders only then, and can do so by
 * itself while the page still builds the rest of the room.
 */
export function createRehearsal(
  renderer: WebGLRenderer,
  scene: Scene,
  camera: Camera,
  isOver: () => boolean,
) {
  const known = new WeakSet<object>();
  let last: Promise<void> = Promise.resolve();

  async function draw(cast: readonly Object3D[], lamps: readonly Object3D[]) {
    await idle(renderer);
    if (isOver()) return;
    // The things stay where they are: this scene only borrows them, with the lamps that their shaders count.
    const stage = new Scene();
    stage.matrixWorldAutoUpdate = false;
    stage.fog = scene.fog;
    stage.children.push(...lamps, ...cast);
    await compile(renderer, stage, camera);
    if (isOver()) return;
    const culled = cast.filter((object) => object.frustumCulled);
    for (const object of culled) object.frustumCulled = false;
    renderer.render(stage, camera);
    for (const object of culled) object.frustumCulled = true;
  }

  /**
   * Draws what is new in the scene, and answers once all has been drawn that ever was. Of the room itself it only draws
   * the samples, and what isn't `waiting` to be made of them.
   */
  return ({ samples, waiting, root }: NonNullable<RoomObject['rehearsal']>): Promise<void> => {
    const isFirst = !known.has(root);
    known.add(root);
    const cast: Object3D[] = [];
    const lamps: Object3D[] = [];
    const invite = (object: Object3D) => {
      const { material } = object as Mesh;
      if ((object as Light).isLight) lamps.push(object);
      else if (material && !known.has(material) && !waiting.has(object) && (isFirst || !isIn(object, root))) {
        known.add(material);
        cast.push(object);
      }
    };
    samples.forEach(invite);
    scene.traverseVisible(invite);
    if (cast.length) last = last.then(() => draw(cast, lamps));
    return last;
  };
}

/**
 * Hands the graphics card all that a scene will need, a little at a time. Otherwise the first picture would do it in one
 * go, and the page would stand still until every shader is ready and every texture is sent.
 */
export async function warmUp(renderer: WebGLRenderer, scene: Scene, camera: Camera): Promise<void> {
  const rest = createPauses();
  const nextTask = createPauses(0);
  await nextTask();
  for (const material of await compile(renderer, scene, camera))
    for (const value of Object.values(material)) {
      if (!(value instanceof Texture) || !value.image || value.isRenderTargetTexture) continue;
      renderer.initTexture(value);
      await rest();
    }
}
