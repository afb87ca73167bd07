// @vitest-environment node
import { Group, type Mesh, type Object3D, Vector3 } from 'three';
import type { GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { STYLIZED_LOOKS, type StylizedLook } from '@/core/characters/figureOptions';
import { analyseAvatarRig } from './avatarRig';
import type { CharacterArt } from './characterArt';
import { createAvatarLoader } from './createAvatarLoader';
import { createRigCharacter } from './createRigCharacter';
import type { MoveStyles } from './figureClock';
import { loadTestModels } from './testModels';

const kate = STYLIZED_LOOKS.anime[3] as StylizedLook;
const STYLES: MoveStyles = { walk: 0, idle: 0, sit: 0, held: 0, tablet: false };
const fileOf = ({ file }: StylizedLook) => `avatars/${file}`;
const readKate = async () => (await loadTestModels([fileOf(kate)])).get(fileOf(kate)) as GLTF;

/**
 * World matrices are brought up to date for parents and children first, because animate moves
 * bones without rendering a frame.
 */
const place = (object: Object3D, name: string) => {
  object.updateWorldMatrix(true, true);
  return (object.getObjectByName(name) as Object3D).getWorldPosition(new Vector3());
};
const figureOf = (model: GLTF, styles: Partial<MoveStyles> = {}) =>
  createRigCharacter(analyseAvatarRig(model, kate.height), undefined, { ...STYLES, ...styles });

test('a figure stands as tall as its look, and faces ahead with its left at +x', async () => {
  const { object, animate } = figureOf(await readKate());
  expect(place(object, 'J_Bip_L_Hand').x).toBeGreaterThan(0.1);
  expect(place(object, 'J_Bip_L_Foot').y).toBeLessThan(0.12);
  animate('sit', 0);
  // Seated, the body sinks by the hip height less 0.09, which leaves the thigh joints at that
  // height above the root.
  expect(place(object, 'J_Bip_L_UpperLeg').y).toBeCloseTo(0.09, 2);
  expect(place(object, 'J_Bip_L_LowerLeg').z).toBeGreaterThan(0.25);
});

test('both hands hold a book, and one of them waves', async () => {
  const { object, animate, emote } = figureOf(await readKate(), { held: 1 });
  animate('idle', 0);
  const [left, right] = [place(object, 'J_Bip_L_Hand'), place(object, 'J_Bip_R_Hand')];
  // Both hands are on the book, so its width decides their distance: 2.6 * 0.055 * 1.68 is about
  // 0.24 for this look.
  expect(left.distanceTo(right)).toBeCloseTo(2.6 * 0.055 * kate.height, 2);
  expect(emote('bow')).toBe(false);
  emote('wave');
  // An emote changes nothing by itself; the pose follows with the next animate, even when no time
  // passes.
  animate('idle', 0);
  expect(place(object, 'J_Bip_L_Hand').y - place(object, 'J_Bip_R_Hand').y).toBeGreaterThan(0.3);
});

test('a model without chest and neck is accepted, one without a leg is not', async () => {
  const model = await readKate();
  // The table belongs to the loaded model, so bones taken out stay out: the second call leaves a
  // model without chest, neck and left thigh.
  const table = model.parser.json.extensions.VRM.humanoid;
  const without = (...names: string[]) => {
    table.humanBones = table.humanBones.filter(({ bone }: { bone: string }) => !names.includes(bone));
  };
  without('chest', 'neck');
  expect(() => figureOf(model).animate('walk', 0.1)).not.toThrow();
  without('leftUpperLeg');
  expect(() => figureOf(model)).toThrow('Avatar is missing humanoid bones.');
});

let arrive: (model: GLTF) => void;
let fail: (reason: Error) => void;
const files = { loadAsync: vi.fn() };
const styles = STYLES;
const loader = () => createAvatarLoader((name) => name, files as unknown as GLTFLoader);
const classic = { object: new Group(), labelOffset: undefined } as unknown as CharacterArt;

beforeEach(() => {
  // The promise stays open until a test calls arrive or fail, so figures can be examined while
  // they wait. Each test gets a new one, along with a fresh count of calls.
  files.loadAsync.mockReset().mockReturnValue(
    new Promise((resolve, reject) => {
      arrive = resolve;
      fail = reject;
    }),
  );
});

test('two figures of one look wait for one file, and then do what they were asked to', async () => {
  const avatars = loader();
  const make = () =>
    avatars.create(
      kate,
      async () => classic,
      () => () => {},
      styles,
    );
  const [waving, gone] = [make(), make()];
  // A known emote is accepted before the model is there and kept for later. The refused one after
  // it must not take its place.
  expect(waving.emote('wave')).toBe(true);
  expect(waving.emote('bow')).toBe(false);
  // Disposing one figure during the wait must neither stop the shared request nor let the model
  // into the group of the disposed figure.
  gone.dispose();
  arrive(await readKate());
  await Promise.all([waving.ready, gone.ready]);
  expect(files.loadAsync).toHaveBeenCalledOnce();
  expect(gone.object.children).toEqual([]);
  // The hand is raised because the wave was handed over on arrival; this call only computes the
  // pose.
  waving.animate('idle', 0);
  expect(place(waving.object, 'J_Bip_R_Hand').y).toBeGreaterThan(1.2);
  expect(
    waving.object.getObjectsByProperty('isMesh', true).every((mesh) => !(mesh as Mesh).frustumCulled),
  ).toBe(true);
});

test('a look without its model shows the classic figure, and the next one asks for the model again', async () => {
  const avatars = loader();
  const figure = avatars.create(
    kate,
    async () => classic,
    () => () => {},
    styles,
  );
  // No model has arrived, so this is the look's height less 1.8. Once the fallback is in, its own
  // offset counts, which is undefined here.
  expect(figure.labelOffset).toBeCloseTo(-0.12);
  fail(new Error('404'));
  // Ready resolves although the file failed, since the loader handles the error by way of the
  // fallback.
  await figure.ready;
  expect(figure.object.children).toEqual([classic.object]);
  expect(figure.labelOffset).toBeUndefined();
  files.loadAsync.mockResolvedValue(await readKate());
  // The failed promise has left the map, so this load makes a new request. Had it stayed, the old
  // rejection would come back.
  await expect(avatars.load(kate)).resolves.toBeDefined();
});
