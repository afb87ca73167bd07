/*
 * Draws a row of at most three people with a flat camera, at a low frame rate. setPeople matches
 * the wanted people with those already shown, places them, and keeps the width of the row in
 * `span`, from which `fit` works out the view. The frame loop then moves whoever is in `shown`.
 * The canvas carries its state in data attributes, such as the number of frames and waves.
 */
import { type Group, OrthographicCamera, Scene } from 'three';
import { isReducedMotion } from '@/core/presence/quietMotion';
import type { Appearance } from '@/core/wire/characters';
import type { CharacterArtKit } from '../figure/characterArt';
import { createFigureSlot, type FigureSlot, standRadius } from './figureSlot';
import { createFrameLoop } from './frameLoop';
import { layRow } from './layRow';
import { loadFigures } from './loadFigures';
import { openRenderer, type StageRenderer, watchSize } from './openRenderer';
import { createPlatformKit } from './platformKit';
import { prepareShaders } from './prepareShaders';
import { lightStage } from './stageLights';

const MOST_PEOPLE = 3;
const RADIUS = 0.57;
/** The strip is small: a pet walks close to its owner, and its name could not be read. */
const PET_RADIUS = 0.85;
/**
 * That is a frame about every 42 ms, or every 250 ms under reduced motion.
 */
const FRAMES_PER_SECOND = { idle: 24, still: 4 };
/** Metres from the middle of the view to its top, which a waving hand still reaches below. */
const LEAST_HALF = 1.27;
const LONGEST_STEP_S = 0.08;
const LIGHTS = {
  sky: '#f0f3ff',
  ground: '#635771',
  hemi: 2.6,
  key: '#fff0db',
  keyI: 3,
  rim: '#b7a0ff',
  rimI: 2,
};

export interface StagePerson {
  id: string;
  appearance: Appearance;
}

interface Shown {
  id: string;
  look: string;
  figure: FigureSlot;
  platform: Group;
}

type SidebarStage = Awaited<ReturnType<typeof startStage>>;

/** A small strip on which a few people stand side by side. `onProblem` gets the words to show when it has to stop. */
export async function createSidebarStage(
  container: HTMLElement,
  onProblem: (text: string) => void,
): Promise<SidebarStage> {
  // Outside the try, since there is nothing to close when this fails. It also comes before the
  // models, which a device that can't draw needn't fetch.
  const stage = openRenderer(container);
  try {
    return await startStage(container, stage, await loadFigures(), onProblem);
  } catch (error) {
    stage.close();
    throw error;
  }
}

