import { useEffect, useRef } from 'react';
import { API_BASE_URL } from '@/core/config';
import type { VisitScene } from '@/rooms/scene/visitScene';
import type { VisitSession } from '@/rooms/session/visitSession';
import { useVisitStore } from '../visitStore';
import { createRoomTvPlayer, type RoomTvPlayer } from './createRoomTvPlayer';

interface TvPlayerOptions {
  session: VisitSession;
  scene: VisitScene | null;
  /** Null while the television shows no video here. */
  videoId: string | null;
  /** 0 to 100, as heard from where the person is. */
  volume: number;
  muted: boolean;
  captions: boolean;
  /** Another number makes a new player. */
  attempt: number;
  onError: (text: string) => void;
  onBlocked: () => void;
}

/** Plays the room's video on the television of the scene, in step with everybody else. */
export function useTvPlayer(options: TvPlayerOptions) {
  const { session, scene, videoId, volume, muted, captions, attempt } = options;
  const player = useRef<RoomTvPlayer>(null);
  const latest = useRef(options);
  latest.current = options;

  // Another attempt needs another player.
  useEffect(() => {
    if (!scene || !videoId) return;
    const current = createRoomTvPlayer({
      pageUrl: `${API_BASE_URL}/lounge/player`,
      onSurface: scene.setVideoElement,
      onError: (text) => latest.current.onError(text),
      onBlocked: () => latest.current.onBlocked(),
      onEnded() {
        const { video } = session.tv;
        // Everybody's player tells the same end: all but the first come too late, which is no failure.
        if (video) session.tv.queueNext(video.revision).catch(() => undefined);
      },
    });
    player.current = current;
    current.audio(latest.current.volume, latest.current.muted);
    current.cc(latest.current.captions);
    const show = ({ video } = useVisitStore.getState()) => {
      if (video?.videoId === videoId) current.update(video);
    };
    show();
    const stopFollowing = useVisitStore.subscribe(
      (state, before) => state.video !== before.video && show(state),
    );
    return () => {
      stopFollowing();
      current.dispose();
      player.current = null;
    };
  }, [session, scene, videoId, attempt]);

  useEffect(() => player.current?.audio(volume, muted), [volume, muted]);
  useEffect(() => player.current?.cc(captions), [captions]);
  return player;
}
