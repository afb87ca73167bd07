/*
 * Checks that the choices in the user menu, and settings written by another window, reach the
 * audio players. The Audio constructor is replaced by one that records its players, and a remote
 * media session is fed one voice and one screen stream. After each change the test compares which
 * of the two players can be heard. The streams arrive voice first, so the first entry is the voice
 * and the second the screen.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { SETTINGS_KEY } from '@/core/settings/settingsRecord';
import { DEFAULT_SETTINGS, type UserSettings } from '@/core/settings/userSettings';
import { createRemoteMedia } from '../session/remoteMedia';
import type { TalkRules } from '../session/talkRules';
import { useVoiceStore } from '../voiceStore';
import { UserMenu } from './UserMenu';

it('whoever disables the video of a person hears their voice, not their screen, and another window mutes both', () => {
  const players: HTMLAudioElement[] = [];
  const OriginalAudio = Audio;
  // A plain function and not an arrow, since it is called with new; the player it returns takes
  // the place of the new instance.
  vi.stubGlobal('Audio', function openPlayer() {
    const player = Object.assign(new OriginalAudio(), {
      play: async () => undefined,
      pause: () => undefined,
    });
    players.push(player);
    return player;
  });
  useVoiceStore.setState({ peers: { 1: { userId: 'ben', muted: false, deafened: false, speaking: false } } });
  const media = createRemoteMedia({
    store: useVoiceStore,
    voiceGain: (_: string, volume = 1) => volume,
    screenGain: (volume = 1) => volume,
  } as unknown as TalkRules);
  for (const id of ['voice', 'screen']) {
    const stream = { id, addEventListener: () => undefined } as unknown as MediaStream;
    media.trackArrived('1', { kind: 'audio' } as MediaStreamTrack, stream);
  }
  media.setWatched('screen', true);
  // A player is silent if it is muted or if its volume is 0, so either way of silencing it counts.
  const heard = () => players.map(({ muted, volume }) => !muted && volume > 0);
  expect(heard()).toEqual([true, true]);

  const target = { x: 0, y: 0, userId: 'ben', name: 'Ben' };
  const { unmount } = render(
    <UserMenu target={target} onClose={vi.fn()} setUserVolume={vi.fn()} refreshUserAudio={media.refresh} />,
  );
  const disable = screen.getByRole('button', { name: 'Disable Video' });
  fireEvent.click(disable);
  expect(heard()).toEqual([true, false]);
  fireEvent.click(disable);
  expect(heard()).toEqual([true, true]);
  unmount();

  // A browser fires the storage event only in the other windows, so sending it by hand plays the
  // part of such a window. Each call starts from the defaults, and nothing of the one before is
  // left.
  const setInOtherWindow = (settings: Partial<UserSettings>) => {
    const newValue = JSON.stringify({ ...DEFAULT_SETTINGS, ...settings });
    dispatchEvent(new StorageEvent('storage', { key: SETTINGS_KEY, newValue }));
  };
  // The screen's sound has a volume key of its own, so 0 under "ben" silences the voice alone.
  setInOtherWindow({ userVolumes: { ben: 0 } });
  expect(heard()).toEqual([false, true]);
  setInOtherWindow({ mutedUsers: ['ben'] });
  expect(heard()).toEqual([false, false]);
  setInOtherWindow({});
  expect(heard()).toEqual([true, true]);
});
