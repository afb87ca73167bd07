import type { VisitScene } from '@/rooms/scene/visitScene';

const FADE_MS = 400;

/** Leaves a still picture of the scene over its place. The returned function fades it out. */
export function freezePicture(container: HTMLElement, scene: VisitScene | null): () => void {
  const source = container.querySelector('canvas');
  const still = document.createElement('canvas');
  if (!source || !scene) return () => {};
  still.width = source.width;
  still.height = source.height;
  still.style.cssText = `position:absolute;inset:0;width:100%;height:100%;z-index:2;pointer-events:none;transition:opacity ${FADE_MS}ms`;
  // The picture can be read only in the task that draws it.
  void scene.snapshot();
  still.getContext('2d')?.drawImage(source, 0, 0);
  container.append(still);
  return () => {
    still.style.opacity = '0';
    setTimeout(() => still.remove(), FADE_MS);
  };
}
