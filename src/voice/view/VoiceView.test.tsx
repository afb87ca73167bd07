/*
 * Checks the voice view from the outside, by key presses and clicks on what it renders. The stores
 * are real: each test sets the state that puts the person inside the channel or on the way in, and
 * replaces single store actions by spies where it needs them. State set in one test stays for the
 * next, so each sets the voice fields it depends on.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useRoomStore } from '@/core/rooms/roomStore';
import type { PersonSummary } from '@/core/wire/people';
import type { Channel } from '@/core/wire/servers';
import { VoiceDock } from '../dock/VoiceDock';
import { useVoiceStore } from '../voiceStore';
import { VoiceView } from './VoiceView';

afterEach(cleanup);

const none = () => undefined;
const SOFA = {
  channel: { id: 'sofa', name: 'Sofa' } as Channel,
  currentUser: { id: 'ada' } as PersonSummary,
  usersById: new Map(),
  botIds: new Set<string>(),
  onLeave: none,
  onInvite: none,
  onMenu: none,
};

it('starts no camera for whoever types on the way into the 3D room', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  const toggleCamera = vi.fn(async () => undefined);
  useVoiceStore.setState({ channelId: 'sofa', connecting: false, toggleCamera });
  // This alone makes the view leave its shortcuts off, although the person is already inside the
  // channel.
  useRoomStore.setState({ autoEnterChannelId: 'sofa' });
  render(<VoiceView {...SOFA} />);
  vi.useFakeTimers();
  const type = () => {
    fireEvent.keyDown(screen.getByLabelText('Voice channel Sofa'), { key: 'v' });
    // Runs whatever the key press may have put off, so that a delayed toggle could not slip past
    // the check that follows.
    vi.runOnlyPendingTimers();
  };
  type();
  expect(toggleCamera).not.toHaveBeenCalled();
  // `act` lets the view redraw with its shortcuts on before the next key arrives.
  act(() => useRoomStore.setState({ autoEnterChannelId: null }));
  type();
  expect(toggleCamera).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('mutes by its key while it still connects', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  const toggleMute = vi.fn();
  // While connecting, the view binds only the key for muting; those for camera and screen wait
  // until the person is inside.
  useVoiceStore.setState({ channelId: 'sofa', connecting: true, toggleMute });
  render(<VoiceView {...SOFA} />);
  fireEvent.keyDown(screen.getByLabelText('Voice channel Sofa'), { key: 'm' });
  expect(toggleMute).toHaveBeenCalledOnce();
});

it.each([
  ['its view', 'Send', <VoiceView key="view" {...SOFA} />],
  ['the dock', 'Mute channel', <VoiceDock key="dock" onOpen={none} />],
])('the slow second tap on "Disconnect" in %s does not press "%s" below', (_, below, place) => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  useVoiceStore.setState({ channelId: 'sofa', connecting: false });
  const press = vi.fn();
  const { rerender } = render(place);
  fireEvent.click(screen.getByRole('button', { name: /^Disconnect/ }), { detail: 1 });
  // The new button shares nothing with the old one, so the second click has to be stopped outside
  // both.
  rerender(<button type="button" aria-label={below} onClick={press} />);
  fireEvent.click(screen.getByLabelText(below), { detail: 1 });
  expect(press).not.toHaveBeenCalled();
});
