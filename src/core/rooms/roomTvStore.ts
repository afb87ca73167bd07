import { create } from 'zustand';

export interface RoomTv {
  /** Loads a video on the room's TV, for everyone in it. */
  play(videoId: string, startSeconds: number): Promise<void>;
  queue(videoId: string): Promise<void>;
}

/** The open 3D room publishes its TV here; there is none outside a room. */
export const useRoomTvStore = create<{ tv: RoomTv | null }>()(() => ({ tv: null }));
