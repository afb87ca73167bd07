import { create } from 'zustand';

interface ChannelMusic {
  current: { title: string } | null;
  paused: boolean;
}

interface MusicState {
  /** Channel id to what its music bot is doing. */
  byChannel: Record<string, ChannelMusic>;
  /** Attaches the music hub handlers, once per page. */
  initEvents(): void;
}

/** The music bot of voice channels; silent until voice exists. */
export const useMusicStore = create<MusicState>()(() => ({ byChannel: {}, initEvents: () => {} }));
