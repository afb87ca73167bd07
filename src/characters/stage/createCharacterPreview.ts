import { MathUtils, PerspectiveCamera, Scene, type Texture } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { isReducedMotion } from '@/core/presence/quietMotion';
import type { CharacterArtKit } from '../figure/characterArt';
import { createCharacterArt } from '../figure/createCharacterArt';
import { paintBackdrop } from './backdrops/paintBackdrop';
import type { CharacterPreview, CharacterPreviewOptions } from './characterPreview';
import { createFigureSlot, standRadius } from './figureSlot';
import { createFrameHold } from './frameHold';
import { createFrameLoop } from './frameLoop';
import { openRenderer, type StageRenderer, watchSize } from './openRenderer';
import { createPlatformKit } from './platformKit';
import { prepareShaders } from './prepareShaders';
import type { BackdropId } from './scenery';
import { LIGHT_PRESETS, lightStage } from './stageLights';
import { createFloorShadow, createSeat, SEAT_HEIGHT } from './stageProps';
import { createThumbnails } from './thumbnails';

const RADIUS = 0.75;
const AIM_HEIGHT = 0.92;
const PAINTING_ASPECT = 4 / 3;
/** Radians to either side; necks don't turn further. */
const WIDEST_LOOK = 0.8;
const LONGEST_STEP_S = 0.05;

/** Shows one character that can be turned around. Fails when the device can't draw, or the models can't be fetched. */
export async function createCharacterPreview(
  container: HTMLElement,
  options: CharacterPreviewOptions = {},
): Promise<CharacterPreview> {
  // First, since a device that can't draw needn't fetch the models.
  const stage = openRenderer(container);
  try {
    return await startPreview(container, stage, await createCharacterArt(), options);
  } catch (error) {
    stage.close();
    throw error;
  }
}

