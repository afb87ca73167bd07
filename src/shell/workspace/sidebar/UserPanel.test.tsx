import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { UserPanel } from './UserPanel';

it.each([
  ['Mute', 'muted', false, true],
  ['Mute', 'muted', true, false],
  ['Deafen', 'deafened', false, true],
  ['Deafen', 'deafened', true, false],
] as const)(
  'one talk of two being silent, "%s" is still to be done, and silences only the other',
  (name, flag, inVoice, inCall) => {
    vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
    useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
    useVoiceStore.setState({ channelId: 'v', muted: false, deafened: false, [flag]: inVoice });
    useCallStore.setState({ status: 'active', muted: false, deafened: false, [flag]: inCall });
    const { unmount } = render(<UserPanel />);
    fireEvent.click(screen.getByRole('button', { name }));
    expect([useVoiceStore.getState()[flag], useCallStore.getState()[flag]]).toEqual([true, true]);
    unmount();
  },
);
