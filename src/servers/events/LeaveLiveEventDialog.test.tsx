/*
 * Checks when the dialog withdraws by itself. Each case renders it for a person in the event's
 * channel, makes one thing happen and counts the calls of `onCancel`.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { ServerEvent } from '@/core/wire/events';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { CallRingModal } from '@/voice/ring/CallRingModal';
import { useVoiceStore } from '@/voice/voiceStore';
import { LeaveLiveEventDialog } from './LeaveLiveEventDialog';

afterEach(cleanup);

const leave = () => useVoiceStore.setState({ channelId: null });

function takeCall() {
  const other = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const { unmount } = render(<CallRingModal />);
  // Set before the unmount, so that the ring window goes away with the call taken, not still
  // ringing.
  useCallStore.setState({ status: 'active' });
  unmount();
}

it.each([
  ['goes when another device takes the talk over', () => act(leave), 1],
  [
    'stays for whoever leaves, until the event has ended',
    () => fireEvent.click(screen.getByText('End Event & Leave')),
    0,
  ],
  ['stays for whoever takes a call, which the channel would hear', takeCall, 0],
])('%s', (_what, happen, times) => {
  // Must come before the render: the dialog's effect also runs on mount and would cancel at once
  // in another channel.
  useVoiceStore.setState({ channelId: 'sofa' });
  const event = {
    id: 'film',
    name: 'Film',
    channelId: 'sofa',
    status: 'Active',
    startTime: '2026-03-14T20:00:00Z',
  } as ServerEvent;
  const onCancel = vi.fn();
  // Leaves at once but never settles, so the dialog stays busy and its effect holds back
  // `onCancel`.
  const onEndAndLeave = () => {
    leave();
    return new Promise<void>(() => {});
  };
  render(<LeaveLiveEventDialog {...{ event, onCancel, onEndAndLeave }} onLeaveOnly={leave} />);
  happen();
  expect(onCancel).toHaveBeenCalledTimes(times);
});
