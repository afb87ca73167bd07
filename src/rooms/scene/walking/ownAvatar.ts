import type { RoomAvatar } from '@/core/wire/lounge';
import type { RoomSounds } from '../roomSounds';
import { type SceneState, seatOf } from '../sceneState';

/** Further than this from where the server has it, an avatar goes back there. */
const STRAYED_METRES = 1.5;

export type OwnAvatar = ReturnType<typeof createOwnAvatar>;

/** Keeps the person's own avatar, which moves here at once, in step with what the server holds of it. */
export function createOwnAvatar(state: SceneState, sounds: RoomSounds, onPlaced: () => void) {
  const { session } = state;
  let layoutVersion = -1;

  function adopt(avatar: RoomAvatar) {
    // A Den's furniture may still be on its way, and its seats with it.
    const seat = state.theme === 'Den' ? avatar.seat : seatOf(state, avatar);
    state.self = { ...avatar, seat };
    if (layoutVersion >= 0) return;
    // A new scene may start with a place in another room, which lies in this one's walls. Later places are the
    // server's, perhaps for the next room already: moved to fit in here, people would stand in each other there.
    const { x, z } = state.layout.bounds;
    state.self.x = Math.min(x, Math.max(-x, avatar.x));
    state.self.z = Math.min(z, Math.max(-z, avatar.z));
  }

  async function sendRequest() {
    const request = state.pending;
    // Its answer decides: another place sent meanwhile would get the person up again.
    if (!request || request.sent) return;
    request.sent = true;
    const answer = await session.move(request.pose);
    if (state.disposed || state.pending !== request) return;
    if (answer === 'notSent') {
      request.sent = false;
      return;
    }
    state.pending = null;
    if (!answer) return;
    adopt(answer);
    if (request.pose.seat === null) sounds.stand();
    else sounds.sit();
  }

  async function sendPlace(self: RoomAvatar) {
    const answer = await session.move({ ...self });
    // Only a refusal matters, and only if nothing has happened to the avatar since.
    if (answer !== null || state.disposed || state.pending || state.self !== self) return;
    const held = session.self;
    if (held && Math.hypot(held.x - self.x, held.z - self.z) > STRAYED_METRES) adopt(held);
  }

  return {
    /** Once a frame, before anything reads `state.self`. */
    sync() {
      const held = session.self;
      if (!held) {
        state.self = null;
        state.pending = null;
        return;
      }
      if (held.connectionId === state.self?.connectionId && session.layoutVersion === layoutVersion) return;
      const before = state.self;
      state.pending = null;
      adopt(held);
      layoutVersion = session.layoutVersion;
      // Only their seat has another number, because furniture came or went.
      if (before?.seat != null && held.seat !== null && before.x === held.x && before.z === held.z) return;
      if (state.view === 'follow' && !state.screenFocus) onPlaced();
    },

    /** Asks for a seat, or to leave one; the avatar stays as it is until the server agrees. */
    request(change: Pick<RoomAvatar, 'x' | 'z' | 'heading' | 'seat'>) {
      if (state.self && !state.pending) state.pending = { pose: { ...state.self, ...change }, sent: false };
    },

    /** Once a frame; the session decides what is worth sending. */
    send() {
      if (state.pending) void sendRequest();
      else if (state.self) void sendPlace(state.self);
    },
  };
}
