import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { UserPanel } from './UserPanel';

it('opens no microphone in a call when "Mute" is pressed for the voice channel beside it', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
  useVoiceStore.setState({ channelId: 'living-room', muted: false });
  useCallStore.setState({ status: 'active', muted: true });
  render(<UserPanel />);
  const muted = () => [useVoiceStore.getState().muted, useCallStore.getState().muted];
  fireEvent.click(screen.getByRole('button', { name: 'Mute' }));
  expect(muted()).toEqual([true, true]);
  fireEvent.click(screen.getByRole('button', { name: 'Unmute' }));
  expect(muted()).toEqual([false, false]);
});
