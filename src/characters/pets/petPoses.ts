/*
 * Bends a model's skeleton into a sitting and a lying pose and records each as a clip of one key.
 * Leg tips are measured once in the rest pose; then each pose starts from rest, leans the body,
 * levels head and tail, points the legs, lays down a resting tail, and moves separate ankles to
 * the legs' ends. That order matters, because turning a bone carries its descendants along.
 * Directions are in world axes, so the model must already face +z. The bones are shared working
 * state and end up back at rest.
 */
import {
  AnimationClip,
  Box3,
  type KeyframeTrack,
  type Object3D,
  Quaternion,
  QuaternionKeyframeTrack,
  type SkinnedMesh,
  Vector3,
  VectorKeyframeTrack,
} from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { PET_MODELS, type PetModelInfo } from './petModels';

interface Pose {
  /** Where the bones of a leg point, from the body down; the last one is for the paw. `out` is away from the body. */
  front: (out: number) => Vec3[];
  back: (out: number) => Vec3[];
}

const SIT: Pose = {
  front: () => [
    [0, -1, 0.05],
    [0, -1, 0.1],
    [0, -0.85, 0.4],
  ],
  back: (out) => [
    [out, -0.25, 1],
    [0, -0.15, -1],
    [0, -0.1, 1],
    [0, -0.1, 1],
  ],
};
const LIE: Pose = {
  front: () => [
    [0, -0.25, -1],
    [0, -0.15, 1],
    [0, -0.1, 1],
  ],
  back: (out) => [
    [out, -0.18, 1],
    [0, -0.2, -1],
    [0, -0.1, 1],
    [0, -0.1, 1],
  ],
};

/** How much of the body's lean the head takes back: not all, since a sitting pet looks up to people. */
const HEAD_LEVEL = 0.75;

/** Model files come without sitting and lying, so these are bent from the bones. `scene` has to stand in its rest pose. */
export function buildPetPoses(scene: Object3D, kind: number): AnimationClip[] {
  const { bones: names } = PET_MODELS[kind] as PetModelInfo;
  const bones: Object3D[] = [];
  scene.traverse((object) => {
    if ('isBone' in object) bones.push(object);
  });
  // Copies, because the poses below change the live vectors and quaternions in place.
  const rest = bones.map(({ position, quaternion }) => [position.clone(), quaternion.clone()] as const);
  const floor = scene.position.clone();
  const reset = () => {
    bones.forEach((bone, i) => {
      const [position, quaternion] = rest[i] as (typeof rest)[number];
      bone.position.copy(position);
      bone.quaternion.copy(quaternion);
    });
    scene.position.copy(floor);
    scene.updateMatrixWorld(true);
  };
  const find = (name: string) => {
    const found = scene.getObjectByName(name);
    if (!found) throw new Error(`Pet ${kind} is missing pose bone ${name}`);
    return found;
  };
  const body = scene.getObjectByName(names.body);
  if (!body) throw new Error(`Pet ${kind} is missing its body bone`);

  scene.updateMatrixWorld(true);
  const legs = [...names.front, ...names.back];
  // Measured before anything is bent and kept in the last bone's own frame, so a tip can be found
  // again however that bone is turned later. A pet with an empty leg list gets an undefined entry
  // here, which no loop asks for.
  const tips = new Map(
    legs.map((leg) => [leg.at(-1) as string, tipOf(scene, names, leg.at(-1) as string, find)]),
  );

  const point = (name: string, toward: string | undefined, way: Vec3) => {
    const bone = find(name);
    // Cloned, since `localToWorld` and `sub` overwrite the vector and both poses need the stored
    // tip. Without a tip the bone stays as its parent carries it.
    const end = toward ? find(toward).getWorldPosition(new Vector3()) : tips.get(name)?.clone();
    if (!end) return;
    if (!toward) bone.localToWorld(end);
    const now = end.sub(bone.getWorldPosition(new Vector3())).normalize();
    turnBy(bone, new Quaternion().setFromUnitVectors(now, new Vector3(...way).normalize()));
  };

  const clips = (
    [
      ['PetSit', SIT, names.lean.sit],
      ['PetLie', LIE, names.lean.lie],
    ] as const
  ).map(([clip, pose, lean]) => {
    reset();
    // A positive lean raises the front: a dog sits at 0.85, its head takes back 0.75 of that, and
    // about 0.21 radians of looking up remain. The rabbit's lying lean of -0.34 lowers its front
    // instead.
    turnBy(body, tilt(-lean));
    for (const [name, share] of [
      [names.head, HEAD_LEVEL],
      [names.tail, 1],
    ] as const) {
      // Head and tail may be absent and are skipped, whereas a missing leg bone throws.
      const bone = name && scene.getObjectByName(name);
      if (bone) turnBy(bone, tilt(lean * share));
    }
    for (const [i, out] of [0.12, -0.12].entries())
      for (const [leg, ways] of [
        [names.front[i] as string[], pose.front(out)],
        [names.back[i] as string[], pose.back(out)],
      ] as const)
        leg.forEach((name, step) => {
          // The last bone takes the paw's direction even in a short leg: a dog's front leg has two
          // bones, so they use the first and third entries and the middle one is passed over.
          const last = step === leg.length - 1;
          point(name, leg[step + 1], (last ? ways.at(-1) : ways[step]) as Vec3);
        });
    for (const [name, toward, way] of names.restingTail ?? []) point(name, toward, way);
    for (const [leg, ankle] of Object.entries(names.ankles ?? {})) {
      const at = find(leg).localToWorld((tips.get(leg) as Vector3).clone());
      // Turning the lower leg doesn't carry such an ankle along, so it is moved to the leg's end,
      // converted into its own parent's frame.
      const target = find(ankle);
      target.position.copy((target.parent as Object3D).worldToLocal(at));
    }
    scene.updateMatrixWorld(true);
    // Bending shifts the lowest vertex, so the whole model moves until that vertex is at height 0.
    scene.position.y -= new Box3().setFromObject(scene, true).min.y;
    return new AnimationClip(clip, 1, [
      new VectorKeyframeTrack('.position', [0], scene.position.toArray()),
      ...bones.flatMap(({ name, position, quaternion }): KeyframeTrack[] => [
        new QuaternionKeyframeTrack(`${name}.quaternion`, [0], quaternion.toArray()),
        new VectorKeyframeTrack(`${name}.position`, [0], position.toArray()),
      ]),
    ]);
  });
  // The tracks hold copied numbers, so this leaves the clips alone and gives the caller its model
  // back in the rest pose.
  reset();
  return clips;
}

