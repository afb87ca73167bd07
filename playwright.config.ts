import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.mjs';

/** Every test starts its own server on a free port, so they run side by side. */
export default defineConfig({
  testDir: 'tests',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // The program drops presses on what has only just moved, and a test may press that soon, unlike a hand. The list names
  // every test that needed its second try.
  retries: process.env.CI ? 1 : 0,
  // Generous, because a busy machine is no fault of the program.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  reporter: [['list']],
  outputDir: 'test-results',
  use: {
    viewport: { width: 1440, height: 900 },
    // Tests wait for what is shown, not for how it arrives.
    contextOptions: { reducedMotion: 'reduce' },
    permissions: ['microphone', 'camera', 'notifications', 'clipboard-read', 'clipboard-write'],
    launchOptions: {
      executablePath: findChromium(),
      chromiumSandbox: false,
      args: [
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        '--autoplay-policy=no-user-gesture-required',
      ],
    },
  },
});
