import { WebGLRenderer } from 'three';

/** Sharper than this costs much and shows little. */
const MOST_PIXEL_RATIO = 1.5;

export type StageRenderer = ReturnType<typeof openRenderer>;

/** Draws into a clear canvas that fills the container. Fails where the device can't draw in 3D. */
export function openRenderer(container: HTMLElement) {
  const renderer = new WebGLRenderer({ alpha: true, antialias: true });
  const canvas = renderer.domElement;
  const listening = new AbortController();
  renderer.setPixelRatio(Math.min(MOST_PIXEL_RATIO, window.devicePixelRatio));
  renderer.setClearColor(0, 0);
  // Asking for errors makes the page wait for every shader.
  renderer.debug.checkShaderErrors = import.meta.env.DEV;
  container.append(canvas);
  return {
    renderer,
    /** Tells when the device takes the graphics away, and when it gives them back. The renderer goes on by itself. */
    onGraphics(tell: (available: boolean) => void) {
      const { signal } = listening;
      canvas.addEventListener('webglcontextlost', () => tell(false), { signal });
      canvas.addEventListener('webglcontextrestored', () => tell(true), { signal });
    },
    /** Gives the graphics back at once: a browser allows a page only a few of them, and collects them late. */
    close() {
      listening.abort();
      canvas.remove();
      renderer.dispose();
      renderer.forceContextLoss();
    },
  };
}

/** Tells the container's size now and whenever it changes; never 0, which no camera can show. */
export function watchSize(container: HTMLElement, fit: (width: number, height: number) => void) {
  const measure = () => fit(Math.max(1, container.clientWidth), Math.max(1, container.clientHeight));
  const observer = new ResizeObserver(measure);
  observer.observe(container);
  measure();
  return { measure, dispose: () => observer.disconnect() };
}
