/*
 * Turns a music bot's state into buttons whose presses go to the music store as actions for that
 * channel. Nothing is changed locally: pause and resume swap only when a new state arrives through
 * the prop.
 */
import { Pause, Play, SkipForward, Square, X } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import type { MusicAction, MusicState } from '@/core/wire/voice';
import { useMusicStore } from '../musicStore';

/** The controls of a channel's music bot. */
export function MusicButtons({ music: { channelId, current, paused } }: { music: MusicState }) {
  // Returns a handler for one action, so calling it during render sends nothing.
  const control = (action: MusicAction) => () => useMusicStore.getState().control(channelId, action);
  return (
    <>
      {paused ? (
        <IconButton size="s" label="Resume" icon={<Play />} onClick={control('resume')} />
      ) : (
        <IconButton size="s" label="Pause" icon={<Pause />} onClick={control('pause')} />
      )}
      <IconButton
        size="s"
        label="Skip"
        icon={<SkipForward />}
        data-once={current?.title ?? ''}
        onClick={control('skip')}
      />
      <IconButton size="s" label="Stop & clear" icon={<Square />} onClick={control('stop')} />
      <IconButton size="s" label="Disconnect bot" icon={<X />} onClick={control('leave')} />
    </>
  );
}
