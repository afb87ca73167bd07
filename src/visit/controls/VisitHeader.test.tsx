/*
 * Checks that the header tells a call that has ended from one that is still connecting.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useVoiceStore } from '@/voice/voiceStore';
import type { VisitProps } from '../Visit';
import { VisitHeader } from './VisitHeader';

test('whoever has disconnected, and stays to save their Den, is not told that it connects', () => {
  useVoiceStore.setState({ channelId: 'ada' });
  render(<VisitHeader {...({ channelId: 'ada', channelName: 'My Room', roomTheme: 'Den' } as VisitProps)} />);
  expect(screen.getByText('My Room · Connecting')).toBeTruthy();
  // Null is not `ada`, so the header counts as left, although the list of people is as empty as
  // before.
  act(() => useVoiceStore.setState({ channelId: null }));
  expect(screen.getByText('My Room · Disconnected')).toBeTruthy();
});