async function startPreview(
  container: HTMLElement,
  { renderer, onGraphics, close }: StageRenderer,
  kit: CharacterArtKit,
  options: CharacterPreviewOptions,
): Promise<CharacterPreview> {
  const scene = new Scene();
  const camera = new PerspectiveCamera(32, 1, 0.1, 25);
  camera.position.set(2.4, 1.5, 3.8);
  const orbit = new OrbitControls(camera, renderer.domElement);
  orbit.target.set(0, AIM_HEIGHT, 0);
  Object.assign(orbit, {
    enablePan: false,
    enableDamping: true,
    autoRotate: true,
    autoRotateSpeed: 0.65,
    minDistance: 1.6,
    maxDistance: 6,
    minPolarAngle: 0.16 * Math.PI,
    maxPolarAngle: 0.65 * Math.PI,
  });
  orbit.update();

  const lights = lightStage(scene, LIGHT_PRESETS.soft);
  const platforms = createPlatformKit();
  const shadow = createFloorShadow();
  const seat = createSeat();
  shadow.mesh.visible = false;
  seat.mesh.visible = false;

  const hold = createFrameHold();
  const figure = createFigureSlot({
    scene,
    kit,
    prepare: (object) => hold.during(prepareShaders(renderer, object, camera, scene)),
    onChange: () => loop.redraw(),
  });
  const platform = platforms.create(RADIUS);
  scene.add(platform, shadow.mesh, seat.mesh);
  await prepareShaders(renderer, scene, camera, scene);

  const thumbnails = createThumbnails(renderer, kit, hold);
  let standWidth = RADIUS;
  const paintings = new Map<BackdropId, Texture>();
  const pointer = { x: 0, y: 0 };
  const gaze = { yaw: 0, pitch: 0 };

  /** The head follows who looks at it, and the pointer a little. */
  function follow(dt: number) {
    const wanted = orbit.getAzimuthalAngle() + 0.6 * pointer.x;
    const yaw = MathUtils.clamp(Math.atan2(Math.sin(wanted), Math.cos(wanted)), -WIDEST_LOOK, WIDEST_LOOK);
    const part = Math.min(1, 6 * dt);
    gaze.yaw += (yaw - gaze.yaw) * part;
    gaze.pitch += (0.3 * pointer.y - gaze.pitch) * part;
  }

  /** Stand and view grow with the next figure, and don't jump to it. */
  function settle(dt: number) {
    const rate = dt === 0 || isReducedMotion() ? Number.POSITIVE_INFINITY : 9;
    const towards = (from: number, to: number) => MathUtils.damp(from, to, rate, dt || 1);
    const radius = towards(platform.scale.x, standWidth);
    platform.scale.set(radius, 1, radius);
    orbit.target.y = towards(orbit.target.y, AIM_HEIGHT + 0.45 * figure.extraHeight);
  }

  const render = () => renderer.render(scene, camera);

  function draw(dt: number) {
    settle(dt);
    orbit.update(dt);
    follow(dt);
    figure.look(gaze.yaw, gaze.pitch);
    figure.animate(dt);
    render();
  }

  const { maxFps } = options;
  // A frame that comes a moment early still counts, else every second one would be lost.
  const spacing = maxFps ? 1000 / maxFps - 1 : 0;
  const loop = createFrameLoop({
    spacingMs: () => (hold.isHeld ? Number.POSITIVE_INFINITY : spacing),
    longestStep: LONGEST_STEP_S,
    draw,
  });

  /** The painting covers the view, cut evenly and never stretched. */
  function fitPainting() {
    const texture = scene.background as Texture | null;
    if (!texture) return;
    const narrowness = PAINTING_ASPECT / camera.aspect;
    texture.repeat.set(Math.min(1, 1 / narrowness), Math.min(1, narrowness));
    texture.offset.set((1 - texture.repeat.x) / 2, (1 - texture.repeat.y) / 2);
  }

  const size = watchSize(container, (width, height) => {
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
    renderer.setSize(width, height);
    fitPainting();
    // At once, because a new size leaves the canvas empty.
    render();
  });

  onGraphics((available) => {
    if (available) loop.redraw();
    options.onGraphics?.(available);
  });

  return {
    thumbnail: thumbnails.thumbnail,
    petThumbnail: thumbnails.petThumbnail,
    async setAppearance(appearance) {
      const radius = standRadius(appearance, RADIUS);
      const isFirst = figure.isEmpty;
      const isShown = await figure.show(appearance, radius);
      if (isShown) standWidth = radius;
      if (isShown && isFirst) settle(0);
      return isShown;
    },
    setPose(pose) {
      seat.mesh.visible = pose === 'sit';
      figure.stand({ y: pose === 'sit' ? SEAT_HEIGHT : 0 });
      figure.setMode(pose);
    },
    wave: () => void figure.emote('wave'),
    emote: figure.emote,
    lookAt: (x, y) => void Object.assign(pointer, { x, y }),
    setPaused: loop.setPaused,
    setAutoRotate(on) {
      orbit.autoRotate = on;
    },
    setBackdrop(id) {
      const isClear = id === 'none';
      if (!isClear && !paintings.has(id)) paintings.set(id, paintBackdrop(id));
      scene.background = paintings.get(id) ?? null;
      platform.visible = isClear;
      shadow.mesh.visible = !isClear;
      fitPainting();
      loop.redraw();
    },
    setLighting(id) {
      lights.set(LIGHT_PRESETS[id]);
      loop.redraw();
    },
    zoom(factor) {
      const away = camera.position.clone().sub(orbit.target);
      away.setLength(MathUtils.clamp(away.length() * factor, orbit.minDistance, orbit.maxDistance));
      camera.position.copy(orbit.target).add(away);
      loop.redraw();
    },
    snapshot() {
      // The picture is gone from the canvas as soon as the browser has shown it.
      render();
      return renderer.domElement.toDataURL('image/png');
    },
    dispose() {
      loop.dispose();
      size.dispose();
      thumbnails.dispose();
      orbit.dispose();
      figure.dispose();
      for (const owned of [shadow, seat, platforms, ...paintings.values()]) owned.dispose();
      kit.dispose();
      close();
    },
  };
}
