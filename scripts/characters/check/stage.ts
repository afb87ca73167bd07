import {
  Color,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  SphereGeometry,
  TorusGeometry,
  Vector3,
  WebGLRenderer,
} from 'three';
import type { GLTF } from 'three/addons/loaders/GLTFLoader.js';
import type { AccessoryFit } from '@/characters/figure/accessories/accessoryFits';
import { analyseAvatarRig } from '@/characters/figure/avatarRig';
import { createRigCharacter } from '@/characters/figure/createRigCharacter';
import { moveStylesOf } from '@/characters/figure/figureClock';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { createModelLoader } from '@/core/three/createModelLoader';
import { pet } from './pet';
import { living, type Pose, type Puppet } from './puppet';
import { setStage } from './setStage';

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
    | { kind: 'pet'; pet: number; file?: string; colour?: string };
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
  // Figures start their clocks at random, and pictures need 0. Ids are drawn as well, so no two numbers are the same.
  let drawn = 0;
  Math.random = () => ++drawn / 2 ** 32;
  for (const [row, subject] of subjects.entries()) {
    const puppet = await stand(subject, load);
    const { scene, floor, seat } = setStage(subject.as.kind === 'pet' ? 0.3 : 0.5, {
      size: [0.65, 0.1, puppet.height < 1.5 ? 0.2 : 0.6],
      height: 0.5,
    });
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
  const rig = analyseAvatarRig(await load(as.file), as.height);
  const styles = moveStylesOf(normaliseAppearance(), false);
  return living(createRigCharacter(rig, undefined, styles), as.height);
}

function camera(
  { object, height, head }: Puppet,
  { as, fit }: Subject,
  { turn, close, pose }: Shot,
  aspect: number,
) {
  const animal = as.kind === 'pet';
  let [at, frame] = animal ? [height * 0.5, height * 1.75] : [height * 0.5, height * 1.14];
  if (pose === 'sit' && !animal) [at, frame] = [height * 0.5 + 0.16, height * 1.08];
  if (close) {
    object.updateMatrixWorld(true);
    const { offset, radius } = fit?.headFrame ?? { offset: [0, 0.11, 0], radius: 0.15 };
    const y = head.getWorldPosition(new Vector3()).y;
    [at, frame] = animal ? [y + height * 0.1, height * 0.85] : [y + offset[1] + radius * 0.08, radius * 3.3];
  }
  const lens = new PerspectiveCamera(26, aspect, 0.05, 25);
  const far = frame / 2 / Math.tan((13 * Math.PI) / 180);
  const angle = (turn * Math.PI) / 180;
  lens.position.set(Math.sin(angle) * far, at + frame * 0.07, Math.cos(angle) * far);
  lens.lookAt(new Vector3(0, at, 0));
  return lens;
}

function meshes(object: Object3D) {
  let count = 0;
  object.traverse((child) => {
    if ((child as Mesh).isMesh) count++;
  });
  return count;
}

/** A beanie and round glasses, hung on the head bone as the app does it. Returns a switch for them. */
function tryOn({ pose, object, head }: Puppet, fit: AccessoryFit) {
  pose('idle');
  const at = head.getWorldPosition(new Vector3());
  const pink = new MeshStandardMaterial({ color: '#f2a7c3', roughness: 0.8 });
  const hang = ({ offset, radius }: AccessoryFit['headFrame'], ...items: Mesh[]) => {
    const item = new Group();
    item.add(...items);
    item.position.copy(at).add(new Vector3(...offset));
    item.scale.setScalar(radius);
    object.parent?.add(item);
    head.attach(item);
    return item;
  };
  const dome = new Mesh(new SphereGeometry(1, 24, 12, 0, Math.PI * 2, 0, Math.PI / 2), pink);
  dome.scale.set(1.08, 1.02, 1.08);
  dome.rotation.x = -0.2;
  const band = new Mesh(new TorusGeometry(1, 0.18, 8, 24), pink);
  band.scale.set(1.02, 1.02, 1.3);
  band.rotation.x = Math.PI / 2 - 0.2;
  for (const part of [dome, band]) part.position.y = 0.1;
  const lenses = [1, -1].map((side) => {
    const lens = new Mesh(new TorusGeometry(0.3, 0.027, 8, 32), pink);
    lens.position.set(0.36 * side, 0.05, 0.98);
    lens.rotation.y = 0.2 * side;
    return lens;
  });
  const items = [hang(fit.headFrame, dome, band), hang(fit.faceFrame, ...lenses)];
  const own = object.getObjectByName('Headgear');
  const hat = object.getObjectByName('OwnHat');
  return (on: boolean) => {
    for (const item of items) item.visible = on;
    if (own) own.visible = !on;
    hat?.scale.setScalar(on ? 0 : 1);
  };
}

Object.assign(globalThis, { draw });
