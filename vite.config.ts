import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';
import { hoverForPointers } from './scripts/hoverForPointers.ts';

export default defineConfig({
  plugins: [react()],
  // Relative addresses, because the phone and desktop shells load the page from a folder.
  base: './',
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [hoverForPointers] } },
  build: {
    target: 'es2022',
    outDir: 'dist',
    manifest: true,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            // The sign-in screen carries nothing of what comes after it.
            { name: 'start', tags: ['$initial'], priority: 1 },
            // What only dialogs and pickers need stays apart: joined to a small piece that a channel shows at once,
            // it would bring the code of all dialogs with it.
            {
              name: 'dialogs',
              test: /(Dialog|Popover|ReactionPicker|SelectField)\.tsx$/,
              minShareCount: 2,
              entriesAware: true,
              priority: 0.5,
            },
            // Joined to a view's code, an icon that Home shows would bring that view along.
            {
              name: 'icons',
              test: /lucide-react/,
              minShareCount: 2,
              entriesAware: true,
              entriesAwareMergeThreshold: 2500,
              priority: 0.7,
            },
            // Pieces that several screens share come in a few files, not in dozens that queue for the network.
            // Larger ones, joined, would make small screens carry the code of dialogs.
            { name: 'shared', minShareCount: 2, entriesAware: true, entriesAwareMergeThreshold: 1500 },
          ],
        },
      },
    },
  },
  test: {
    include: ['src/**/*.test.{ts,tsx}', 'server/**/*.test.ts'],
    environment: 'jsdom',
    restoreMocks: true,
    unstubGlobals: true,
  },
});
