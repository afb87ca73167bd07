import type { AccessoryFit } from '@/characters/figure/accessories/accessoryFits';
import { Figure } from './figure';
import { accessoryFit } from './fit';
import type { Head } from './head';
import { partHeadgear } from './headgear';
import { CLOTH_BONES, SIDE_LETTERS } from './names';
import { type Canvas, type Face, portrait } from './portrait';
import {
  follow,
  type Joints,
  personBones,
  personSkinning,
  type Role,
  type Skinning,
  type SkinningOptions,
} from './skeleton';
import { smooth } from './vector';

/** Metres from the middle of a grown-up's skirt to where it goes with one leg alone. */
const BETWEEN = 0.09;

export interface Cloth extends Partial<SkinningOptions> {
  /** How much of the thighs' turn the front and the back of a hanging cloth take part in. */
  front?: number;
  back?: number;
}

/** Whoever walks on two legs: a figure with joints and a face. */
export abstract class Person extends Figure {
  private portrayed?: { head: Head; eye: [number, number] };

  constructor(
    readonly joints: Joints,
    readonly names: Record<Role, string>,
    private readonly build: SkinningOptions,
    aligned = false,
  ) {
    super(personBones(joints, names, { aligned, size: build.size }), personSkinning(joints, names, build));
  }

  protected abstract readonly canvas: Canvas;

  /** The head that `face` was called for. */
  get head(): Head {
    if (!this.portrayed) throw new Error('Call `face` first: hair and hats are measured from the head.');
    return this.portrayed.head;
  }

  /** Head, neck and everything drawn on the face. */
  face(head: Head, face: Face) {
    const { size = 1, eyes } = face;
    this.portrayed = { head, eye: [eyes.at[0] * size, head.centre[1] + eyes.at[1] * size] };
    portrait(this, head, face, this.canvas);
  }

  /** What follows one bone: hats, brooches, tails. */
  on(role: Role): Skinning {
    return follow(this.names[role]);
  }

  /** Cloth that bends in another way than the body: wide sleeves, long coats. */
  bending(options: Partial<SkinningOptions>, joints = this.joints): Skinning {
    return personSkinning(joints, this.names, { ...this.build, ...options });
  }

  /** Skirts and coats: they lie on the lap when somebody sits, instead of standing up with the knees. */
  hanging({ front = 0.5, back = 0, ...options }: Cloth = {}): Skinning {
    const cloth = this.bending({ torso: 9, spread: 0.12, ...options });
    const legs = (['left', 'right'] as const).map((side) => ({
      thigh: this.names[`${side}UpperLeg`],
      below: [this.names[`${side}LowerLeg`], this.names[`${side}Foot`]],
    }));
    return (p) => {
      const weights = { ...cloth(p) };
      const share = back + (front - back) * smooth(p[2], -0.06, 0.08);
      for (const { thigh, below } of legs) {
        let own = weights[thigh] ?? 0;
        for (const bone of below) {
          own += weights[bone] ?? 0;
          delete weights[bone];
        }
        if (!own) continue;
        weights[thigh] = own * share;
        weights[this.names.hips] = (weights[this.names.hips] ?? 0) + own * (1 - share);
      }
      return weights;
    };
  }

  /** Skirts, robes and coats: one cloth around both legs. `depth` is how far it takes from its front to its back. */
  draped({ depth, ...options }: Partial<SkinningOptions> & { depth?: number } = {}): Skinning {
    const body = this.bending({ torso: 9, ...options });
    const { size = 1 } = this.build;
    const half = (depth ?? 0.16 * size) / 2;
    const { front, frontHem, back, backHem } = CLOTH_BONES;
    const legs = (['left', 'right'] as const).flatMap((side) =>
      (['UpperLeg', 'LowerLeg', 'Foot'] as const).map((limb) => this.names[`${side}${limb}`]),
    );
    const knee = this.joints.lowerLeg[1];
    return (p) => {
      const weights = { ...body(p) };
      let cloth = 0;
      for (const bone of legs) {
        cloth += weights[bone] ?? 0;
        delete weights[bone];
      }
      if (!cloth) return weights;
      const ahead = smooth(p[2], -half, half);
      const low = smooth(p[1], knee + 0.09 * size, knee - 0.09 * size);
      // Between the legs it belongs to both, and is stretched between their knees where these part.
      const onLeft = smooth(p[0], -BETWEEN * size, BETWEEN * size);
      for (const [bone, share] of [
        [front, ahead * (1 - low)],
        [frontHem, ahead * low],
        [back, (1 - ahead) * (1 - low)],
        [backHem, (1 - ahead) * low],
      ] as const)
        for (const [side, part] of [
          [SIDE_LETTERS.left, onLeft],
          [SIDE_LETTERS.right, 1 - onLeft],
        ] as const)
          if (share * part > 0.01) weights[bone + side] = cloth * share * part;
      return weights;
    };
  }

  /**
   * Where hats and glasses sit: measured, unless `cover` already says it. To be called last, because it also parts from
   * the rest whatever a hat would hide. `cover` is the thickness of hair or hood over the skull, `height` how tall the
   * app shows the figure, `keeps` a material that stays under hats.
   */
  protected fit(cover: number | AccessoryFit, height?: number, keeps?: string): AccessoryFit {
    const scale = height ? this.scaleTo(height) : 1;
    const place = typeof cover === 'number' ? this.measured(cover, scale) : cover;
    const { offset, radius } = place.headFrame;
    const [, y, z] = this.joints.head;
    const hat = { y: y + offset[1] / scale, z: z + offset[2] / scale, radius: radius / scale };
    partHeadgear(this, this.names.head, hat, keeps);
    return place;
  }

  protected measured(cover: number, scale: number) {
    if (!this.portrayed) throw new Error('Call `face` first: hats and glasses are measured from it.');
    return accessoryFit({ joints: this.joints, ...this.portrayed, cover, scale });
  }
}
