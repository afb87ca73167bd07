import { useRef, useState } from 'react';
import { failureText } from '@/core/api/failureText';
import type { VisitSession } from '@/rooms/session/visitSession';
import { linkVideos } from './linkVideos';

const SKIP_SECONDS = 10;

interface TvActionsOptions {
  session: VisitSession;
  onError: (text: string | null) => void;
  /** Somebody chose a video here, which is to be seen. */
  onLoaded: () => void;
}

/** What the television's controls do for everybody in the room. */
export function useTvActions({ session: { tv }, onError, onLoaded }: TvActionsOptions) {
  const [isBusy, setBusy] = useState(false);
  const isRunning = useRef(false);

  /** Gives whether it worked. */
  async function attempt(act: () => Promise<void>, fallback: string): Promise<boolean> {
    onError(null);
    try {
      await act();
      return true;
    } catch (error) {
      onError(failureText(error, fallback));
      return false;
    }
  }
  /** One at a time: a second press would undo the first, or do it twice. */
  async function control(act: () => Promise<void>, fallback = 'The TV action failed.') {
    if (isRunning.current) return;
    isRunning.current = true;
    setBusy(true);
    await attempt(act, fallback);
    isRunning.current = false;
    setBusy(false);
  }
  const inQueue = (act: () => Promise<void>) => void attempt(act, 'The TV queue action failed.');
  const skip = (seconds: number) =>
    control(() => tv.controlVideo('seek', null, seconds), 'Could not seek the video.');

  return {
    isBusy,
    play: (link: string, onPlaying: () => void) =>
      control(async () => {
        const { first, rest } = await linkVideos(link);
        await tv.controlVideo('load', first.videoId, first.position);
        onLoaded();
        onPlaying();
        if (rest.length > 0) await tv.queueAddMany(rest);
      }),
    togglePlaying: () => control(() => tv.controlVideo(tv.video?.playing ? 'pause' : 'play')),
    stop: () => control(() => tv.controlVideo('stop')),
    back: () => skip(-SKIP_SECONDS),
    forward: () => skip(SKIP_SECONDS),
    next: () => inQueue(() => tv.queueNext()),
    vote: (entryId: string) => inQueue(() => tv.queueVote(entryId)),
    remove: (entryId: string) => inQueue(() => tv.queueRemove(entryId)),
    add: (link: string) =>
      attempt(async () => {
        const { first, rest } = await linkVideos(link);
        await (rest.length > 0 ? tv.queueAddMany([first.videoId, ...rest]) : tv.queueAdd(first.videoId));
      }, 'Enter a YouTube link.'),
  };
}

export type TvActions = ReturnType<typeof useTvActions>;
