import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { ProfileCallButtons } from './ProfileCallButtons';

it('calls nobody once the profile has been closed', async () => {
  let answer = (_conversationId: string) => {};
  const opened = new Promise<string>((resolve) => {
    answer = resolve;
  });
  const startCall = vi.fn();
  const onCalled = vi.fn();
  useSocialStore.setState({ openDm: () => opened });
  useCallStore.setState({ startCall });
  const card = render(<ProfileCallButtons friend={{ id: 'ben' } as PersonSummary} onCalled={onCalled} />);
  fireEvent.click(screen.getByTitle('Start voice call'));
  card.unmount();
  answer('talk');
  await opened;
  await Promise.resolve();
  expect(startCall).not.toHaveBeenCalled();
  expect(onCalled).not.toHaveBeenCalled();
});
