import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { UserPanel } from './UserPanel';

it.each([
  ['Mute', 'muted', false, true],
  ['Unmute', 'muted', true, false],
  ['Deafen', 'deafened', false, true],
  ['Undeafen', 'deafened', true, false],
] as const)(
  '"%s" never does the opposite in a call where it is so already',
  (name, flag, inVoice, inCall) => {
    vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
    useAuthStore.setState({ user: { id: 'ada', displayName: 'Ada' } as CurrentUser });
    useVoiceStore.setState({ channelId: 'v', muted: false, deafened: false, [flag]: inVoice });
    useCallStore.setState({ status: 'active', muted: false, deafened: false, [flag]: inCall });
    const { unmount } = render(<UserPanel />);
    fireEvent.click(screen.getByRole('button', { name }));
    expect([useVoiceStore.getState()[flag], useCallStore.getState()[flag]]).toEqual([inCall, inCall]);
    unmount();
  },
);
