/*
 * Keeps ten avatars in maps keyed by name and hands those same maps to the scene inside a session
 * object, so each change shows there without a message. One interval moves whoever stands and
 * records motion samples, another deals out waves and reactions in turn. Both leave your own
 * avatar alone; `move` and `placeOn` replace it. Call `stop` when the scene goes, or the intervals
 * run on.
 */
import { closedDoorWalls } from '@/core/den/denParts';
import { denRoomLayout } from '@/core/den/denRoomLayout';
import { ROOM_LAYOUTS, type WorldTheme } from '@/core/rooms/roomLayouts';
import { startingPlace } from '@/core/rooms/startingPlace';
import type { DenLayout } from '@/core/wire/den';
import type { RoomAvatar } from '@/core/wire/lounge';
import { pushMotionSample } from '@/rooms/session/motion';
import type { MotionSample, SceneSession } from '@/rooms/session/sceneSession';

const FAKE_NAMES = ['You', 'Noa', 'Lena', 'Theo', 'Ju', 'Kim', 'Ida', 'Sam', 'Alex', 'Robin'];
/**
 * In the order of `FAKE_NAMES`: entry i dresses name i, so a new name needs a look as well.
 */
const LOOKS = [
  { family: 'anime', look: 3 },
  { family: 'cute', look: 4, pet: 1, petName: 'Biscuit' },
  { family: 'anime', look: 5 },
  { family: 'cute', look: 2 },
  { family: 'anime', look: 2 },
  { family: 'studio', look: 0 },
  { family: 'anime', look: 6 },
  { family: 'cute', look: 0 },
  { family: 'classic', look: 0, pet: 2 },
  { family: 'anime', look: 8 },
] as const;
const SEND_MS = 100;

/** Ten people in a room, without a server: one is you, half of the others sit, the rest walk about and wave. */
export function createFakeSession(theme: WorldTheme | 'Den', den: DenLayout, delayMs = 0) {
  const layout = theme === 'Den' ? denRoomLayout(den) : ROOM_LAYOUTS[theme];
  const doors = new Set(closedDoorWalls(den));
  let doorsVersion = 0;
  // Outside a Den the place depends on who is in `avatars` already, so people have to be placed
  // one by one, each stored before the next. In a Den the index alone decides: n = 6 gives x = 1 -
  // 1.5 = -0.5 and z = 3.4 + 0.75 = 4.15.
  const arrive = (n: number) =>
    theme === 'Den'
      ? { x: (n % 5) - 1.5, z: 3.4 + n / 8, heading: Math.PI }
      : startingPlace(theme, [...avatars.values()]);
  const avatars = new Map<string, RoomAvatar>();
  const motion = new Map<string, MotionSample[]>();
  const emotes = new Map<string, { id: number; emote: string; expiresAt: number }>();
  const reactions = new Map<string, { id: number; emoji: string; expiresAt: number }>();
  const homes = new Map<string, { x: number; z: number; heading: number }>();
  let effect = 0;
  let layoutVersion = 0;

  for (const [i, name] of FAKE_NAMES.entries()) {
    // Odd indices sit, on the even seats: 1 on seat 0, 3 on seat 2, up to 9 on seat 8. The odd
    // seats stay free for you.
    const seat = i > 0 && i % 2 ? i - 1 : null;
    const [x = 0, z = 0] = seat === null ? [] : (layout.seats[seat] ?? []);
    const place = seat === null ? arrive(i) : { x, z, heading: 0 };
    homes.set(name, place);
    avatars.set(name, {
      ...place,
      connectionId: name,
      userId: name,
      seat,
      usingTablet: i === 6,
      decorating: false,
      appearance: LOOKS[i],
    });
  }

  const timer = setInterval(() => {
    const now = performance.now();
    for (const [i, name] of FAKE_NAMES.entries()) {
      const avatar = avatars.get(name);
      const home = homes.get(name);
      if (!i || !avatar || !home || avatar.seat !== null) continue;
      // A full circle takes 2π × 1500 ms, about 9.4 seconds; adding i keeps the walkers out of
      // step. Of those who stand, only 4 and 8 walk, while 2 and 6 stay put but still get samples.
      const turn = now / 1500 + i;
      const walks = i % 4 === 0;
      const far = walks ? 0.9 : 0;
      const next = {
        ...avatar,
        x: home.x + Math.sin(turn) * far,
        z: home.z + Math.cos(turn) * far,
        heading: walks ? turn + Math.PI / 2 : home.heading,
      };
      avatars.set(name, next);
      const samples = motion.get(name) ?? [];
      motion.set(name, samples);
      pushMotionSample(samples, { t: now, x: next.x, z: next.z, heading: next.heading });
    }
  }, SEND_MS);
  const gestures = setInterval(() => {
    // Runs through indices 1 to 9, never 0, which is you. With nine people and a reaction on each
    // third turn, reactions fall to Theo, Ida and Robin alone.
    const name = FAKE_NAMES[1 + (effect % (FAKE_NAMES.length - 1))] as string;
    effect++;
    emotes.set(name, { id: effect, emote: 'wave', expiresAt: performance.now() + 1800 });
    if (effect % 3 === 0)
      reactions.set(name, { id: effect, emoji: '🎉', expiresAt: performance.now() + 1400 });
  }, 1200);

  const session: SceneSession = {
    userId: 'You',
    // A getter, because `move` and `placeOn` store a new object each time; a plain property would
    // keep the first one. The version numbers below need getters for the same reason.
    get self() {
      return avatars.get('You');
    },
    avatars,
    motion,
    get layoutVersion() {
      return layoutVersion;
    },
    emotes,
    reactions,
    petFx: new Map(),
    petTricks: new Map(),
    petFollows: new Map(),
    doors,
    get doorsVersion() {
      return doorsVersion;
    },
    async move(pose) {
      // The seat is checked after the wait, so the answer fits the room as it is then. A seat held
      // by somebody else gives null and leaves you where you were; your own seat is no obstacle.
      await new Promise((done) => setTimeout(done, delayMs));
      const held = avatars.get('You') as RoomAvatar;
      const others = [...avatars.values()].filter(({ userId }) => userId !== 'You');
      if (pose.seat !== null && others.some(({ seat }) => seat === pose.seat)) return null;
      const { x, z, heading, seat } = pose;
      const next = { ...held, x, z, heading, seat };
      avatars.set('You', next);
      return next;
    },
    setDoor(door, closed) {
      if (closed) doors.add(door);
      else doors.delete(door);
      // The set itself stays the same object, so this number is what tells of a change. It also
      // grows when the door was in that state already.
      doorsVersion++;
    },
  };
  return {
    session,
    /** Puts you on a seat from anywhere, or the next free one, as a server that places everybody anew. */
    placeOn(wanted: number) {
      // Your own seat counts as taken too: asking for seat 1 while on it passes 2, where Theo
      // sits, and ends on 3.
      const taken = new Set([...avatars.values()].map(({ seat }) => seat));
      let seat = wanted;
      while (taken.has(seat)) seat++;
      const [x = 0, z = 0] = layout.seats[seat] ?? [];
      avatars.set('You', {
        ...(avatars.get('You') as RoomAvatar),
        x,
        z,
        seat,
        heading: layout.heading(seat),
      });
      // Marks a placing that didn't come from `move`, which leaves this number as it is.
      layoutVersion++;
    },
    stop() {
      clearInterval(timer);
      clearInterval(gestures);
    },
  };
}
