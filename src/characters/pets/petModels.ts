export interface PetModelInfo {
  /** Name of the file under `lounge/pets/`. */
  file: string;
  /** Standing height in metres. */
  height: number;
  /** Turns the file to face +z. */
  yaw: number;
  clips: { idle: string; walk: string; run: string };
  /** Speed over the ground, in the pet's own sizes a second, at which the paws of the clip don't slide. */
  walkSpeed: number;
  runSpeed: number;
  /** Materials that take the colour people choose. */
  coat: RegExp;
  bones: PetBones;
}

interface PetBones {
  body: string;
  head: string;
  /** From the body down, the left leg first. */
  front: [left: string[], right: string[]];
  back: [left: string[], right: string[]];
  /** Ankles that stand apart from their legs, by the lower leg they belong to. */
  ankles?: Record<string, string>;
  /** Radians by which the body leans back so that the pet rests on both its ends. */
  lean: { sit: number; lie: number };
  /** Stays up when the body leans back. */
  tail?: string;
  /** Bones of a tail to lay down beside the pet, and where each of them then points. */
  restingTail?: [bone: string, toward: string, way: [x: number, y: number, z: number]][];
}

const numbered = (...numbers: number[]) => numbers.map((n) => `Bone${String(n).padStart(3, '0')}`);
const sides = (names: (side: 'L' | 'R') => string[]): [string[], string[]] => [names('L'), names('R')];

const DOG = {
  yaw: 0,
  clips: { idle: 'Idle', walk: 'Walk', run: 'Gallop' },
  coat: /^Main$/,
  bones: {
    body: 'Back',
    head: 'Head',
    tail: 'Tail1',
    lean: { sit: 0.85, lie: 0.16 },
    front: sides((side) => [`FrontUpperLeg${side}`, `FrontLowerLeg${side}`]),
    back: sides((side) => [`BackLeg${side}`, `BackUpperLeg${side}`, `BackLowerLeg${side}`]),
    ankles: {
      FrontLowerLegL: 'IKFrontLegL',
      FrontLowerLegR: 'IKFrontLegR',
      BackLowerLegL: 'IKBackLegL',
      BackLowerLegR: 'IKBackLegR',
    },
  },
} satisfies Partial<PetModelInfo>;

/** By the number that stands for the pet in saved looks. */
export const PET_MODELS: Readonly<Record<number, PetModelInfo>> = {
  1: {
    file: 'cat',
    height: 0.29,
    yaw: -Math.PI / 2,
    clips: { idle: 'CatArmature|Idle', walk: 'CatArmature|Walking', run: 'CatArmature|Running' },
    walkSpeed: 0.16,
    runSpeed: 0.75,
    coat: /^Grey$/,
    bones: {
      body: 'Bone',
      head: 'Bone003',
      lean: { sit: 0.66, lie: 0.04 },
      front: [numbered(14, 15, 16), numbered(17, 18, 19)],
      back: [numbered(8, 9, 10), numbered(11, 12, 13)],
      restingTail: [
        ['Bone004', 'Bone005', [0.25, -0.12, -1]],
        ['Bone005', 'Bone006', [1, -0.15, -0.4]],
        ['Bone006', 'Bone007', [1, 0, 0.4]],
      ],
    },
  },
  2: { ...DOG, file: 'dog', height: 0.35, walkSpeed: 0.3, runSpeed: 0.85 },
  3: {
    file: 'rabbit',
    height: 0.24,
    yaw: 0,
    clips: { idle: 'Armature|Basic', walk: 'Armature|Running', run: 'Armature|Running' },
    walkSpeed: 0.65,
    runSpeed: 0.65,
    coat: /^Fur/,
    bones: {
      body: 'Hips',
      head: 'Head',
      lean: { sit: 0.32, lie: -0.34 },
      front: sides((side) => [`FrontUpLeg_${side}`, `FrontLeg_${side}`, `FrontPaw_${side}`]),
      back: sides((side) => [
        `BackUpLeg_${side}`,
        `BackLeg_${side}`,
        `BackLeg_${side}001`,
        `BackPaw_${side}`,
      ]),
    },
  },
  6: {
    ...DOG,
    file: 'fox',
    height: 0.34,
    walkSpeed: 0.34,
    runSpeed: 0.95,
    bones: { ...DOG.bones, lean: { sit: 0.66, lie: 0.05 } },
  },
  4: {
    file: 'slime',
    height: 0.21,
    yaw: 0,
    clips: { idle: 'Idle', walk: 'Walk', run: 'Run' },
    walkSpeed: 0.3,
    runSpeed: 0.8,
    coat: /^Main$/,
    bones: { body: 'Foot', head: 'Tip', lean: { sit: 0, lie: 0 }, front: [[], []], back: [[], []] },
  },
  5: {
    file: 'duck',
    height: 0.29,
    yaw: 0,
    clips: { idle: 'Idle', walk: 'Walk', run: 'Run' },
    walkSpeed: 0.16,
    runSpeed: 0.75,
    coat: /^Main$/,
    bones: {
      body: 'Body',
      head: 'Head',
      lean: { sit: 0, lie: 0 },
      front: [[], []],
      back: sides((side) => [`Thigh${side}`, `Shin${side}`, `Foot${side}`]),
    },
  },
  7: {
    ...DOG,
    file: 'bear',
    height: 0.36,
    walkSpeed: 0.26,
    runSpeed: 0.7,
    bones: { ...DOG.bones, lean: { sit: 0.85, lie: 0.1 } },
  },
  8: {
    ...DOG,
    file: 'hamster',
    height: 0.2,
    walkSpeed: 0.18,
    runSpeed: 0.55,
    // Its legs are too short to fold: it sits up.
    bones: {
      body: 'Back',
      head: 'Head',
      lean: { sit: 0.3, lie: 0 },
      front: [[], []],
      back: [[], []],
    },
  },
};
