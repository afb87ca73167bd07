/*
 * Opens windows that load their content lazily beside a focused message field, and checks that the
 * field refuses input while the content is still on its way.
 */
import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentType } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { ChatToolsPanel } from '@/chat/feature';
import { useAuthStore } from '@/core/auth/authStore';
import { InviteToVoiceModal } from '@/voice/feature';
import { SoundboardButton } from '@/voice/soundboard/SoundboardButton';
import { useVoiceStore } from '@/voice/voiceStore';

// The loaded content is reduced to a word, whose appearance shows that loading has ended.
vi.mock('@/chat/tools/ChatToolsPanel', () => ({ ChatToolsPanel: () => 'Here' }));
vi.mock('@/voice/invites/InviteToVoiceModal', () => ({ InviteToVoiceModal: () => 'Here' }));
vi.mock('@/voice/soundboard/SoundboardPanel', () => ({ SoundboardPanel: () => 'Here' }));

afterEach(cleanup);

test.each([
  ['message search', ChatToolsPanel],
  ['invitation to voice', InviteToVoiceModal],
  ['soundboard', SoundboardButton],
])(
  'while the %s loads, what is searched there does not go into a half-written message',
  async (_, Opened) => {
    useAuthStore.setState({ user: { id: 'ada' } as never });
    useVoiceStore.setState({ serverId: 's1' });
    const Part = Opened as ComponentType;
    const page = (isOpen: boolean) => (
      <>
        <textarea />
        {isOpen && <Part />}
      </>
    );
    const { rerender } = render(page(false));
    const message = screen.getByRole('textbox');
    message.focus();
    rerender(page(true));
    // Only the soundboard has to be opened by a button; the other two load as soon as they are
    // rendered.
    const button = screen.queryByRole('button', { name: 'Soundboard' });
    if (button) fireEvent.click(button);
    // `fireEvent` returns false when a cancelable event was prevented. This has to run before the
    // first `await`, while the content is still missing.
    expect(fireEvent(message, createEvent('beforeinput', message, { cancelable: true }))).toBe(false);
    await screen.findByText('Here');
  },
);
