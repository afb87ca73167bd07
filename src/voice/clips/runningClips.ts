import { create, type StoreApi } from 'zustand';
import { withEntry, withoutEntry } from '@/core/state/records';
import type { TalkState } from '../session/talkState';
import { keepInView } from '../trackInView';
import { type ClipRecorder, createClipRecorder } from './clipRecorder';

/** What is kept of shared screens, by their stream's id. */
export const useRunningClips = create<Record<string, ClipRecorder>>()(() => ({}));

/** Keeps the last moments of a screen for as long as the person watches it, whichever view is open meanwhile. */
export function startClips(stream: MediaStream, talk: Pick<StoreApi<TalkState>, 'subscribe'>): void {
  const { setState: set } = useRunningClips;
  const recorder = createClipRecorder(stream);
  // Pictures that nobody sees would not even be sent.
  const release = keepInView(stream);

  const stopFollowing = talk.subscribe(({ watchedScreenIds, screenStreams }) => {
    if (watchedScreenIds.includes(stream.id) && Object.values(screenStreams).includes(stream)) return;
    stopFollowing();
    recorder.stop();
    release();
    set((running) => withoutEntry(running, stream.id), true);
  });
  set((running) => withEntry(running, stream.id, recorder), true);
}
