/*
 * Runs startClips against a small talk store and the real settings store, with the browser's
 * recorder and stream replaced by fakes. Each state change is followed by a look at what
 * useRunningClips holds.
 */
import { expect, test, vi } from 'vitest';
import { createStore } from 'zustand/vanilla';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { TalkState } from '../session/talkState';

class FakeRecorder extends EventTarget {
  static isTypeSupported = () => true;
  state = 'recording';
  start() {}
  stop() {
    this.state = 'inactive';
  }
}

test('clips outlive a repaired connection, and end when the person is no longer shown', async () => {
  vi.stubGlobal('MediaRecorder', FakeRecorder);
  class FakeStream extends EventTarget {
    /**
     * Both streams share this id, so the replacement is recognised by object identity and takes
     * over the same key.
     */
    id = 'screen';
    getTracks = () => [{ readyState: 'live' }];
    getVideoTracks = () => [];
  }
  vi.stubGlobal('MediaStream', FakeStream);
  const { startClips, useRunningClips } = await import('./runningClips');
  const first = new MediaStream();
  const talk = createStore<TalkState>()(
    () =>
      ({
        watchedScreenIds: ['screen'],
        screenStreams: { peer: first },
        peers: { peer: { userId: 'ben' } },
      }) as unknown as TalkState,
  );
  startClips(first, talk);
  const { screen: before } = useRunningClips.getState();

  // Subscribers run synchronously inside setState, so the new recorder is already registered on
  // the next line.
  talk.setState({ screenStreams: { peer: new MediaStream() } });
  const { screen: after } = useRunningClips.getState();
  expect(after).toBeDefined();
  expect(after).not.toBe(before);

  // Reaches the recorder through the settings subscription; the talk itself does not change.
  useSettingsStore.setState({ hiddenVideoUsers: ['ben'] });
  expect(useRunningClips.getState()).toEqual({});
});
