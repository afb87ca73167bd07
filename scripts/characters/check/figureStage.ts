import { PerspectiveCamera, WebGLRenderer } from 'three';
import type { CharacterArt, CharacterArtKit, FigureMode } from '@/characters/figure/characterArt';
import { createCharacterArt } from '@/characters/figure/createCharacterArt';
import type { EmoteId } from '@/core/characters/emotes';
import type { Appearance } from '@/core/wire/characters';
import { setStage } from './setStage';

export interface Shot {
  mode?: FigureMode;
  emote?: EmoteId;
  /** Seconds into it. */
  at?: number;
  /** Where the camera stands around the figure, in degrees: 0 is in front. */
  turn?: number;
  /** Only the head. */
  close?: boolean;
  /** On top of the subject's look. */
  wear?: Partial<Appearance>;
}

export interface Subject {
  look: Partial<Appearance>;
  tablet?: boolean;
  shots: Shot[];
}

const FRAMES_PER_SECOND = 60;
/** Metres a second, as in rooms. */
const WALKING_SPEED = 3;
const SEAT_HEIGHT = 0.5;

/** Draws each subject as a row of pictures, all with the app's own kit. */
async function drawFigures(subjects: Subject[], width: number, height: number) {
  const columns = Math.max(...subjects.map(({ shots }) => shots.length));
  const sheet = document.createElement('canvas');
  sheet.width = width * columns;
  sheet.height = height * subjects.length;
  sheet.style.display = 'block';
  document.body.append(sheet);
  const paper = sheet.getContext('2d') as CanvasRenderingContext2D;
  const renderer = new WebGLRenderer({ antialias: true, alpha: true });
  renderer.setSize(width, height);
  const { scene, seat } = setStage(0.57, { size: [0.6, 0.06, 0.36], height: SEAT_HEIGHT - 0.03 });
  const kit = await createCharacterArt();
  for (const [row, subject] of subjects.entries())
    for (const [column, shot] of subject.shots.entries()) {
      const figure = await pose(kit, subject, shot);
      const tall = 1.8 + (figure.labelOffset ?? 0);
      const sitting = shot.mode === 'sit';
      seat.visible = sitting;
      seat.position.z = tall < 1.5 ? -0.06 : -0.03;
      figure.object.position.y = sitting ? SEAT_HEIGHT : 0;
      scene.add(figure.object);
      renderer.render(scene, camera(subject, shot, tall, width / height));
      paper.drawImage(renderer.domElement, column * width, row * height);
      scene.remove(figure.object);
      figure.dispose();
    }
  kit.dispose();
}

async function pose(kit: CharacterArtKit, { look, tablet }: Subject, shot: Shot): Promise<CharacterArt> {
  const { mode = 'idle', emote, at = 1, wear } = shot;
  const figure = kit.create({ ...look, ...wear }, { tablet });
  await figure.ready;
  // Pets have files of their own, and come a little later.
  if (look.pet) await new Promise((come) => setTimeout(come, 300));
  figure.animate(mode, 0);
  if (emote) figure.emote(emote);
  const frames = Math.ceil(at * FRAMES_PER_SECOND);
  const walked = WALKING_SPEED / FRAMES_PER_SECOND;
  for (let left = frames - 1; left >= 0; left--) {
    // It arrives in the middle.
    if (mode === 'walk') figure.object.position.z = -left * walked;
    figure.animate(mode, 1 / FRAMES_PER_SECOND, walked);
  }
  return figure;
}

function camera({ look }: Subject, { turn = 20, close, mode, emote }: Shot, tall: number, aspect: number) {
  let [size, middle] = look.pet ? [2 * tall, 0.5 * tall] : [1.3 * tall, 0.54 * tall];
  if (emote) [size, middle] = [1.6 * tall, 0.66 * tall];
  // Children have large heads, and hats need room above them.
  if (close) [size, middle] = tall < 1.5 ? [1.15 * tall, 0.82 * tall] : [0.6 * tall, 0.95 * tall];
  if (mode === 'sit') middle += SEAT_HEIGHT - 0.26 * tall;
  const lens = new PerspectiveCamera(26, aspect, 0.05, 25);
  const far = size / 2 / Math.tan((13 * Math.PI) / 180);
  const angle = (turn * Math.PI) / 180;
  lens.position.set(Math.sin(angle) * far, middle + size * 0.07, Math.cos(angle) * far);
  lens.lookAt(0, middle, 0);
  return lens;
}

Object.assign(globalThis, { drawFigures });
