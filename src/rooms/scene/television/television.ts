/*
 * Builds the television from boxes and two equal planes: the screen, for a film or a hole in the
 * canvas, and just in front of it the idle picture, painted on a 2D canvas. `show` and `setHole`
 * both change the screen's one material, so the later call wins on colour. `update` can be called
 * often, since it repaints only when its time step changes. `place` moves the whole group, and the
 * position and direction helpers read the screen's world transform, so they follow it.
 */
import {
  BoxGeometry,
  CanvasTexture,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  NoBlending,
  NormalBlending,
  PlaneGeometry,
  SRGBColorSpace,
  type Texture,
  Vector3,
} from 'three';
import { createAssets } from '@/core/three/assets';
import { contextOf } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import { plainPicture } from '@/rooms/three/pictures';
import type { SceneTheme } from '../sceneState';
import { drawTvClock } from './drawTvClock';
import { drawTvHomeScreen } from './drawTvHomeScreen';

interface TvPlace {
  z: number;
  width: number;
  height: number;
  /** Of its middle, above the floor. */
  middle: number;
  /**
   * The cabinet's colour, unless `place` is given another.
   */
  frame: string;
}

const TV_PLACES: Record<SceneTheme, TvPlace> = {
  Lounge: { z: -12.35, width: 6, height: 3.4, middle: 2.9, frame: '#334f55' },
  NightLounge: { z: -9.65, width: 6.4, height: 3.6, middle: 2.95, frame: '#2a2036' },
  GameRoom: { z: -9.7, width: 7.4, height: 4.2, middle: 3.05, frame: '#6b3a1e' },
  Campfire: { z: -9, width: 5.2, height: 3, middle: 3.6, frame: '#403a32' },
  Cinema: { z: -13.6, width: 10.4, height: 6, middle: 4.2, frame: '#c99a4a' },
  Plain: { z: -35.72, width: 7, height: 4, middle: 3.3, frame: '#334f55' },
  Den: { z: 0, width: 2.6, height: 1.46, middle: 2.35, frame: '#334f55' },
};

const EMPTY = '#0c1219';
const IDLE = { width: 1024, height: 576 };
const CLOCK_MS = 60_000;
const HOME_MS = 5_000;

export type Television = ReturnType<typeof createTelevision>;

