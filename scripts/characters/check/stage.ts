import {
  BoxGeometry,
  CircleGeometry,
  Color,
  DirectionalLight,
  Group,
  HemisphereLight,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  Scene,
  SphereGeometry,
  TorusGeometry,
  Vector3,
  WebGLRenderer,
} from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import type { AccessoryFit } from '@/core/characters/figureOptions';
import { createModelLoader } from '@/core/three/createModelLoader';
import { dress, type Outfit } from './dress';
import { pet } from './pet';
import { avatar, mixed, type Part, type Pose, type Puppet, type Tints } from './rig';

export interface Shot {
  pose?: Pose;
  /** Where the camera stands around the figure, in degrees: 0 is in front. */
  turn: number;
  close?: boolean;
  /** Puts a hat and glasses on, by the measures the model came with. */
  dressed?: boolean;
  /** In black, as on a crowded stage: whoever cannot be told apart here needs a bolder outline. */
  black?: boolean;
}

export interface Subject {
  name: string;
  shots: Shot[];
  fit?: AccessoryFit;
  /** How the app puts the figure together, by the names of its files. */
  as:
    | { kind: 'look'; file: string; height: number }
    | { kind: 'pet'; pet: number; file?: string; colour?: string }
    | {
        kind: 'mixed';
        parts: Record<Part, string>;
        bones: string;
        tints: Tints;
        hair: string[];
        seat: number;
      }
    | { kind: 'dressed'; outfit: Outfit };
}

export type Size = [width: number, height: number];

/** Draws each subject as a row of pictures, in the light of the app's preview stage. */
export async function draw(files: Record<string, string>, subjects: Subject[], [width, height]: Size) {
  const columns = Math.max(...subjects.map((s) => s.shots.length));
  const renderer = new WebGLRenderer({ antialias: true, alpha: true, preserveDrawingBuffer: true });
  renderer.setSize(width * columns, height * subjects.length);
  renderer.setScissorTest(true);
  document.body.append(renderer.domElement);
  const load = (name: string) => {
    const bytes = Uint8Array.from(atob(files[name] as string), (c) => c.charCodeAt(0));
    return createModelLoader().parseAsync(bytes.buffer, '');
  };
  const log: string[] = [];
  for (const [row, subject] of subjects.entries()) {
    const puppet = await stand(subject, load);
    const { scene, floor, seat } = stage(subject.as.kind === 'pet' ? 0.3 : 0.5, puppet.height);
    scene.add(puppet.object);
    log.push(`${subject.name}: ${puppet.notes.join('; ')}; draws ${meshes(puppet.object)}`);
    const shadow = puppet.object.getObjectByName('pet-contact-shadow');
    const worn = subject.fit && tryOn(puppet, subject.fit);
    for (const [column, shot] of subject.shots.entries()) {
      const sitting = shot.pose === 'sit' && subject.as.kind !== 'pet';
      puppet.pose(shot.pose ?? 'idle');
      worn?.(shot.dressed ?? false);
      const rest = puppet.object.position.y;
      if (sitting) puppet.object.position.y += 0.55;
      seat.visible = sitting;
      floor.visible = !shot.black;
      if (shadow) shadow.visible = !shot.black;
      scene.overrideMaterial = shot.black ? new MeshBasicMaterial({ color: '#14151d' }) : null;
      const [x, y] = [column * width, (subjects.length - 1 - row) * height];
      renderer.setViewport(x, y, width, height);
      renderer.setScissor(x, y, width, height);
      renderer.setClearColor(new Color('#e9e7f2'), shot.black ? 1 : 0);
      renderer.render(scene, camera(puppet, subject, shot, width / height));
      puppet.object.position.y = rest;
    }
  }
  return log;
}

async function stand({ as }: Subject, load: (file: string) => Promise<GLTF>): Promise<Puppet> {
  if (as.kind === 'pet') return pet(as.pet, as.file ? await load(as.file) : undefined, as.colour);
