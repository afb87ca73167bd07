import { Vector3 } from 'three';
import { project } from '../project';
import { groundAt, type SceneState, seatOf } from '../sceneState';
import type { FilmArea } from '../television/filmArea';
import type { SeatPrompt } from '../visitScene';
import { seatGround } from './seatDots';
import type { Seats } from './seats';

/** A thing within reach that the person can use, and where it floats. */
export interface Usable {
  label: string;
  x: number;
  y: number;
  z: number;
}

const REPORT_MS = 100;
const ABOVE_HEAD = 2.3;
const ON_BACK = 0.7;
/** Two offers nearer than this to each other would lie on top of one another. */
const CROWDED = { x: 170, y: 44, shift: 42 };

/** Tells what the person can do here: sit, get up, use something. */
export function createSeatPrompt(state: SceneState, seats: Seats, film: Pick<FilmArea, 'isCoveredBy'>) {
  const { options, container, camera } = state;
  const place = new Vector3();
  let said = '';
  let saidAt = 0;
  let offersSeat = false;

  function visible(x: number, y: number, z: number) {
    const at = project(camera, container, x, y, z);
    const { clientWidth, clientHeight } = container;
    const inside = at && at.x >= 16 && at.x <= clientWidth - 16 && at.y >= 16 && at.y <= clientHeight - 40;
    return inside ? at : null;
  }

  function seatOffer(): SeatPrompt | null {
    const { self, layout, pending } = state;
    if (!self) return null;
    if (seatOf(state, self) !== null) {
      // It would float over the board. The key works all the same.
      if (state.tableFocus) return null;
      const ground = groundAt(state, self.x, self.z);
      place.set(self.x, ground + ABOVE_HEAD, self.z);
      // On the person's back it is in nobody's way.
      if (film.isCoveredBy(place, 1, 0.3)) place.y = ground + ON_BACK;
      const at = visible(place.x, place.y, place.z);
      return at && { action: 'stand', ...at };
    }
    const seat = pending ? null : seats.nearest();
    if (seat === null) return null;
    const [x, z] = layout.seats[seat] as readonly [number, number];
    const at = visible(x, seatGround(state, seat) + 1.4, z);
    return at && { action: layout.lying?.(seat) ? 'lie' : 'sit', ...at };
  }

  function offers(thing: Usable | null): SeatPrompt | null {
    const seat = seatOffer();
    // At a game table it would float over the board as well, and E gets up.
    const use = thing && !state.tableFocus ? visible(thing.x, thing.y, thing.z) : null;
    // With neither in view, nobody means the door behind their back, least of all to get up from a table.
    offersSeat = seat !== null || (!use && seats.nearest() !== null);
    if (!thing || !use) return seat;
    if (seat && Math.abs(seat.y - use.y) < CROWDED.y && Math.abs(seat.x - use.x) < CROWDED.x)
      use.y += CROWDED.shift;
    return {
      ...(seat ?? { action: 'none', ...use }),
      use: { label: thing.label, ...use, key: seat ? 'F' : 'E' },
    };
  }

  const keyOf = (prompt: SeatPrompt | null) =>
    prompt
      ? [prompt, ...(prompt.use ? [prompt.use] : [])]
          .map((part) => [Math.round(part.x / 8), Math.round(part.y / 8)])
          .concat([[prompt.action, prompt.use?.label, prompt.use?.key] as never])
          .join()
      : '';

  return {
    /** The E key takes the seat rather than the thing beside it. */
    get offersSeat() {
      return offersSeat;
    },
    update(thing: Usable | null, time: number) {
      const { onSeatPrompt } = options;
      const prompt = state.self && !state.screenFocus ? offers(thing) : null;
      const key = keyOf(prompt);
      if (!onSeatPrompt || key === said || (prompt && time - saidAt < REPORT_MS)) return;
      said = key;
      saidAt = time;
      onSeatPrompt(prompt);
    },
  };
}
