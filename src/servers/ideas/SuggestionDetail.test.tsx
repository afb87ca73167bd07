/*
 * Covers the moderator's note in the detail window when others act at the same time: a changed
 * status, a note written by someone else, and an idea deleted in the middle of writing. The store
 * is real, with single actions or API calls replaced, so each test sets the state it depends on.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { usePageNotices } from '@/core/notifications/pageNotices';
import type { Suggestion } from '@/core/wire/suggestions';
import { SuggestionDetail } from './SuggestionDetail';
import { useSuggestionsStore } from './suggestionsStore';

afterEach(cleanup);

test('a note leaves the status to whoever has just changed it, also once another one was looked at', async () => {
  const setStatus = vi.fn(async () => undefined);
  useSuggestionsStore.setState({ setStatus });
  const idea = { id: 'i1', title: 'Board games night', images: [], createdAt: '2026-12-01T10:00:00Z' };
  // Rendering again with another status plays the part of a change made by someone else.
  const detail = (status: number) => (
    <SuggestionDetail
      idea={{ ...idea, status } as unknown as Suggestion}
      isOwn={false}
      canModerate
      onRemove={vi.fn()}
      onClose={vi.fn()}
    />
  );
  const { rerender } = render(detail(0));
  const choose = (value: string) => fireEvent.change(screen.getByLabelText('Status'), { target: { value } });
  // Picks 2 and goes back to 0, the idea's own status, which must leave no status edit behind.
  for (const status of [2, 0]) choose(String(status));
  rerender(detail(3));
  fireEvent.change(screen.getByLabelText('Status note'), { target: { value: 'Soon.' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  // The change holds the note alone; a `status` in it would undo the 3 that came in meanwhile.
  await vi.waitFor(() =>
    expect(setStatus).toHaveBeenCalledWith(expect.anything(), { note: 'Soon.' }, expect.anything()),
  );
});

test('a note that another moderator has written meanwhile is not replaced unseen', async () => {
  const createdAt = '2026-12-01T10:00:00Z';
  const idea = { id: 'i1', title: 'Board games night', images: [], status: 0, createdAt };
  // The list from the server has a note that the rendered idea lacks.
  const items = [{ ...idea, statusNote: 'On Friday.' }];
  vi.spyOn(api, 'suggestions').mockResolvedValue({ items } as never);
  const send = vi.spyOn(api, 'setSuggestionStatus').mockResolvedValue(undefined);
  // Brings back the real `setStatus`, which the test above replaced, so that its check runs
  // against the API spies.
  useSuggestionsStore.setState(useSuggestionsStore.getInitialState());
  render(
    <SuggestionDetail idea={idea as never} isOwn={false} canModerate onRemove={vi.fn()} onClose={vi.fn()} />,
  );
  fireEvent.change(screen.getByLabelText('Status note'), { target: { value: 'Soon.' } });
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText(/changed elsewhere/);
  expect(send).not.toHaveBeenCalled();
  // The refusal has made the other note known, so saving once more is a deliberate replacement and
  // goes through.
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  await vi.waitFor(() => expect(send).toHaveBeenCalledWith('i1', 0, 'Soon.'));
});

// Each row gives the name, whether the person is being asked about the deletion, and the notices
// expected afterwards.
test.each([
  ['others delete', false, ['You were writing: “Soon.”']],
  ['one deletes oneself', true, []],
])('a half-written note to an idea that %s', async (_, asksRemoval, told) => {
  const idea = {
    id: 'i1',
    title: 'Board games night',
    images: [],
    status: 0,
    createdAt: '2026-12-01T10:00:00Z',
  };
  useSuggestionsStore.setState({ items: [idea as never] });
  usePageNotices.setState({ notices: [] });
  const detail = {
    idea: idea as never,
    isOwn: false,
    canModerate: true,
    onRemove: vi.fn(),
    onClose: vi.fn(),
  };
  const { unmount } = render(<SuggestionDetail {...detail} asksRemoval={asksRemoval} />);
  fireEvent.change(screen.getByLabelText('Status note'), { target: { value: 'Soon.' } });
  // The idea has to leave the store before the unmount, since that is where the window looks to
  // tell whether the note is lost.
  useSuggestionsStore.setState({ items: [] });
  unmount();
  // Lets work queued as a microtask by the unmount finish before the notices are read.
  await Promise.resolve();
  expect(usePageNotices.getState().notices.map(({ body }) => body)).toEqual(told);
});
