import { create } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import type { MusicAction, MusicState } from '@/core/wire/voice';
import { followPlayTime } from './musicPlayTime';
import { tellHub, tellHubOnce } from './session/hubTalk';
import { useVoiceStore } from './voiceStore';

interface MusicStore {
  /** Channel id to what its music bot is doing; a bot that is gone has no entry. */
  byChannel: Record<string, MusicState>;
  /** Channel id to the bot's last complaint and when it came. */
  errors: Record<string, { message: string; at: number }>;
  /** How often the person has stopped music, which also goes for what is still being queued. */
  stops: number;
  /** What comes of it arrives as a new state or as an error. */
  control(channelId: string, action: MusicAction): void;
}

/** The music bots of voice channels and Dens, as the server reports them. */
export const useMusicStore = create<MusicStore>()(() => ({
  byChannel: {},
  errors: {},
  stops: 0,

  control(channelId, action) {
    if (action === 'stop' || action === 'leave') set(({ stops }) => ({ stops: stops + 1 }));
    void tellHubOnce('MusicControl', channelId, action);
  },
}));

const { setState: set } = useMusicStore;

addLiveFeature({
  attach(hub) {
    hub.on('MusicStateChanged', ({ queue = [], ...state }) => {
      const music = { ...state, queue };
      followPlayTime(music);
      const isGone = !music.active && !music.current && queue.length === 0;
      set(({ byChannel: { [music.channelId]: _, ...others } }) => ({
        byChannel: isGone ? others : { ...others, [music.channelId]: music },
      }));
    });
    hub.on('MusicError', ({ channelId, message }) =>
      set(({ errors }) => ({ errors: { ...errors, [channelId]: { message, at: Date.now() } } })),
    );
  },
  catchUp() {
    const { channelId } = useVoiceStore.getState();
    if (channelId) void tellHub('RequestMusicState', channelId);
  },
});
