import type { LoungeRoomSession } from '@/rooms/session/loungeRoomSession';
import { setProximityVolumes } from '@/voice/audio/proximity';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';

const EVERY_MS = 100;
/** Metres; nearer than this is full volume. */
const NEAR = 2;
const FAR = 10;
const LEAST_GAIN = 0.35;
/** Smaller differences are not worth touching the sound for. */
const AUDIBLE = 0.01;

/** How loud somebody is at a distance: full when beside, and never silent within one room. */
export function crowdGain(distance: number): number {
  const share = Math.min(1, Math.max(0, (distance - NEAR) / (FAR - NEAR)));
  return 1 - (1 - LEAST_GAIN) * share;
}

export const refreshVoices = () => {
  const { peers, refreshUserAudio } = useVoiceStore.getState();
  for (const userId of new Set(Object.values(peers).map((peer) => peer.userId))) refreshUserAudio(userId);
};

/** Lets voices fade with the distance between people, until the returned function is called. */
export function startProximityVoice(session: LoungeRoomSession): () => void {
  let applied: ReadonlyMap<string, number> = new Map();

  function listen() {
    const { self } = session;
    const isSeated = typeof self?.seat === 'number';
    if (useVisitStore.getState().isSeated !== isSeated) useVisitStore.setState({ isSeated });

    const gains = new Map<string, number>();
    if (self) {
      for (const { userId, x, z } of session.avatars.values()) {
        gains.set(userId, crowdGain(Math.hypot(x - self.x, z - self.z)));
      }
    }
    const isSame =
      gains.size === applied.size &&
      [...gains].every(([userId, gain]) => Math.abs(gain - (applied.get(userId) ?? -1)) < AUDIBLE);
    if (isSame) return;
    applied = gains;
    setProximityVolumes(self ? session.channelId : null, gains);
    refreshVoices();
  }

  const timer = setInterval(listen, EVERY_MS);
  return () => {
    clearInterval(timer);
    setProximityVolumes(null, new Map());
    refreshVoices();
  };
}