const tilt = (angle: number) => new Quaternion().setFromAxisAngle(new Vector3(1, 0, 0), angle);

/** Turns a bone as seen from the room, whatever its own axes are. */
function turnBy(bone: Object3D, turn: Quaternion): void {
  // World rotation is the parent's times the local one, so the parent's inverse takes the turned
  // result back to a local rotation.
  const now = bone.getWorldQuaternion(new Quaternion()).premultiply(turn);
  const parent = (bone.parent as Object3D).getWorldQuaternion(new Quaternion());
  bone.quaternion.copy(parent.invert().multiply(now));
  bone.updateMatrixWorld(true);
}

/** Where a leg ends, in the frame of its last bone: at its ankle, or else at the lowest point that follows it. */
function tipOf(
  scene: Object3D,
  { ankles }: PetModelInfo['bones'],
  leg: string,
  find: (name: string) => Object3D,
): Vector3 | undefined {
  const ankle = ankles?.[leg];
  const at = ankle ? find(ankle).getWorldPosition(new Vector3()) : lowestOf(scene, leg);
  return at && find(leg).worldToLocal(at);
}

function lowestOf(scene: Object3D, bone: string): Vector3 | undefined {
  let lowest: Vector3 | undefined;
  scene.traverse((object) => {
    const mesh = object as SkinnedMesh;
    if (!mesh.isSkinnedMesh) return;
    // Looked up for each mesh, since `skinIndex` counts within that mesh's own skeleton.
    const own = mesh.skeleton.bones.findIndex(({ name }) => name === bone);
    const { skinIndex, skinWeight, position } = mesh.geometry.attributes;
    if (own < 0 || !skinIndex || !skinWeight || !position) return;
    const follows = (vertex: number) =>
      [0, 1, 2, 3].some(
        (k) => skinIndex.getComponent(vertex, k) === own && skinWeight.getComponent(vertex, k) > 0.5,
      );
    for (let vertex = 0; vertex < position.count; vertex++) {
      if (!follows(vertex)) continue;
      const at = mesh.localToWorld(mesh.getVertexPosition(vertex, new Vector3()));
      if (!lowest || at.y < lowest.y) lowest = at;
    }
  });
  return lowest;
}
