/*
 * Builds a wall clock facing forward, with its centre at a height of 2.3, and sets it to the
 * current time. The hands hang in groups of their own, which are left on the piece's userData so
 * that they can be reached after building.
 */
import { Group, TorusGeometry } from 'three';
import { OLD_BRASS } from '@/rooms/three/metals';
import { type Clockwork, setClockwork } from '../tools/clockwork';
import { animated } from '../tools/motion';
import type { Piece } from '../tools/types';

export const clock: Piece =
  ({ box, cachedGeometry, cylinder, finish, mesh, shade }) =>
  (group, _item, colour) => {
    cylinder(0.285, 0.285, 0.03, [0, 2.3, -0.01], colour, group).rotation.x = Math.PI / 2;
    mesh(
      cachedGeometry('clock rim', () => new TorusGeometry(0.283, 0.019, 10, 48)),
      finish('wood', shade(colour, 0.42)),
      [0, 2.3, 0.005],
      group,
    );
    for (let hour = 0; hour < 12; hour++) {
      // Measured clockwise from twelve, hence sine for x and cosine for y: hour 3 lands at 0.228
      // to the right. The mark turns by the negative angle, as positive turns run anticlockwise.
      const angle = (hour * Math.PI) / 6;
      // Quarter hours leave no remainder and get the longer, thicker mark.
      const long = hour % 3 ? 0.022 : 0.042;
      const mark = box(
        [hour % 3 ? 0.007 : 0.012, long, 0.004],
        [0.228 * Math.sin(angle), 2.3 + 0.228 * Math.cos(angle), 0.006],
        '#4a3a2c',
        0,
        group,
      );
      mark.rotation.z = -angle;
    }
    const hand = (long: number, wide: number, ahead: number) => {
      const part = animated(new Group());
      part.position.set(0, 2.3, ahead);
      group.add(part);
      // The group's origin is the pivot, and the hand extends 0.015 behind it. Turning the group
      // therefore swings the hand about the clock's centre.
      box([wide, long, 0.004], [0, long / 2 - 0.015, 0], '#2a2018', 0, part);
      return part;
    };
    // The minute hand lies 0.005 further forward, more than a hand's thickness of 0.004, so the
    // two can pass.
    const clockwork: Clockwork = { hour: hand(0.14, 0.017, 0.01), minute: hand(0.2, 0.012, 0.015) };
    setClockwork(clockwork, new Date(), 0);
    group.userData.clockwork = clockwork;
    cylinder(0.016, 0.016, 0.012, [0, 2.3, 0.016], OLD_BRASS, group).rotation.x = Math.PI / 2;
  };
