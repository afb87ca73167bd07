import type { FigureMode } from '@/characters/figure/characterArt';
import type { EmoteId } from '@/core/characters/emotes';
import type { Vec3 } from '@/core/three/vec3';
import type { Appearance } from '@/core/wire/characters';

/** Who appears in pictures. The cat comes alone. */
export const CAST = {
  fox: { family: 'cute', look: 4 },
  frog: { family: 'cute', look: 2 },
  witch: { family: 'anime', look: 5 },
  tv: { family: 'anime', look: 6 },
  shiro: { family: 'anime', look: 2 },
  kate: { family: 'anime', look: 3 },
  woman: { body: 'feminine', topColor: '#c9784f' },
  man: { topColor: '#5f7d6a', skinColor: '#a8714f' },
  cat: {},
} satisfies Record<string, Partial<Appearance>>;

export interface Guest {
  who: keyof typeof CAST;
  at: Vec3;
  heading: number;
  pose?: FigureMode | EmoteId;
}
