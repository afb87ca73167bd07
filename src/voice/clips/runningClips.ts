import { create, type StoreApi } from 'zustand';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { withEntry, withoutEntry } from '@/core/state/records';
import type { TalkState } from '../session/talkState';
import { keepInView } from '../trackInView';
import { type ClipRecorder, createClipRecorder } from './clipRecorder';

/** What is kept of shared screens, by their stream's id. */
export const useRunningClips = create<Record<string, ClipRecorder>>()(() => ({}));

export type ClippedTalk = Pick<StoreApi<TalkState>, 'getState' | 'subscribe'>;

/** Keeps the last moments of a screen for as long as the person watches it, whichever view is open meanwhile. */
export function startClips(stream: MediaStream, talk: ClippedTalk): void {
  const { setState: set } = useRunningClips;
  const recorder = createClipRecorder(stream);
  // Pictures that nobody sees would not even be sent.
  const release = keepInView(stream);

  function look(): void {
    const { watchedScreenIds, screenStreams, peers } = talk.getState();
    const [peerId, current] = Object.entries(screenStreams).find(([, { id }]) => id === stream.id) ?? [];
    const isHidden = useSettingsStore.getState().hiddenVideoUsers.includes(peers[peerId ?? '']?.userId ?? '');
    const isWatched = watchedScreenIds.includes(stream.id) && !isHidden;
    if (isWatched && current === stream) return;
    for (const stop of stops) stop();
    recorder.stop();
    release();
    set((running) => withoutEntry(running, stream.id), true);
    // A repaired connection brings the same screen in another stream.
    if (isWatched && current) startClips(current, talk);
  }
  const stops = [talk.subscribe(look), useSettingsStore.subscribe(look)];
  set((running) => withEntry(running, stream.id, recorder), true);
}
