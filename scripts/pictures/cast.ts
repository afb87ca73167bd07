import type { Vec3 } from '@/core/three/vec3';
import type { Pose, Tints } from '../characters/check/rig';

interface Role {
  file: string;
  /** In metres. */
  height: number;
  /** Figures of parts are tinted; all others come with their own colours. */
  tints?: Tints;
  hair?: string[];
  /** Pets play one of their clips. */
  clip?: string;
}

const TINTS: Tints = { skin: '#d6a17e', hair: '#392b25', Body: '#c9784f', Legs: '#263746', Feet: '#edf0f5' };

/** Who appears in pictures. */
export const CAST = {
  fox: { file: 'characters/avatars/megan-the-fox', height: 1.4 },
  frog: { file: 'characters/avatars/frog-enjoyer', height: 1.35 },
  witch: { file: 'characters/avatars/stitch-witch', height: 1.72 },
  tv: { file: 'characters/avatars/sport-tv', height: 1.74 },
  shiro: { file: 'characters/avatars/shiro', height: 1.7 },
  kate: { file: 'characters/avatars/kate', height: 1.7 },
  woman: {
    file: 'characters/feminine-casual',
    height: 1.8,
    hair: ['Hair_Brown', 'Hair_Blond'],
    tints: TINTS,
  },
  man: {
    file: 'characters/masculine-casual-2',
    height: 1.8,
    hair: ['Hair', 'Eyebrows'],
    tints: { ...TINTS, Body: '#5f7d6a', skin: '#a8714f' },
  },
  cat: { file: 'pets/cat', height: 0.29, clip: 'CatArmature|Idle' },
} satisfies Record<string, Role>;

export interface Guest {
  who: keyof typeof CAST;
  at: Vec3;
  heading: number;
  pose?: Pose;
}

export const roleOf = ({ who }: Guest): Role => CAST[who];
