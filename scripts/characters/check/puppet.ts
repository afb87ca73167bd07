import type { Object3D } from 'three';
import type { CharacterArt } from '@/characters/figure/characterArt';
import type { EmoteId } from '@/core/characters/emotes';

export type Pose = 'idle' | 'walk' | 'run' | 'sit' | 'lie' | EmoteId;

/** Whatever can be told how to stand for a picture. */
export interface Puppet {
  object: Object3D;
  height: number;
  head: Object3D;
  pose(pose: Pose): void;
  notes: string[];
}

/** The moment of a usual walk at which the left leg is furthest ahead, in seconds. */
const STRIDE = Math.PI / 2 / 9;
const ROUND = (Math.PI * 2) / 9;

/** A figure of the app, stopped at moments that show most. Its clock has to start at 0. */
export function living(figure: CharacterArt, height: number): Puppet {
  let time = 0;
  const go = (mode: 'idle' | 'walk' | 'sit', seconds: number) => {
    figure.animate(mode, seconds);
    time += seconds;
  };
  const head = figure.object.getObjectByName('Head') ?? figure.object.getObjectByName('J_Bip_C_Head');
  if (!head) throw new Error('No head.');
  return {
    object: figure.object,
    height,
    head,
    notes: [],
    pose(pose) {
      // Past any emote, and past the way from one pose to the next.
      go('idle', 5);
      if (pose === 'walk') {
        go('walk', 0.5);
        go('walk', Math.ceil(time / ROUND) * ROUND + STRIDE - time);
      } else if (pose === 'sit') go('sit', 1);
      else if (figure.emote(pose)) go('idle', pose === 'wave' ? 0.9 : 0.4);
      figure.animate(pose === 'walk' || pose === 'sit' ? pose : 'idle', 0);
      figure.object.updateMatrixWorld(true);
    },
  };
}