async function startStage(
  container: HTMLElement,
  { renderer, onGraphics, close }: StageRenderer,
  kit: CharacterArtKit,
  onProblem: (text: string) => void,
) {
  const canvas = renderer.domElement;
  canvas.ariaHidden = 'true';
  const scene = new Scene();
  const camera = new OrthographicCamera(-2, 2, 1.4, -1.4, 0.1, 20);
  camera.position.set(0, 2.2, 6);
  camera.lookAt(0, 0.9, 0);
  const { key, rim } = lightStage(scene, LIGHTS);
  key.position.set(2, 4, 5);
  rim.position.set(-3, 3, -2);

  const platforms = createPlatformKit();
  let shown: Shown[] = [];
  let span = 0;
  let clock = 0;
  let frames = 0;
  let waves = 0;

  function render() {
    renderer.render(scene, camera);
    canvas.dataset.frames = String(++frames);
  }

  function draw(dt: number) {
    const isStill = isReducedMotion();
    // The clock rests under reduced motion, so the heads later go on from where their swing
    // stopped.
    if (!isStill) clock += dt;
    shown.forEach(({ figure }, place) => {
      // The place shifts the phase, so that neighbours don't turn their heads in step. One swing
      // takes about 18 seconds.
      figure.look(isStill ? 0 : 0.14 * Math.sin(0.35 * clock + place), 0);
      figure.animate(isStill ? 0 : dt);
    });
    canvas.dataset.motion = isStill ? 'still' : 'idle';
    render();
  }

  const loop = createFrameLoop({
    spacingMs: () => 1000 / FRAMES_PER_SECOND[isReducedMotion() ? 'still' : 'idle'],
    longestStep: LONGEST_STEP_S,
    draw,
    onRunning: (running) => {
      canvas.dataset.paused = String(!running);
    },
  });

  /** The whole row always fits the width. */
  function fit(width: number, height: number) {
    // Half the height of the view, in metres, chosen so that half the row fits the width. At 300
    // by 150 pixels a span of 6 needs 3 * 150 / 300 + 0.05 = 1.55, which makes the view 3.1 wide
    // to either side. A span of 4 needs only 1.05, so LEAST_HALF holds.
    const half = Math.max(LEAST_HALF, ((span / 2) * height) / width + 0.05);
    camera.top = half;
    camera.bottom = -half;
    camera.right = (half * width) / height;
    camera.left = -camera.right;
    camera.updateProjectionMatrix();
    renderer.setSize(width, height);
    render();
  }
  const size = watchSize(container, fit);

  function bringOn(id: string): Shown {
    const figure = createFigureSlot({
      scene,
      kit,
      prepare: (object) => prepareShaders(renderer, object, camera, scene),
      onChange: () => loop.redraw(),
      hidePetName: true,
    });
    const platform = platforms.create(RADIUS);
    scene.add(platform);
    return { id, look: '', figure, platform };
  }

  function sendOff({ figure, platform }: Shown) {
    figure.dispose();
    // Only taken out of the scene; the kit that made the platforms is disposed of with the whole
    // stage.
    platform.removeFromParent();
  }

  onGraphics((available) => {
    // Graphics that come back don't start the loop again: it stays paused until somebody calls
    // setPaused(false).
    if (available) return;
    loop.setPaused(true);
    onProblem('Character scene paused because graphics became unavailable. Try again.');
  });

  return {
    /** The first few of them. Who is there already stays, and only moves along. */
    setPeople(people: readonly StagePerson[]) {
      const row = people.slice(0, MOST_PEOPLE);
      const radii = row.map(({ appearance }) => standRadius(appearance, RADIUS, PET_RADIUS));
      const places = layRow(radii);
      const before = shown;
      span = places.span;
      shown = row.map(({ id, appearance }, place) => {
        // People are found again by id alone, so the ids in a row have to differ.
        const person = before.find((other) => other.id === id) ?? bringOn(id);
        const radius = radii[place] ?? RADIUS;
        const x = places.centres[place] ?? 0;
        person.platform.scale.set(radius, 1, radius);
        person.platform.position.x = x;
        // Those at the sides turn a little towards each other.
        person.figure.stand({ x, turn: row.length === 1 ? 0.12 : -0.12 * x });
        const look = JSON.stringify(appearance);
        // Compared as text, so an equal look in a new object loads nothing. The radius needs no
        // check of its own, as it depends only on the pet, which is part of the look. Nobody waits
        // for the figure: the old one stays until the new one is ready.
        if (look !== person.look) void person.figure.show(appearance, radius);
        return { ...person, look };
      });
      for (const person of before) if (!row.some(({ id }) => id === person.id)) sendOff(person);
      canvas.dataset.people = row.map(({ id }) => id).join(',');
      canvas.dataset.appearances = JSON.stringify(row.map(({ appearance }) => appearance));
      // The span may have changed although the container has not, so the view has to be fitted
      // again.
      size.measure();
    },
    /** Without an id everybody waves. */
    wave(id?: string) {
      if (isReducedMotion() || !loop.isRunning()) return;
      for (const person of shown) if (!id || person.id === id) person.figure.emote('wave');
      canvas.dataset.waves = String(++waves);
    },
    setPaused: loop.setPaused,
    dispose() {
      // The loop goes first, so that no frame is drawn with what is disposed of below, and the
      // renderer last.
      loop.dispose();
      size.dispose();
      shown.forEach(sendOff);
      platforms.dispose();
      kit.dispose();
      close();
    },
  };
}
