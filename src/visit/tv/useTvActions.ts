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
  const underway = useRef(new Set<string>());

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
  /** The same for each entry by itself, as several may be voted for in a row. */
  async function inQueue(what: string, act: () => Promise<void>, fallback = 'The TV queue action failed.') {
    if (underway.current.has(what)) return false;
    underway.current.add(what);
    const isDone = await attempt(act, fallback);
    underway.current.delete(what);
    return isDone;
  }
  const skip = (seconds: number) =>
    control(() => tv.controlVideo('seek', null, seconds), 'Could not seek the video.');

  return {
    isBusy,
    play: (link: string, onPlaying: () => void) =>
      control(async () => {
        const { first, rest } = await linkVideos(link);
        await tv.controlVideo('load', first.videoId, first.position);
        onLoaded();
        // A refused queue leaves the link where it can be tried again.
        if (rest.length > 0) await tv.queueAddMany(rest);
        onPlaying();
      }),
    togglePlaying: () => control(() => tv.controlVideo(tv.video?.playing ? 'pause' : 'play')),
    stop: () => control(() => tv.controlVideo('stop')),
    back: () => skip(-SKIP_SECONDS),
    forward: () => skip(SKIP_SECONDS),
    next: () => void inQueue('next', () => tv.queueNext()),
    vote: (entryId: string) => void inQueue(`vote ${entryId}`, () => tv.queueVote(entryId)),
    remove: (entryId: string) => void inQueue(`remove ${entryId}`, () => tv.queueRemove(entryId)),
    add: (link: string) =>
      inQueue(
        `add ${link}`,
        async () => {
          const { first, rest } = await linkVideos(link);
          await (rest.length > 0 ? tv.queueAddMany([first.videoId, ...rest]) : tv.queueAdd(first.videoId));
        },
        'Enter a YouTube link.',
      ),
  };
}

export type TvActions = ReturnType<typeof useTvActions>;
