/*
 * Seats somebody on every seat that counts as before the television, in each furnished room and
 * Den preset, and checks where the film lies in their picture. `sitDown` builds a television and a
 * scene state from plain numbers, and `look` runs the real scene camera on them until its move has
 * ended. It then projects the four corners of the film to pixels, which the test compares with the
 * window and the strip between the controls. One camera and state serve all seats of a place, so
 * each look starts from where the last one ended.
 */
import { Object3D, PerspectiveCamera, Vector3 } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { describe, expect, it } from 'vitest';
import { denTvPlacement } from '@/core/den/denParts';
import { denRoomLayout } from '@/core/den/denRoomLayout';
import { DEN_PRESETS } from '@/core/den/presets';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import type { SeatLayout } from '@/core/rooms/seatLayout';
import type { SceneState, SceneTheme } from '../sceneState';
import type { Television } from '../television/television';
import { createSceneCamera } from './sceneCamera';
import { createTvSight } from './tvSight';

/**
 * Both ends are included: `range(12, 14)` gives 12, 13 and 14.
 */
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

interface Place {
  theme: SceneTheme;
  layout: SeatLayout;
  screen: { x?: number; z: number; turn?: number; width: number; middle: number };
  /**
   * The seats expected to be before the television. Dens leave this out, and whichever seats
   * `isBefore` picks there are checked.
   */
  seats?: number[];
}

const PLACES: Record<string, Place> = {
  Lounge: {
    theme: 'Lounge',
    layout: ROOM_LAYOUTS.Lounge,
    screen: { z: -12.18, width: 5.4, middle: 2.9 },
    seats: range(12, 14),
  },
  'Night Lounge': {
    theme: 'NightLounge',
    layout: ROOM_LAYOUTS.NightLounge,
    screen: { z: -9.48, width: 5.76, middle: 2.95 },
    seats: range(21, 23),
  },
  'Game Room': {
    theme: 'GameRoom',
    layout: ROOM_LAYOUTS.GameRoom,
    screen: { z: -9.53, width: 6.83, middle: 3.05 },
    seats: range(0, 5),
  },
  Cinema: {
    theme: 'Cinema',
    layout: ROOM_LAYOUTS.Cinema,
    screen: { z: -13.43, width: 10.02, middle: 4.2 },
    seats: range(0, 47),
  },
  ...Object.fromEntries(
    Object.entries(DEN_PRESETS).map(([name, { data }]): [string, Place] => {
      const { x, z, rot } = denTvPlacement(data);
      // `rot` counts quarter turns, so 1 becomes half of pi.
      const screen = { x, z, turn: (rot * Math.PI) / 2, width: 1.96, middle: 2.35 };
      return [`Den ${name}`, { theme: 'Den', layout: denRoomLayout(data), screen }];
    }),
  ),
};

/** Somebody on a seat, and where the corners of the film are in their picture: left and right, upper ones first. */
function sitDown({ theme, layout, screen }: Place, [width, height]: readonly [number, number]) {
  const size = { width: screen.width, height: (screen.width * 9) / 16 };
  const sheet = new Object3D();
  sheet.position.set(screen.x ?? 0, screen.middle, screen.z);
  sheet.rotation.y = screen.turn ?? 0;
  const tv = {
    size,
    // Gives a copy, because the sight subtracts the eye's place from the vector it gets back,
    // which would otherwise move the sheet itself.
    centre: (to = new Vector3()) => to.copy(sheet.position),
    facing: (to = new Vector3()) => to.set(0, 0, 1).applyQuaternion(sheet.quaternion),
  } as Television;
  // The angle of 44 is only a start, as `applyLimits` sets the lens for each seat.
  const camera = new PerspectiveCamera(44, width / height);
  const state = {
    theme,
    layout,
    camera,
    controls: new OrbitControls(camera),
    canvas: { clientWidth: width, clientHeight: height },
    halfSize: 6,
    crowns: [],
    walls: [],
    view: 'follow',
    inputEnabled: true,
  } as unknown as SceneState;
  const sceneCamera = createSceneCamera(state, tv);

  return {
    isBefore: createTvSight(state, tv).isBefore,
    look(seat: number, firstPerson: boolean) {
      const [x, z] = layout.seats[seat] as readonly [number, number];
      const self = { x, z, seat, heading: layout.heading(seat) } as SceneState['self'];
      // The camera keeps the same state object and reads it anew on each call, so the person is
      // changed in place.
      Object.assign(state, { self, seated: true, firstPerson });
      // The limits come first: `frameSeat` updates the controls, which would hold the camera to
      // those of the seat before.
      sceneCamera.applyLimits();
      sceneCamera.frameSeat();
      // The first frame starts the move at time 0, the second lies past its 450 milliseconds and
      // ends it, and the third is an ordinary frame after it.
      for (const time of [0, 1000, 1030]) sceneCamera.update(0.03, time);
      // No renderer runs here to bring the matrices up to date, and `project` needs the camera's.
      camera.updateMatrixWorld();
      sheet.updateMatrixWorld();
      return [1, -1].map((up) =>
        [-1, 1].map((side) => {
          const corner = sheet.localToWorld(new Vector3((side * size.width) / 2, (up * size.height) / 2, 0));
          const { x, y } = corner.project(camera);
          // Projected coordinates run from -1 to 1 with y upwards, pixels from 0 at the upper left
          // with y downwards. In a window 900 high, a y of 0.5 becomes 225.
          return { x: ((x + 1) / 2) * width, y: ((1 - y) / 2) * height };
        }),
      ) as [Corner[], Corner[]];
    },
  };
}

type Corner = { x: number; y: number };

describe.each(Object.entries(PLACES))('the television of the %s', (_, place) => {
  it.each([
    { window: [1440, 900], clear: [68, 760] },
    { window: [390, 844], clear: [178, 600] },
  ] as const)('is whole, straight and clear of the controls from each seat before it: $window', (at) => {
    const { isBefore, look } = sitDown(place, at.window);
    const seats = range(0, place.layout.seats.length - 1).filter(isBefore);
    if (place.seats) expect(seats).toEqual(place.seats);
    for (const seat of seats)
      for (const firstPerson of [true, false]) {
        const [[a, b], [c, d]] = look(seat, firstPerson) as [[Corner, Corner], [Corner, Corner]];
        const where = `seat ${seat}, ${firstPerson ? 'own eyes' : 'from behind'}`;
        // The upper edge over the lower one: 1 when seen squarely, less when the camera tilts up
        // and the film narrows towards its top.
        expect((b.x - a.x) / (d.x - c.x), where).toBeGreaterThan(0.85);
        for (const [upper, lower] of [
          [a, c],
          [b, d],
        ] as const)
          expect(Math.abs(Math.atan2(upper.x - lower.x, lower.y - upper.y)), where).toBeLessThan(
            Math.PI / 36,
          );
        expect(Math.min(a.x, c.x), where).toBeGreaterThanOrEqual(0);
        expect(Math.max(b.x, d.x), where).toBeLessThanOrEqual(at.window[0]);
        expect(Math.min(a.y, b.y), where).toBeGreaterThanOrEqual(at.clear[0]);
        expect(Math.max(c.y, d.y), where).toBeLessThanOrEqual(at.clear[1]);
      }
  });
});
