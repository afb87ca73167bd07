import type { Part as Built } from '@/core/three/assets';
import type { DenTools } from '../tools/types';

/**
 * Gives what was built for the same looks before, or builds it. `looks` names everything that the build depends on: an
 * edit of something left out would not be seen.
 */
export type Part = <T>(looks: unknown, build: () => T) => T;

/** The parts of a room. An edit builds those that look different and takes out those that are gone. */
export function createParts({ part: build }: Pick<DenTools, 'part'>) {
  let standing = new Map<string, Built<unknown>>();
  let gone: Built<unknown>[] = [];

  return {
    /** Lists all parts anew. When one can't be built, those that stand stay as they are. */
    renew(list: (part: Part) => void) {
      const next: typeof standing = new Map();
      try {
        list(<T>(looks: unknown, make: () => T) => {
          const text = JSON.stringify(looks);
          let key = text;
          // Two equal pieces may stand in one place.
          for (let twin = 1; next.has(key); twin++) key = `${text} ${twin}`;
          const part = standing.get(key) ?? build(make);
          next.set(key, part);
          return part.made as T;
        });
      } catch (error) {
        for (const [key, part] of next) if (!standing.has(key)) part.dispose();
        throw error;
      }
      for (const [key, part] of standing)
        if (!next.has(key)) {
          part.leave();
          gone.push(part);
        }
      standing = next;
    },
    /** Frees what is gone. Before the rest was drawn, the graphics card would forget all that both have in common. */
    free() {
      for (const part of gone) part.dispose();
      gone = [];
    },
  };
}
