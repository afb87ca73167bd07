import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import { inlinedClasses, scopedName } from './scripts/cssModules.ts';
import { hoverForPointers } from './scripts/hoverForPointers.ts';
import { listEveryImport, repeatableImports } from './scripts/repeatableImports.ts';
import { roomFilesVersion } from './scripts/roomFilesVersion.ts';

/** A group of what several pieces share, without what its modules import. */
const byPath = { minShareCount: 2, includeDependenciesRecursively: false, priority: 0.5 };

/** Pieces that several others share would be named after all of these, in every list of files to fetch. */
const fileName = (name = '') => `assets/${name.startsWith('shared~') ? 'shared' : '[name]'}-[hash]`;

/**
 * The hub client also runs outside browsers, and has a way round a missing `fetch`, which none of today needs.
 * Nor does anybody ask it to keep what it sent, for a line that is taken up again where it broke off.
 * It also has words for each of its steps, though only its warnings are logged.
 */
const browsersOnly: Plugin = {
  name: 'browsers-only',
  apply: 'build',
  load: {
    filter: { id: /\/signalr\/.*\/(XhrHttpClient|MessageBuffer)\.js$/ },
    handler: () => 'export class XhrHttpClient {}\nexport class MessageBuffer {}',
  },
  transform: {
    filter: { id: /\/signalr\// },
    handler: (code) =>
      code
        .replace(/Platform\.is(Node|ReactNative)/g, 'false')
        .replace(/^\s*[\w.]+\.log\(LogLevel\.(Trace|Debug|Information), .*\);$/gm, ''),
  },
};

export default defineConfig({
  plugins: [react(), inlinedClasses, repeatableImports, browsersOnly],
  // Relative addresses, because the phone and desktop shells load the page from a folder.
  base: './',
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  define: { 'import.meta.env.ROOM_FILES_VERSION': JSON.stringify(roomFilesVersion()) },
  css: { modules: { generateScopedName: scopedName }, postcss: { plugins: [hoverForPointers] } },
  build: {
    target: 'es2022',
    outDir: 'dist',
    manifest: true,
    modulePreload: { resolveDependencies: listEveryImport },
    // The largest is the 3D library, in one file and only where something is drawn with it.
    chunkSizeWarningLimit: 900,
    rolldownOptions: {
      optimization: { inlineConst: { mode: 'all' } },
      output: {
        chunkFileNames: ({ name }) => `${fileName(name)}.js`,
        assetFileNames: ({ names }) => `${fileName(names[0])}[extname]`,
        codeSplitting: {
          groups: [
            // One file for each step into the program, with all that the named modules import and no earlier step
            // has. Another dialog that shares a module with them changes nothing here, and each step is one request.
            { name: 'start', tags: ['$initial'], priority: 3 },
            { name: 'home', test: /src\/shell\/(workspace\/Workspace|SignedInLayer)\.tsx$/, priority: 2 },
            // With the members beside it, and the parts of messages that are fetched along with the first channel.
            {
              name: 'chat',
              test: /src\/(shell\/workspace\/members\/MembersPanel|chat\/(ChannelView|polls\/PollBlock|embeds\/(LinkEmbeds|BotEmbedCard)|media\/players\/\w+Player))\.tsx$/,
              priority: 1,
            },
            // What rooms are made of: many small modules, each shared by another set of pieces. Apart, every visit would
            // begin by waiting for them. What draws with the 3D library stays apart from what is also used without it.
            { name: 'places', test: /src\/core\/(rooms|den)\//, ...byPath },
            { name: 'paint', test: /src\/core\/(three\/(paint|softDisc|random)|numbers)\.ts$/, ...byPath },
            { name: 'shapes', test: /src\/rooms\/three\/|\/RoundedBoxGeometry\.js$/, ...byPath },
            { name: 'furnishing', test: /src\/rooms\/readyMade\/(kit|light|furniture)\//, ...byPath },
            // What several of the other pieces share, apart for each set of them. Merging small files would make
            // one piece carry the code of another, and by how much would change with every import.
            { name: 'shared', minShareCount: 2, entriesAware: true },
          ],
        },
      },
    },
  },
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'server/**/*.test.ts'],
    environment: 'jsdom',
    setupFiles: 'tests/support/patience.ts',
    // What a test's page still logs as its file ends would fail the run.
    disableConsoleIntercept: true,
    // Generous, because a busy machine is no fault of the program.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    restoreMocks: true,
    unstubGlobals: true,
  },
});
