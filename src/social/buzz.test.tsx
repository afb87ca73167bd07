/*
 * Checks that the toast and the button share one cooling time for each conversation, and that
 * pressing the toast does not move the focus.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useChatStore } from '@/core/chat/chatStore';
import { getHubConnection } from '@/core/hub/hub';
import type { PersonSummary } from '@/core/wire/people';
import { BuzzToast } from './BuzzToast';
import { useBuzzStore } from './buzzStore';
import { BuzzButton } from './conversation/BuzzButton';

afterEach(cleanup);

test('nobody buzzes the same person again before that is possible, from wherever', () => {
  // The clock has to be replaced before the first press, or the cooling would run on real time.
  vi.useFakeTimers();
  const invoke = vi.spyOn(getHubConnection(), 'invoke').mockResolvedValue(undefined);
  useChatStore.setState({ connected: true });
  const from = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  // Returns how often the hub has been called in total, so an unchanged number means that the
  // press sent nothing.
  const press = (name: RegExp, conversationId = 'ben') => {
    // One has been elsewhere since.
    cleanup();
    useBuzzStore.setState({ incoming: { from, conversationId } });
    render(
      <>
        <BuzzToast />
        <BuzzButton conversationId={conversationId} />
      </>,
    );
    fireEvent.click(screen.getByRole('button', { name }));
    return invoke.mock.calls.length;
  };
  // Ben cools after the first press, so the count stays at 1 from either place. Cleo has a cooling
  // of her own and makes it 2, and after three seconds Ben can be buzzed again, which makes it 3.
  expect(press(/^Buzz —/)).toBe(1);
  expect(press(/^Buzz —/)).toBe(1);
  expect(press(/Buzz back/)).toBe(1);
  expect(press(/^Buzz —/, 'cleo')).toBe(2);
  act(() => vi.advanceTimersByTime(3000));
  expect(press(/Buzz back/)).toBe(3);
  vi.useRealTimers();
});

test('pressing the words of a buzz takes the keyboard from nobody', () => {
  const from = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  useBuzzStore.setState({ incoming: { from, conversationId: 'ben' } });
  render(<BuzzToast />);
  // False means that the default action was prevented, which for a mouse press is moving the
  // focus.
  expect(fireEvent.mouseDown(screen.getByText(/waiting for you/))).toBe(false);
});
