/*
 * Renders the gate with knockAtDen mocked, so that no hub is needed and a test plays the owner's
 * answer by calling the onChange which the gate handed over. The other input is real: the voice
 * and call stores and the page events, which the tests change around the render. What counts is
 * whether onClose runs, which event goes out, or whether the visitor ends up muted.
 */
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import type { VoiceState } from '@/voice/voiceState';
import { useVoiceStore } from '@/voice/voiceStore';
import { DenEntryGate } from './DenEntryGate';

/**
 * Hoisted, since vi.mock moves above the imports and its factory needs this. It returns undefined,
 * which React takes as an effect without a cleanup.
 */
const knock = vi.hoisted(() => vi.fn());
vi.mock('./knockAtDen', () => ({ knockAtDen: knock }));

test('whoever goes to talk elsewhere, be it on another device, no longer waits at the door', () => {
  const onClose = vi.fn();
  const voice = (change: Partial<VoiceState>) => act(() => useVoiceStore.setState(change));
  useAuthStore.setState({ user: { id: 'ben' } as CurrentUser });
  voice({ channelId: 'kitchen', presence: { kitchen: ['ben'] } });
  render(
    <DenEntryGate ownerId="ada" ownerName="Ada" onClose={onClose}>
      The room
    </DenEntryGate>,
  );
  // News of who is in voice counts only once a request exists, so one has to be pending first.
  act(() => knock.mock.lastCall?.[1].onChange({ status: 'pending' }));
  // The server hears of it later.
  voice({ channelId: null });
  // Ben is still listed in the kitchen that he has just left, and then drops out of it. Neither is
  // a move to another place.
  voice({ presence: { kitchen: ['ben', 'cleo'] } });
  voice({ presence: { kitchen: ['cleo'] } });
  expect(onClose).not.toHaveBeenCalled();
  voice({ presence: { pier: ['ben'] } });
  expect(onClose).toHaveBeenCalledOnce();
  // The mocked onClose leaves the gate mounted, so joining on this device calls it a second time.
  voice({ channelId: 'attic' });
  expect(onClose).toHaveBeenCalledTimes(2);
});

test('a voice message and a film behind the door end as one knocks, not when the owner answers', () => {
  const end = vi.fn();
  const stopListening = onPageEvent('velmora:talk-begins', end);
  render(
    <DenEntryGate ownerId="ada" ownerName="Ada" onClose={vi.fn()}>
      The room
    </DenEntryGate>,
  );
  // No answer has been played yet: mounting alone sends the event.
  expect(end).toHaveBeenCalledExactlyOnceWith('left');
  stopListening();
});

test.each([
  ['while they wait', true],
  ['before they knock', false],
])('whoever takes a call %s is let in muted: %s', (_, isWaiting) => {
  const takeCall = () => {
    useCallStore.setState({ status: 'active' });
    sendPageEvent('velmora:talk-begins', 'call');
  };
  useVoiceStore.setState({ channelId: null, muted: false });
  if (!isWaiting) takeCall();
  render(
    <DenEntryGate ownerId="ada" ownerName="Ada" onClose={vi.fn()}>
      The room
    </DenEntryGate>,
  );
  // The gate hears only calls that begin after it has mounted. One taken before is active as well,
  // but leaves the visitor unmuted.
  if (isWaiting) takeCall();
  act(() => knock.mock.lastCall?.[1].onChange({ status: 'approved' }));
  expect(useVoiceStore.getState().muted).toBe(isWaiting);
});
