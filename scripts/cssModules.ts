import { createHash } from 'node:crypto';
import { relative } from 'node:path';
import type { Plugin } from 'vite';

const ROOT = `${import.meta.dirname}/..`;
const DEFAULT_IMPORT = /^import (\w+) from ('[^']+\.module\.css');$/gm;

/** A class by its own name, marked with its file. The usual number for each class would cost more to download. */
export function scopedName(name: string, file: string): string {
  const mark = createHash('sha1').update(relative(ROOT, file)).digest('base64url').slice(0, 4);
  return `${name}_${mark}`;
}

/** Writes the names of classes where they are used, in place of an object with all names of a file. */
export const inlinedClasses: Plugin[] = [
  {
    name: 'inlined-classes',
    apply: 'build',
    enforce: 'pre',
    transform: {
      filter: { id: /\/src\/.*\.tsx?$/, code: DEFAULT_IMPORT },
      // Only names that are imported one by one can be written elsewhere.
      handler: (code) => ({ code: code.replace(DEFAULT_IMPORT, 'import * as $1 from $2;'), map: null }),
    },
  },
  {
    name: 'kept-styles',
    apply: 'build',
    enforce: 'post',
    transform: {
      filter: { id: /\.module\.css$/ },
      // The styles would go with the module, of which nobody needs anything any more.
      handler: (code) => ({ code, map: null, moduleSideEffects: 'no-treeshake' }),
    },
  },
];
