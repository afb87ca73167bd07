import { type Bone, type Object3D, type SkinnedMesh, Vector3 } from 'three';
import { type Sole, soleOf } from './sole';

/** What poses have to know of a figure's legs. All lengths are metres. */
export interface Legs {
  thigh: number;
  shin: number;
  /** Height of the thigh joints when standing. */
  hipHeight: number;
  /** How far the ankles stand ahead of the figure's middle. */
  ankleAhead: number;
  /** From the knee joint to the cloth before it. */
  kneeDepth: number;
  sole: Sole;
}

interface LegBones {
  upper: Object3D;
  lower: Object3D;
  /** Some models have none: their shins end at the floor. */
  foot?: Object3D;
}

/** A point belongs to the shoe if this much of it follows the foot. */
const SHARE = 0.5;
/** Half the height of the band around a knee, in thighs. */
const KNEE = 0.12;

/** Measures a leg in a scene at rest, which faces along z, or against it with `facing` -1. */
export function measureLegs(scene: Object3D, { upper, lower, foot }: LegBones, facing: 1 | -1): Legs {
  const [hip, knee] = [placeOf(upper), placeOf(lower)];
  const ankle = foot ? placeOf(foot) : knee.clone().setY(0);
  const thigh = hip.distanceTo(knee);
  const shoe: [number, number][] = [];
  let kneeDepth = 0;
  const at = new Vector3();
  for (const mesh of scene.getObjectsByProperty('isSkinnedMesh', true) as SkinnedMesh[]) {
    const own = mesh.skeleton.bones.indexOf(foot as Bone);
    const { skinIndex, skinWeight, position } = mesh.geometry.attributes;
    if (!skinIndex || !skinWeight || !position) continue;
    for (let point = 0; point < position.count; point++) {
      mesh.localToWorld(mesh.getVertexPosition(point, at));
      const near = Math.max(Math.abs(at.x - knee.x), Math.abs(at.y - knee.y)) < KNEE * thigh;
      if (near) kneeDepth = Math.max(kneeDepth, (at.z - knee.z) * facing);
      let share = 0;
      for (let k = 0; k < 4; k++)
        if (skinIndex.getComponent(point, k) === own) share += skinWeight.getComponent(point, k);
      if (share >= SHARE) shoe.push([(at.z - ankle.z) * facing, at.y - ankle.y]);
    }
  }
  return {
    thigh,
    shin: knee.distanceTo(ankle),
    hipHeight: hip.y,
    ankleAhead: ankle.z * facing,
    kneeDepth,
    sole: soleOf(shoe.length ? shoe : [[0, -ankle.y]]),
  };
}

const placeOf = (object: Object3D) => object.getWorldPosition(new Vector3());
