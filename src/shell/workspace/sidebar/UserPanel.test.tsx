/*
 * Presses the panel's real buttons and reads the result from the voice and call stores. The first
 * cases have two talks at once, one of them already silent. The later ones play two windows with a
 * single store: what is written to storage is recorded, the store is set up as the other window,
 * and the entries are dispatched as storage events. The bare import of otherWindows runs that
 * module for its effects.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import '@/voice/otherWindows';
import { useVoiceStore } from '@/voice/voiceStore';
import { UserPanel } from './UserPanel';

// Each row holds the presses, the flag to check, and its value at the start in voice and in the
// call. Rows with "Deafen" that check "muted" need a third press, because undeafening leaves the
// microphone off.
it.each([
  [['Mute', 'Unmute'], 'muted', false, true],
  [['Mute', 'Unmute'], 'muted', true, false],
  [['Deafen', 'Undeafen', 'Unmute'], 'muted', false, true],
  [['Deafen', 'Undeafen', 'Unmute'], 'muted', true, false],
  [['Deafen', 'Undeafen'], 'deafened', false, true],
  [['Deafen', 'Undeafen'], 'deafened', true, false],
] as const)(
  'one talk of two being silent, the first of %j is still to be done, and the last leaves that one silent',
  (presses, flag, inVoice, inCall) => {
    vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
    useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
    // The computed key stands last and so overrides the false before it.
    useVoiceStore.setState({ channelId: 'v', muted: false, deafened: false, [flag]: inVoice });
    useCallStore.setState({ status: 'active', muted: false, deafened: false, [flag]: inCall });
    const { unmount } = render(<UserPanel />);
    const flags = () => [useVoiceStore.getState()[flag], useCallStore.getState()[flag]];
    // The button is looked up only when the press runs, since "Unmute" does not exist until "Mute"
    // has been pressed.
    const [first, ...rest] = presses.map((name) => () => {
      fireEvent.click(screen.getByRole('button', { name }));
    });
    first?.();
    expect(flags()).toEqual([true, true]);
    for (const press of rest) press();
    expect(flags()).toEqual([inVoice, inCall]);
    // The same after the other talk was silenced by a button of its own.
    const other = (inVoice ? useCallStore : useVoiceStore).getState();
    // The talk that was heard at first is now silenced past the panel. It runs in act so that the
    // panel has its new label before the next press looks for it.
    act(flag === 'muted' ? other.toggleMute : other.toggleDeafen);
    rest.at(-1)?.();
    expect(flags()).toEqual([inVoice, inCall]);
    unmount();
  },
);

// The last column is the value of muted after each replayed entry, so it also fixes how many
// entries the presses may write.
it.each([
  [['Mute', 'Unmute'], false, [true, false]],
  // Whoever muted themselves in there is not heard by a press elsewhere.
  [['Mute', 'Unmute'], true, [true, true]],
  [['Deafen', 'Undeafen', 'Unmute'], false, [true, true, false]],
])('%j in one window counts in the talk of another, where muted was %s', (presses, muted, expected) => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
  useCallStore.setState({ status: 'idle' });
  useVoiceStore.setState({ channelId: null, muted: false, deafened: false });
  const written = vi.spyOn(Storage.prototype, 'setItem');
  const { unmount } = render(<UserPanel />);
  for (const name of presses) fireEvent.click(screen.getByRole('button', { name }));
  unmount();

  useVoiceStore.setState({ channelId: 'v', muted, deafened: false });
  // Browsers send storage events only to the other windows, never to the one that wrote, so they
  // are dispatched by hand.
  const heard = written.mock.calls.map(([key, newValue]) => {
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
    return useVoiceStore.getState().muted;
  });
  expect(heard).toEqual(expected);
  written.mockRestore();
});

// Unmuting happens inside a talk here, and the replay meets a store without one, which has to
// follow.
it('whoever is heard in one window is shown as muted in none that has no talk', () => {
  const written = vi.spyOn(Storage.prototype, 'setItem');
  useVoiceStore.setState({ channelId: 'v', muted: true });
  useVoiceStore.getState().toggleMute();

  useVoiceStore.setState({ channelId: null, muted: true });
  for (const [key, newValue] of written.mock.calls)
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  expect(useVoiceStore.getState().muted).toBe(false);
  written.mockRestore();
});
