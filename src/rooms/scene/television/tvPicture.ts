import { LinearFilter, Scene, SRGBColorSpace, VideoTexture } from 'three';
import { CSS3DObject, CSS3DRenderer } from 'three/addons/renderers/CSS3DRenderer.js';
import type { SceneState } from '../sceneState';
import type { Television } from './television';

/** The element on the television is laid out at this size, whatever the screen's. */
const PAGE = { width: 960, height: 540 };

/** A video that plays without sound, as soon as the page allows. */
export function playSilently(stream: MediaStream): HTMLVideoElement {
  const video = document.createElement('video');
  Object.assign(video, { muted: true, playsInline: true, autoplay: true, srcObject: stream });
  const play = () => void video.play().catch(() => {});
  for (const track of stream.getVideoTracks()) {
    // A sender that paused leaves the element waiting.
    track.addEventListener('unmute', function resume() {
      if (video.srcObject) play();
      else track.removeEventListener('unmute', resume);
    });
  }
  play();
  return video;
}

export function videoPicture(video: HTMLVideoElement): VideoTexture {
  const texture = new VideoTexture(video);
  texture.colorSpace = SRGBColorSpace;
  texture.minFilter = texture.magFilter = LinearFilter;
  texture.generateMipmaps = false;
  return texture;
}

export function stopPicture(video: HTMLVideoElement, texture: VideoTexture): void {
  video.pause();
  video.srcObject = null;
  texture.dispose();
}

/** Puts a shared screen, or an element of the page, on the room's television. */
export function createTvPicture(state: SceneState, tv: Television) {
  const { container, canvas, camera } = state;
  // The page's own layer lies under the canvas, which is clear where the screen is.
  const pages = new CSS3DRenderer();
  const page = pages.domElement;
  page.style.position = 'absolute';
  page.style.inset = '0';
  page.style.pointerEvents = 'none';
  container.insertBefore(page, canvas);
  const shelf = new Scene();
  let shared: { stream: MediaStream; video: HTMLVideoElement; texture: VideoTexture } | null = null;
  let placed: CSS3DObject | null = null;

  const showIdle = () => {
    tv.idle.visible = !shared && !placed;
  };

  function setScreen(stream: MediaStream | null) {
    // Not by its id: a repaired connection brings the same screen in another stream, and the former one stands still.
    if (stream === (shared?.stream ?? null)) return;
    if (shared) stopPicture(shared.video, shared.texture);
    shared = null;
    if (stream) {
      const video = playSilently(stream);
      shared = { stream, video, texture: videoPicture(video) };
    }
    if (!placed) tv.show(shared?.texture ?? null);
    showIdle();
  }

  /** The element follows where the television is put. */
  function align() {
    if (!placed) return;
    tv.centre(placed.position);
    placed.rotation.y = tv.group.rotation.y;
    placed.scale.set(tv.size.width / PAGE.width, tv.size.height / PAGE.height, 1);
  }

  return {
    setScreen,
    align,
    get streamId() {
      return shared?.stream.id ?? '';
    },
    get isPlaying() {
      return shared !== null || placed !== null;
    },
    get hasPage() {
      return placed !== null;
    },

    setVideoElement(element: HTMLElement | null) {
      if (placed?.element === element) return;
      placed?.removeFromParent();
      placed?.element.remove();
      const had = placed !== null;
      placed = null;
      if (element) {
        setScreen(null);
        placed = new CSS3DObject(element);
        element.style.pointerEvents = 'none';
        shelf.add(placed);
        align();
      }
      if (had || element) tv.setHole(element !== null);
      if (!element) tv.show(shared?.texture ?? null);
      showIdle();
    },

    resize(width: number, height: number) {
      pages.setSize(width, height);
    },

    draw() {
      if (!placed) return;
      placed.visible = tv.group.visible;
      pages.render(shelf, camera);
    },

    dispose() {
      setScreen(null);
      placed?.removeFromParent();
      placed?.element.remove();
      page.remove();
    },
  };
}
