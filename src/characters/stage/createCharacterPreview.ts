import { MathUtils, PerspectiveCamera, Scene, type Texture } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { isReducedMotion } from '@/core/presence/quietMotion';
import type { CharacterArtKit, FigureMode } from '../figure/characterArt';
import { framePainting } from './backdrops/framePainting';
import { groundLineOf, paintBackdrop } from './backdrops/paintBackdrop';
import type { CharacterPreview, CharacterPreviewOptions } from './characterPreview';
import { createFigureSlot, standRadius } from './figureSlot';
import { createFrameHold } from './frameHold';
import { createFrameLoop } from './frameLoop';
import { loadFigures } from './loadFigures';
import { openRenderer, type StageRenderer, watchSize } from './openRenderer';
import { createPlatformKit } from './platformKit';
import { prepareShaders } from './prepareShaders';
import type { BackdropId } from './scenery';
import { LIGHT_PRESETS, lightStage } from './stageLights';
import { createFloorShadow, createSeat } from './stageProps';
import { createThumbnails } from './thumbnails';

const RADIUS = 0.75;
const AIM_HEIGHT = 0.92;
/** Radians to either side; necks don't turn further. */
const WIDEST_LOOK = 0.8;
/** Times the distance, so that a pet's way round its owner is in the picture. */
const BACK_FOR_PET = 1.3;
/** Metres from the figure, without a pet. */
const FARTHEST = 6;
/** Metres. */
const LOWEST_SEAT = 0.1;
const LONGEST_STEP_S = 0.05;

/** Shows one character that can be turned around. Fails when the device can't draw, or the models can't be fetched. */
export async function createCharacterPreview(
  container: HTMLElement,
  options: CharacterPreviewOptions = {},
): Promise<CharacterPreview> {
  // First, since a device that can't draw needn't fetch the models.
  const stage = openRenderer(container);
  try {
    return await startPreview(container, stage, await loadFigures(), options);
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
    maxDistance: FARTHEST,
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
    hidePetName: options.isSmall,
  });
  const platform = platforms.create(RADIUS);
  scene.add(platform, shadow.mesh, seat.mesh);
  await prepareShaders(renderer, scene, camera, scene);

  const thumbnails = createThumbnails(renderer, kit, hold);
  let standWidth = RADIUS;
  /** How much further away than usual the view is, for all that stands there. */
  let distance = 1;
  let pose: FigureMode = 'idle';
  const paintings = new Map<BackdropId, Texture>();
  let backdrop: BackdropId = 'none';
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
    const wanted = !options.isSmall && standWidth > RADIUS ? BACK_FOR_PET : 1;
    const next = towards(distance, wanted);
    if (next === distance) return;
    camera.position
      .sub(orbit.target)
      .multiplyScalar(next / distance)
      .add(orbit.target);
    distance = next;
    orbit.maxDistance = FARTHEST * distance;
  }

  /** Whoever sits has their feet on the floor, on a seat of their own height. */
  function seatFigure() {
    const height = pose === 'sit' ? Math.max(LOWEST_SEAT, figure.legsBelow()) : 0;
    seat.mesh.visible = pose === 'sit';
    seat.fit(height, 1.8 + figure.extraHeight);
    figure.stand({ y: height });
  }

  function render() {
    const painting = scene.background as Texture | null;
    if (painting) framePainting(painting, groundLineOf(backdrop), camera, orbit.target);
    renderer.render(scene, camera);
  }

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

  const size = watchSize(container, (width, height) => {
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
    renderer.setSize(width, height);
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
      if (isShown) {
        standWidth = radius;
        seatFigure();
        options.onStandIn?.(figure.isStandIn);
      }
      if (isShown && isFirst) settle(0);
      return isShown;
    },
    setPose(wanted) {
      pose = wanted;
      figure.setMode(pose);
      seatFigure();
    },
    wave: () => void figure.emote('wave'),
    emote: figure.emote,
    lookAt: (x, y) => void Object.assign(pointer, { x, y }),
    setPaused: loop.setPaused,
    setAutoRotate(on) {
      orbit.autoRotate = on;
    },
    setBackdrop(id) {
      backdrop = id;
      const isClear = id === 'none';
      if (!isClear && !paintings.has(id)) paintings.set(id, paintBackdrop(id));
      scene.background = paintings.get(id) ?? null;
      platform.visible = isClear;
      shadow.mesh.visible = !isClear;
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
