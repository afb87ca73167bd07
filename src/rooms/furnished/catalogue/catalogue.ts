/* Every piece and every ready-made Den, in any mood, colour and hour: /src/rooms/furnished/catalogue/catalogue.html on the
   development server. The address keeps the choice: ?kind=sofa&mood=night&hour=22. It is no part of the build. */
import { Group, PerspectiveCamera } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { DEN_ITEM_CATALOG, kindOf } from '@/core/den/itemCatalog';
import { DEN_PRESETS, makeItem } from '@/core/den/presets';
import { DEN_MOODS } from '@/core/den/styles';
import { createLitScene, lookOf } from '@/rooms/scene/sceneLook';
import { createSceneRenderer, qualityOf } from '@/rooms/scene/sceneRenderer';
import { createPaces } from '../paces';
import { loadPieces } from '../pieces/pieces';
import { createDenRoom } from '../room/createDenRoom';
import { showPiece } from './showPiece';

const form = document.querySelector('form') as HTMLFormElement;
const field = <T extends Element>(name: string) => form.elements.namedItem(name) as unknown as T;
const kind = field<HTMLSelectElement>('kind');
const mood = field<HTMLSelectElement>('mood');
const hour = field<HTMLInputElement>('hour');
const colour = field<HTMLInputElement>('colour');

const presets = Object.entries(DEN_PRESETS);
for (const [key, { label }] of presets) kind.append(new Option(`Room: ${label}`, key));
for (const [key, { label }] of Object.entries(DEN_ITEM_CATALOG)) kind.append(new Option(label, key));
for (const [key, { label }] of Object.entries(DEN_MOODS)) mood.append(new Option(label, key));

const asked = new URLSearchParams(location.search);
kind.value = asked.get('kind') ?? 'sofa';
mood.value = asked.get('mood') ?? 'warm';
hour.value = asked.get('hour') ?? '11';
let ownColour = !asked.has('colour');
if (!ownColour) colour.value = `#${asked.get('colour')}`;

const look = lookOf('Den');
const renderer = createSceneRenderer(qualityOf('high'), look.exposure, true);
const { scene } = createLitScene(look, true);
const camera = new PerspectiveCamera(58, 1, 0.1, 150);
document.body.append(renderer.domElement);
const controls = new OrbitControls(camera, renderer.domElement);
let room: ReturnType<typeof createDenRoom> | undefined;
let paces = createPaces();

function show(reframe: boolean) {
  if (ownColour) colour.value = kindOf(kind.value)?.color ?? '#8a4b3c';
  const old = room;
  const [place, target] = [camera.position.clone(), controls.target.clone()];
  const light = { mood: mood.value, hour: Number(hour.value) };
  const preset = presets.find(([key]) => key === kind.value)?.[1];
  if (preset) {
    room = createDenRoom(new Group(), { ...preset.data, mood: light.mood }, light);
    scene.add(room.root);
    camera.position.set(3.7, 1.95, 5.2);
    controls.target.set(-0.9, 1.15, -3.2);
  } else {
    const shown = showPiece(scene, camera, { kind: kind.value, colour: colour.value, ...light });
    room = shown.room;
    controls.target.copy(shown.middle);
  }
  if (!reframe) {
    camera.position.copy(place);
    controls.target.copy(target);
  }
  paces = createPaces();
  const { move, flicker, shell } = room;
  if (move)
    paces.every(
      () => 50,
      (step, time) => move(time, step),
    );
  if (flicker) paces.every(() => 60, flicker);
  paces.every(
    () => 80,
    () => shell.moveAir?.(light.hour),
  );
  old?.root.removeFromParent();
  renderer.render(scene, camera);
  old?.dispose();
  const { calls, triangles } = renderer.info.render;
  field<HTMLOutputElement>('clock').value = `${hour.value}:00`;
  field<HTMLOutputElement>('cost').value =
    `${calls} draws, ${triangles.toLocaleString('en')} triangles with the room`;
  const words = new URLSearchParams({ kind: kind.value, mood: mood.value, hour: hour.value });
  if (!ownColour) words.set('colour', colour.value.slice(1));
  history.replaceState(null, '', `${location.pathname}?${words}`);
}

function resize() {
  renderer.setSize(innerWidth, innerHeight);
  camera.aspect = innerWidth / innerHeight;
  camera.updateProjectionMatrix();
}

form.addEventListener('change', ({ target }) => {
  if (target === colour) ownColour = false;
  if (target === kind) ownColour = true;
  show(target === kind);
});
field<HTMLButtonElement>('own').addEventListener('click', () => {
  ownColour = true;
  show(false);
});
addEventListener('resize', resize);
resize();
await loadPieces({ items: [makeItem('statue', 0, 0)] });
show(true);
renderer.setAnimationLoop((time) => {
  controls.update();
  paces.update(time);
  renderer.render(scene, camera);
});
