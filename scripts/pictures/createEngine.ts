import { PerspectiveCamera } from 'three';
import { createLitScene, lookOf } from '@/rooms/scene/sceneLook';
import { createSceneRenderer, qualityOf } from '@/rooms/scene/sceneRenderer';
import type { SceneTheme } from '@/rooms/scene/sceneState';

/** The app's own lamps and tone mapping, so that pictures tell the truth. */
export function createEngine(theme: SceneTheme, width: number, height: number) {
  const look = lookOf(theme);
  const shadows = theme === 'Den';
  const renderer = createSceneRenderer(qualityOf('high'), look.exposure, shadows);
  renderer.setSize(width, height, false);
  const { scene } = createLitScene(look, shadows);
  return { renderer, scene, camera: new PerspectiveCamera(58, width / height, 0.1, 180) };
}
