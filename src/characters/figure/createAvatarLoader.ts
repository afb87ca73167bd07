/*
 * Turns the files of ready-made looks into figures that can be placed in a scene before their
 * model has arrived. A figure starts as an empty group; the file is fetched and analysed, and the
 * character made from it, or else a fallback, is then put into that group. Figures of one loader
 * share a map of promises keyed by file, while the flags about filling belong to each figure.
 * Disposal may come during a wait, so the flags are looked at again after it.
 */
import { Group } from 'three';
import type { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { type EmoteId, isEmote } from '@/core/characters/emotes';
import type { StylizedLook } from '@/core/characters/figureOptions';
import { type AvatarRig, analyseAvatarRig } from './avatarRig';
import type { CharacterArt } from './characterArt';
import { createRigCharacter } from './createRigCharacter';
import { disposeModel } from './disposeModel';
import type { DressFigure } from './dressing';
import type { MoveStyles } from './figureClock';

/** Fetches the models of ready-made looks when they are first worn, each once. */
export function createAvatarLoader(addressOf: (name: string) => string, files: GLTFLoader) {
  const rigs = new Map<string, Promise<AvatarRig>>();
  let disposed = false;

  async function read({ file, height }: StylizedLook) {
    const model = await files.loadAsync(addressOf(file));
    // The map is already empty when a model arrives after disposal, so it has to be freed here.
    // The rejection keeps waiting figures from using it.
    if (disposed) {
      disposeModel(model.scene);
      throw new Error('The character kit is gone.');
    }
    try {
      return analyseAvatarRig(model, height);
    } catch (error) {
      disposeModel(model.scene);
      throw error;
    }
  }

  const load = (look: StylizedLook): Promise<AvatarRig> => {
    let rig = rigs.get(look.file);
    if (!rig) {
      // The promise is stored before the file is there, so a second figure of the same look joins
      // the first request.
      rig = read(look);
      rigs.set(look.file, rig);
      // A line may have been lost meanwhile: whoever is drawn next asks again.
      rig.catch(() => rigs.delete(look.file));
    }
    return rig;
  };

  return {
    load,
    /** An empty place that fills when the model arrives, or with the fallback when it can't be used. */
    create(
      look: StylizedLook,
      fallback: () => Promise<CharacterArt>,
      dress: DressFigure,
      styles: MoveStyles,
    ): CharacterArt {
      const root = new Group();
      let inner: CharacterArt | null = null;
      let waiting: EmoteId | null = null;
      let gone = false;
      let isStandIn = false;
      const fill = (figure: CharacterArt) => {
        inner = figure;
        root.add(figure.object);
      };
      const ready = load(look)
        .then((rig) => {
          if (gone || disposed) return;
          fill(createRigCharacter(rig, dress, styles));
          // An emote asked for during the wait is passed on here; a later request replaces an
          // earlier one.
          if (waiting) inner?.emote(waiting);
        })
        .catch(async () => {
          if (gone || disposed) return;
          const figure = await fallback();
          // This fallback never entered the root, so the figure's own dispose couldn't reach it.
          if (gone || disposed) return figure.dispose();
          isStandIn = true;
          fill(figure);
        })
        .catch((error) => console.warn('A figure could not load.', error));
      return {
        object: root,
        ready,
        get isStandIn() {
          return isStandIn;
        },
        get seatedDrop() {
          return inner?.seatedDrop;
        },
        get labelOffset() {
          // Before anything has arrived the look's height has to do: 1.68 gives an offset of
          // -0.12.
          return inner ? inner.labelOffset : look.height - 1.8;
        },
        animate: (mode, dt, walked) => inner?.animate(mode, dt, walked),
        emote(id) {
          if (inner) return inner.emote(id);
          if (!isEmote(id)) return false;
          waiting = id;
          return true;
        },
        look: (yaw, pitch) => inner?.look?.(yaw, pitch),
        dispose() {
          gone = true;
          inner?.dispose();
          root.clear();
        },
      };
    },
    dispose() {
      disposed = true;
      for (const rig of rigs.values())
        rig.then(
          ({ scene }) => disposeModel(scene),
          () => {},
        );
      rigs.clear();
    },
  };
}
