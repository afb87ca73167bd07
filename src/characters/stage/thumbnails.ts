import {
  Box3,
  DirectionalLight,
  HemisphereLight,
  type Object3D,
  PerspectiveCamera,
  Scene,
  SRGBColorSpace,
  Vector3,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { wait } from '@/core/state/wait';
import type { Disposable } from '@/core/three/assets';
import type { CharacterArtKit } from '../figure/characterArt';
import type { CharacterPreview, ThumbnailOptions } from './characterPreview';
import { encodePicture } from './encodePicture';
import type { FrameHold } from './frameHold';
import { prepareShaders } from './prepareShaders';
import { whenDrawable } from './whenDrawable';

const SIZE = 192;
/** Pictures taken in a row, before the stage has its turn. */
const ROW = 3;
const LONGEST_WAIT_MS = 10_000;
const FIELD_OF_VIEW = 26;
/** The bone that a head turns on, by the kind of figure. */
const HEADS = ['Head', 'J_Bip_C_Head'];
const HALF_VIEW = Math.tan(((FIELD_OF_VIEW / 2) * Math.PI) / 180);

/** Frames don't come while nobody sees the page. */
const nextFrame = () => Promise.race([new Promise(requestAnimationFrame), wait(100)]);

/** Takes small pictures, one after the other, with the renderer of a stage and between its frames. */
export function createThumbnails(
  renderer: WebGLRenderer,
  kit: CharacterArtKit,
  hold: FrameHold,
): Pick<CharacterPreview, 'thumbnail' | 'petThumbnail' | 'dispose'> {
  const scene = new Scene();
  const camera = new PerspectiveCamera(FIELD_OF_VIEW, 1, 0.05, 20);
  const key = new DirectionalLight('#fff0db', 3);
  key.position.set(2, 4, 5);
  scene.add(new HemisphereLight('#f0f5ff', '#55536e', 2.6), key);

  let last: Promise<unknown> = Promise.resolve();
  let taken = 0;
  let isGone = false;
  /** Shaders go with the last thing that uses them: while it waits here, the next picture needs none made anew. */
  let spare: Disposable | undefined;

  function discard(used: Disposable) {
    spare?.dispose();
    spare = isGone ? undefined : used;
    if (isGone) used.dispose();
  }

  /** The job calls `goOn` whenever it had to wait; it throws when nobody wants the picture any more. */
  function enqueue(signal: AbortSignal | undefined, job: (goOn: () => void) => Promise<string>) {
    const goOn = () => {
      if (isGone) throw new DOMException('The stage has gone.', 'AbortError');
      signal?.throwIfAborted();
    };
    const picture = last.then(() => {
      goOn();
      return job(goOn);
    });
    last = picture.then(
      () => {
        taken++;
        return taken % ROW ? undefined : nextFrame();
      },
      () => {},
    );
    return picture;
  }

  function frame(object: Object3D, portrait: boolean) {
    object.updateMatrixWorld(true);
    const bounds = new Box3().setFromObject(object, true);
    const size = bounds.getSize(new Vector3());
    const neck = portrait && HEADS.map((name) => object.getObjectByName(name)).find((bone) => bone);
    // Heads are a fifth of grown-ups, and half of children.
    const bust = neck ? 1.35 * (bounds.max.y - neck.getWorldPosition(new Vector3()).y) : 0.48 * size.y;
    const aim = portrait ? bounds.max.y - 0.47 * bust : (bounds.min.y + bounds.max.y) / 2;
    const height = portrait ? 1.22 * bust : 1.08 * Math.max(size.y, 0.9 * size.x);
    camera.position.set(0, aim + 0.05 * height, height / 2 / HALF_VIEW);
    camera.lookAt(0, aim, 0);
  }

  async function take(object: Object3D, turn: number, size: number, portrait = false): Promise<string> {
    const target = new WebGLRenderTarget(size, size, { samples: 4, colorSpace: SRGBColorSpace });
    const pixels = new Uint8Array(size * size * 4);
    object.rotation.y = turn;
    scene.add(object);
    try {
      frame(object, portrait);
      // The target decides on the shaders, but frames of the stage may come before they are ready.
      renderer.setRenderTarget(target);
      const ready = hold.during(prepareShaders(renderer, object, camera, scene));
      renderer.setRenderTarget(null);
      await ready;
      renderer.setRenderTarget(target);
      renderer.render(scene, camera);
      renderer.setRenderTarget(null);
      scene.remove(object);
      await hold.during(renderer.readRenderTargetPixelsAsync(target, 0, 0, size, size, pixels));
      if (renderer.getContext().isContextLost()) throw new Error('The graphics went away.');
      return encodePicture(pixels, size);
    } finally {
      renderer.setRenderTarget(null);
      scene.remove(object);
      target.dispose();
    }
  }

  return {
    thumbnail(
      appearance,
      { size = SIZE, portrait = false, signal }: ThumbnailOptions & { portrait?: boolean } = {},
    ) {
      return enqueue(signal, async (goOn) => {
        const held = portrait ? { heldItem: 0 } : {};
        const figure = kit.create({ ...appearance, aura: 0, trail: 0, pet: 0, ...held });
        const giveUpAt = performance.now() + LONGEST_WAIT_MS;
        try {
          // With its model here already, there is no gap in which the stage would draw.
          await Promise.race([figure.ready, wait(0)]);
          await whenDrawable(figure.object, () => {
            goOn();
            if (performance.now() > giveUpAt) throw new Error('The model did not come in time.');
            return true;
          });
          if (figure.isStandIn) throw new DOMException('The model of the look is missing.', 'NotFoundError');
          figure.animate('idle', 0);
          return await take(figure.object, -0.35, size, portrait);
        } finally {
          discard(figure);
        }
      });
    },

    petThumbnail(kind, colour, { size = SIZE, signal } = {}) {
      return enqueue(signal, async (goOn) => {
        const pet = kit.pet(kind, colour);
        if (!pet) return '';
        try {
          await pet.ready;
          goOn();
          pet.update(0, false, false);
          return await take(pet.object, 0.55, size);
        } finally {
          discard(pet);
        }
      });
    },

    /** What still waits fails, so that nobody waits for it forever. */
    dispose() {
      isGone = true;
      spare?.dispose();
      spare = undefined;
    },
  };
}
