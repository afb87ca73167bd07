import { defineConfig } from '@playwright/test';
// biome-ignore lint/style/noRestrictedImports: no alias leads to the root
import tests from '../../playwright.config';

/** Figures are taken one after another, so that none of them waits for another's work. */
export default defineConfig<{ crowds: boolean }>({
  ...tests,
  testDir: '.',
  testMatch: '*.bench.ts',
  workers: 1,
  use: { ...tests.use, crowds: true },
  timeout: 180_000,
  outputDir: '../../test-results',
});
