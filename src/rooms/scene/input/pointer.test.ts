/*
 * Sends real mouse events through `listenToPointer` and checks what comes of them. `clickOn` sets
 * up a small scene with a real television and real seat dots, projects a point of the room onto
 * the canvas, clicks there and returns a list of what happened. The later tests need no
 * television: they cover keeping the keyboard while somebody plays at a table, and double clicks
 * there.
 */
import { PerspectiveCamera, Scene, Sprite, Vector3 } from 'three';
import { expect, test, vi } from 'vitest';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import { returnPaths } from '@/core/ui/keepFocus';
import type { Den } from '../den/den';
import { project } from '../project';
import type { SceneState, SceneTheme } from '../sceneState';
import { createSeatDots } from '../seats/seatDots';
import type { Seats } from '../seats/seats';
import { createTelevision } from '../television/television';
import type { MouseLook } from './mouseLook';
import { listenToPointer } from './pointer';

/**
 * Stands in for the canvas's 2D context, so that drawing calls do nothing.
 */
const pen = { beginPath() {}, arc() {}, fill() {}, stroke() {} };
const SIGN = new Vector3(1, 1.5, 3);
/**
 * Seat numbers, not distances: the stubbed `nearest` accepts seat 9 and refuses every other, such
 * as 3.
 */
const [NEAR, FAR] = [9, 3];
const dotOf = (seat: number) => {
  const [x, z] = ROOM_LAYOUTS.Lounge.seats[seat] as readonly [number, number];
  return new Vector3(x, ROOM_LAYOUTS.Lounge.height(seat) + 0.85, z);
};

/** What a click does on a point of the picture, for somebody who looks at the television from across the room. */
function clickOn(theme: SceneTheme, point: (screen: Vector3) => Vector3): string[] {
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(pen as never);
  // Without a fine pointer, a click that meets nothing doesn't try to capture the mouse, which the
  // stubbed `look` couldn't do.
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  const done: string[] = [];
  const canvas = document.createElement('canvas');
  // The click handler divides by these sizes to aim its ray; 900 by 600 matches the camera's
  // aspect of 1.5.
  Object.defineProperties(canvas, { clientWidth: { value: 900 }, clientHeight: { value: 600 } });
  const camera = new PerspectiveCamera(58, 1.5, 0.1, 180);
  camera.position.set(0, 2.2, 9);
  const sign = new Sprite();
  sign.position.copy(SIGN);
  const tv = createTelevision(theme);
  const scene = new Scene().add(tv.group, sign);
  const state = {
    ...{ theme, scene, camera, canvas, container: document.createElement('div'), inputEnabled: true },
    ...{ layout: ROOM_LAYOUTS.Lounge, self: { x: 0, z: 7, seat: null }, session: { avatars: new Map() } },
    options: { onHint: (hint: string) => done.push(hint) },
  } as unknown as SceneState;
  const dots = createSeatDots(state);
  dots.update();
  // Nothing is rendered here, so the world matrices that the ray and the projection rely on must
  // be updated by hand, after everything has been placed.
  scene.updateMatrixWorld();
  camera.updateMatrixWorld();
  listenToPointer(state, {
    look: { captured: false } as MouseLook,
    seats: {
      nearest: (seat) => (seat === NEAR ? seat : null),
      sitOrStand: (seat) => void done.push(`sits on ${seat}`),
    } as Partial<Seats> as Seats,
    dots,
    den: {
      targets: theme === 'Den' ? [sign] : [],
      // `push` returns the new length, so this is true for the sign, and the click handler stops
      // there.
      click: (object) => object === sign && done.push('uses the sign') > 0,
    } as Partial<Den> as Den,
    television: tv.group,
    isTelevision: (object) => object === tv.screen || object === tv.idle,
    watchTelevision: () => done.push('watches'),
    isPerson: () => false,
    wake() {},
  });
  const { x, y, z } = point(tv.centre());
  const at = project(camera, canvas, x, y, z);
  // Its client position is 0, 0, as is the press position that no event has set, so the click
  // doesn't count as a drag.
  const click = new MouseEvent('click');
  // The click handler reads the offsets, which the constructor of a mouse event doesn't take.
  Object.defineProperties(click, { offsetX: { value: at?.x }, offsetY: { value: at?.y } });
  canvas.dispatchEvent(click);
  return done;
}

test.each<[string, SceneTheme, (screen: Vector3) => Vector3, string]>([
  ['the dot of a near seat', 'Lounge', () => dotOf(NEAR), `sits on ${NEAR}`],
  [
    'the dot of a far one',
    'Lounge',
    () => dotOf(FAR),
    'Move closer to this seat, then click its dot or press E.',
  ],
  ['the television, with dots before it', 'Lounge', (screen) => screen, 'watches'],
  ['a sign in a Den', 'Den', () => SIGN, 'uses the sign'],
  ['a Den’s television', 'Den', (screen) => screen, 'watches'],
])('a click on %s', (_, theme, point, does) => {
  // Compares the whole list, so a click that did two things would fail as well.
  expect(clickOn(theme, point)).toEqual([does]);
});

test.each([
  ['Nice m', '', true],
  ['Nice m', ', under an open menu,', true],
  ['', '', false],
])('a move on the board while the chat says "%s"%s leaves the keyboard there: %s', (value, menu, isLeft) => {
  // An empty `tableFocus` is enough, as the handler only asks whether there is one.
  const [canvas, container] = [document.createElement('canvas'), document.createElement('div')];
  const state = { canvas, container, tableFocus: {}, options: {} } as unknown as SceneState;
  listenToPointer(state, {} as Parameters<typeof listenToPointer>[1]);
  const field = document.createElement('input');
  field.value = value;
  document.body.append(field);
  field.focus();
  const search = document.createElement('input');
  if (menu) {
    search.dataset.layer = '';
    // The search field has the focus and is its own layer, so the handler finds the chat field as
    // the first place the keyboard would return to.
    returnPaths.set(search, [field]);
    document.body.append(search);
    search.focus();
  }
  // `dispatchEvent` returns false once a listener has prevented the default, which is how the
  // press leaves the focus where it is. So the result is the opposite of `isLeft`.
  expect(canvas.dispatchEvent(new MouseEvent('mousedown', { cancelable: true }))).toBe(!isLeft);
  field.remove();
  search.remove();
});

test('a double click on the board is one click', () => {
  const [canvas, container, camera] = [
    document.createElement('canvas'),
    document.createElement('div'),
    new PerspectiveCamera(),
  ];
  const state = { canvas, container, camera, scene: new Scene(), tableFocus: {}, inputEnabled: true };
  const targets = { look: { captured: false }, den: { targets: [], click: () => false } };
  // Returning true tells the click handler that the table has used the click.
  const play = vi.fn(() => true);
  listenToPointer(
    { ...state, options: {} } as unknown as SceneState,
    targets as unknown as Parameters<typeof listenToPointer>[1],
  ).setTable(play);
  // The details 1, 2, 1 are a double click and then a single one. The 2 is dropped while a table
  // has the focus, which leaves two calls.
  for (const detail of [1, 2, 1]) canvas.dispatchEvent(new MouseEvent('click', { detail }));
  expect(play).toHaveBeenCalledTimes(2);
});
