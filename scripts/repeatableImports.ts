import { fileURLToPath } from 'node:url';
import type { ModulePreloadOptions, Plugin } from 'vite';

const LOADER = fileURLToPath(new URL('../src/core/importWhenLoaded.ts', import.meta.url));

/** Vite passes each `import()` of a built client through this module, with the files that it needs. */
const VITE_LOADER = '\0vite/preload-helper.js';

/** Puts `importWhenLoaded` in the place of Vite's own loader, after which a failed `import()` can be tried again. */
export const repeatableImports: Plugin = {
  name: 'repeatable-imports',
  apply: 'build',
  enforce: 'pre',
  load: {
    filter: { id: new RegExp(`^${VITE_LOADER}$`) },
    handler: () => `export { importWhenLoaded as __vitePreload } from ${JSON.stringify(LOADER)}`,
  },
};

/** Vite leaves out an import that needs no file but its own. */
export const listEveryImport: ModulePreloadOptions['resolveDependencies'] = (file, others, { hostType }) =>
  hostType === 'js' && others.length === 0 ? [file] : others;
