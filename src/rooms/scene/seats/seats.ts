import { exitCandidates } from '@/core/rooms/seatExits';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import { type SceneState, seatOf } from '../sceneState';
import { disc, type FloorBlock, isFree } from '../walking/floorBlocks';
import type { OwnAvatar } from '../walking/ownAvatar';

/** How far one can sit down from. */
export const SEAT_REACH = 2.2;
const STANDING_RADIUS = 0.28;
const ELBOW_ROOM = 0.55;
const SEAT_RADIUS = 0.5;
const BACKREST = 0.45;
/** A guided walk ends this near the seat, and the person sits down. */
const ARRIVED = 1.5;

export type Seats = ReturnType<typeof createSeats>;

/** People walk round seats, not through them. */
export const seatBlocks = ({ seats, height }: SceneState['layout']): FloorBlock[] =>
  seats.map(([x, z], seat) => disc(x, z, SEAT_RADIUS, height(seat) + BACKREST));

/** Sitting down and getting up. Both are wishes until the server has agreed. */
export function createSeats(state: SceneState, own: OwnAvatar, onStandUp: () => void) {
  const { session, options } = state;
  let goal: number | null = null;

  const others = () =>
    [...session.avatars.values()].filter(({ connectionId }) => connectionId !== state.self?.connectionId);

  /** The nearest seat within reach that nobody else has. */
  function nearest(wanted?: number): number | null {
    const { self, layout } = state;
    if (!self) return null;
    const taken = new Set(others().map(({ seat }) => seat));
    let best: number | null = null;
    let reach = SEAT_REACH;
    for (const [seat, [x, z]] of layout.seats.entries()) {
      const far = Math.hypot(x - self.x, z - self.z);
      if (far >= reach || taken.has(seat) || (wanted !== undefined && seat !== wanted)) continue;
      best = seat;
      reach = far;
    }
    return best;
  }

  function wayOut(seat: number): FloorPoint | undefined {
    const { layout, blocks, self } = state;
    if (!self) return undefined;
    const heading = layout.heading(seat);
    const spots = layout.exits(self.x, self.z, heading, seat);
    const people = others();
    return exitCandidates(spots, self.x, self.z, heading).find(
      ({ x, z }) =>
        Math.abs(x) <= layout.bounds.x &&
        Math.abs(z) <= layout.bounds.z &&
        isFree(blocks, x, z, STANDING_RADIUS) &&
        people.every((person) => Math.hypot(person.x - x, person.z - z) >= ELBOW_ROOM),
    );
  }

  function stand(seat: number) {
    const spot = wayOut(seat);
    if (!spot) {
      state.keys.clear();
      options.onStatus(
        'There is no clear space around this seat. Move the furniture around it, then try standing again.',
      );
      return;
    }
    own.request({ seat: null, x: spot.x, z: spot.z, heading: state.layout.heading(seat) });
    onStandUp();
  }

  function sitOrStand(wanted?: number) {
    const { self, pending, layout } = state;
    if (!self || pending) return;
    const current = seatOf(state, self);
    if (current !== null) return stand(current);
    const seat = nearest(wanted);
    if (seat === null) return;
    const [x, z] = layout.seats[seat] as readonly [number, number];
    own.request({ seat, x, z, heading: layout.heading(seat) });
  }

  return {
    nearest,
    sitOrStand,

    /** Moves over to another free seat, without getting up between: nobody loses their table by it. */
    changeSeat(seat: number) {
      const place = state.layout.seats[seat];
      if (!place || others().some((person) => person.seat === seat)) return;
      own.request({ seat, x: place[0], z: place[1], heading: state.layout.heading(seat) });
    },

    walkToSeat(seat: number) {
      if (state.layout.seats[seat]) goal = seat;
    },
    forgetWalk() {
      goal = null;
    },

    /** Where a guided walk leads next; nothing when there is none, or when it just ended. */
    walkOn(): FloorPoint | null {
      const { self, layout } = state;
      const seat = goal === null ? undefined : layout.seats[goal];
      if (goal === null || !seat || !self) return null;
      if (self.seat !== null) {
        if (self.seat === goal) goal = null;
        else sitOrStand();
        return null;
      }
      const [x, z] = seat;
      if (Math.hypot(x - self.x, z - self.z) >= ARRIVED) return { x, z };
      sitOrStand(goal);
      goal = null;
      return null;
    },
  };
}
