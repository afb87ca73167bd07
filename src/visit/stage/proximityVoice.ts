import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenLayout } from '@/core/wire/den';
import type { VisitSession } from '@/rooms/session/visitSession';
import { setProximityVolumes } from '@/voice/audio/proximity';
import { isBot } from '@/voice/session/isBot';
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

const refreshVoices = () => {
  const { peers, refreshUserAudio } = useVoiceStore.getState();
  for (const userId of new Set(Object.values(peers).map((peer) => peer.userId))) refreshUserAudio(userId);
};

/** Music of a Den comes from its record player, and can be left behind. */
export const musicGain = (distance: number): number =>
  Math.max(0.06, (1 - Math.min(1, Math.max(0, (distance - NEAR) / 14))) ** 2);

/** Bots in the channel who aren't in the room; at a Den's record player, if it has one. */
function addMusic(gains: Map<string, number>, { items }: DenLayout, { x, z }: FloorPoint): void {
  const player = items.find(({ type }) => type === 'recordPlayer');
  if (!player) return;
  const gain = musicGain(Math.hypot(x - player.x, z - player.z));
  for (const [connectionId, { userId }] of Object.entries(useVoiceStore.getState().peers)) {
    if (isBot(connectionId) && !gains.has(userId)) gains.set(userId, gain);
  }
}

/** Lets voices fade with the distance between people, until the returned function is called. */
export function startProximityVoice(session: VisitSession, denNow: () => DenLayout | null): () => void {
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
      const den = denNow();
      if (den) addMusic(gains, den, self);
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