/** The room's television: a cabinet, the screen, and the picture that it shows while nobody uses it. */
export function createTelevision(theme: SceneTheme) {
  const { z, width, height, middle, frame } = TV_PLACES[theme];
  const assets = createAssets();
  const { track } = assets;
  track(plainPicture);
  const group = new Group();
  // Kept by name, so that `place` can recolour the cabinet later.
  const cabinet = track(new MeshStandardMaterial({ color: frame, roughness: 0.9 }));

  // A colour string makes a new material for this box, while a material passed in is shared, as
  // the campfire's posts and beam do.
  function box(size: Vec3, at: Vec3, colour: string | MeshStandardMaterial) {
    const look =
      typeof colour === 'string'
        ? track(new MeshStandardMaterial({ color: colour, roughness: 0.9 }))
        : colour;
    const made = new Mesh(track(new BoxGeometry(...size)), look);
    made.position.set(...at);
    group.add(made);
  }
  // The three boxes step forward so that no faces coincide: their fronts lie at z + 0.03, z + 0.1
  // and z + 0.16. The screen follows at z + 0.175 and the idle picture at z + 0.19.
  box([width + 0.2, height + 0.2, 0.16], [0, middle, z - 0.05], cabinet);
  box([width, height, 0.2], [0, middle, z], '#141a21');
  box([width - 0.2, height - 0.2, 0.08], [0, middle, z + 0.12], '#313b43');
  if (theme === 'Campfire') {
    const wood = track(new MeshStandardMaterial({ color: '#69452d', roughness: 0.9 }));
    for (const side of [-1, 1]) box([0.3, 5.3, 0.3], [side * (width / 2 + 0.35), 2.6, z], wood);
    box([width + 0.9, 0.3, 0.3], [0, 5.2, z], wood);
  }

  // The largest 16:9 picture that fits inside the casing. In the Lounge the height decides, 3.4 -
  // 0.36 = 3.04, for a width of about 5.4. In the Cinema the width decides, 10.02 * 9 / 16, about
  // 5.64.
  const high = Math.min(height - 0.36, ((width - 0.38) * 9) / 16);
  const size = { width: (high * 16) / 9, height: high };
  const sheet = track(new PlaneGeometry(size.width, size.height));
  // Shown as it is: a film is graded already.
  const material = track(
    new MeshBasicMaterial({ map: plainPicture, color: EMPTY, toneMapped: false, fog: false }),
  );
  const screen = new Mesh(sheet, material);
  screen.position.set(0, middle, z + 0.175);

  const canvas = Object.assign(document.createElement('canvas'), IDLE);
  const paint = contextOf(canvas);
  const picture = track(new CanvasTexture(canvas));
  // Canvas colours are sRGB; without this they would be taken as linear and look washed out.
  picture.colorSpace = SRGBColorSpace;
  const idle = new Mesh(sheet, track(new MeshBasicMaterial({ map: picture, toneMapped: false, fog: false })));
  idle.position.copy(screen.position);
  idle.position.z += 0.015;
  group.add(screen, idle);
  // NaN equals no tick, so the first update of a visible idle picture paints. The time below does
  // the same for the busy check.
  let painted = Number.NaN;
  let paintedAt = Number.NEGATIVE_INFINITY;

  return {
    group,
    screen,
    idle,
    size,

    /** Without a picture the screen is empty. */
    show(texture: Texture | null) {
      material.map = texture ?? plainPicture;
      // The colour multiplies the picture, so white leaves a film as it is.
      material.color.set(texture ? '#ffffff' : EMPTY);
      material.needsUpdate = true;
    },

    /** Makes the canvas clear where the screen is, so that the page shows through. */
    setHole(on: boolean) {
      // Without blending the plane overwrites the pixels behind it, alpha included. That is how an
      // opacity of 0 cuts a hole instead of drawing nothing.
      material.blending = on ? NoBlending : NormalBlending;
      material.opacity = on ? 0 : 1;
      // At no opacity the colour would still be added to what lies behind.
      material.color.set(on ? '#000000' : EMPTY);
      material.needsUpdate = true;
    },

    /**
     * Repaints the idle picture when it has changed. `isBusy` lets it wait: without graphics hardware, sending it holds
     * up the hand that moves a piece.
     */
    update(isBusy = false) {
      const showsHome = theme === 'Lounge' || theme === 'Den';
      // The number of whole steps since the epoch: the home screen moves on every 5 seconds, the
      // clock every minute.
      const tick = Math.floor(Date.now() / (showsHome ? HOME_MS : CLOCK_MS));
      // While busy, a repaint waits until the last one is a minute old, even for the home screen.
      // `painted` stays as it was meanwhile, so the first call after that catches up.
      if (!idle.visible || tick === painted || (isBusy && Date.now() - paintedAt < CLOCK_MS)) return;
      painted = tick;
      paintedAt = Date.now();
      const time = new Date().toLocaleTimeString([], { hour: 'numeric', minute: '2-digit' });
      if (showsHome) drawTvHomeScreen(paint, IDLE.width, IDLE.height, tick, time);
      else drawTvClock(paint, time);
      // The canvas is sent to the graphics card again only when this is set.
      picture.needsUpdate = true;
    },

    // `turns` counts quarter turns, so 1 is 90 degrees. The theme's own `z` stays inside the
    // group: it is added to `placeZ` and turns with the group, except in the Den, where it is 0.
    place(x: number, placeZ: number, turns: number, colour = frame) {
      group.position.set(x, 0, placeZ);
      group.rotation.y = (turns * Math.PI) / 2;
      // Brings the children's world matrices up to date now rather than at the next render.
      group.updateMatrixWorld(true);
      cabinet.color.set(colour);
    },

    // Writes into the vector passed in, so a caller that asks in every frame can reuse one.
    centre: (to = new Vector3()) => screen.getWorldPosition(to),
    /** The way it looks. */
    facing: (to = new Vector3()) => screen.getWorldDirection(to),
    /** Whether its picture can be seen from there. */
    faces: (from: Vector3) =>
      screen.getWorldDirection(new Vector3()).dot(from.clone().sub(screen.getWorldPosition(new Vector3()))) >
      0,
    dispose: assets.dispose,
  };
}
