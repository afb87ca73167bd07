/*
 * Maps the quality setting to drawing options and creates the WebGL renderer with its canvas.
 * `qualityOf` comes first, as its result supplies smoothing and pixel ratio. Shadows are passed
 * separately, so the caller can decide them apart from the quality.
 */
import { ACESFilmicToneMapping, PCFShadowMap, WebGLRenderer } from 'three';
import type { UserSettings } from '@/core/settings/userSettings';

const QUALITY = {
  high: { antialias: true, pixelRatio: 1.25, shadows: true, framesPerSecond: 30 },
  medium: { antialias: true, pixelRatio: 1, shadows: true, framesPerSecond: 30 },
  low: { antialias: false, pixelRatio: 0.75, shadows: false, framesPerSecond: 24 },
} as const;

export const qualityOf = (name: UserSettings['roomQuality']) => {
  // A name that isn't in the table gets high quality.
  const quality = QUALITY[name] ?? QUALITY.high;
  // Never finer than the screen itself: at high quality a screen ratio of 3 gives 1.25, and a
  // ratio of 1 stays 1.
  return { ...quality, pixelRatio: Math.min(devicePixelRatio, quality.pixelRatio) };
};

/** Throws where the device can't draw in 3D. */
export function createSceneRenderer(
  { antialias, pixelRatio }: ReturnType<typeof qualityOf>,
  exposure: number,
  shadows: boolean,
): WebGLRenderer {
  // Clear where a page element shows through the television.
  const renderer = new WebGLRenderer({ antialias, alpha: true, powerPreference: 'low-power' });
  renderer.setPixelRatio(pixelRatio);
  // Asking for errors makes the page wait for every shader.
  renderer.debug.checkShaderErrors = import.meta.env.DEV;
  renderer.toneMapping = ACESFilmicToneMapping;
  renderer.toneMappingExposure = exposure;
  renderer.shadowMap.enabled = shadows;
  renderer.shadowMap.type = PCFShadowMap;
  const canvas = renderer.domElement;
  // A canvas takes no keyboard focus without a tab index.
  canvas.tabIndex = 0;
  canvas.setAttribute('aria-label', '3D server lounge');
  // The z-index works only because the canvas is positioned.
  Object.assign(canvas.style, { position: 'relative', zIndex: '1', display: 'block', outline: 'none' });
  return renderer;
}
