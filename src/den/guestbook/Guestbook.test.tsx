/*
 * Renders the guestbook with the api calls spied on. One test closes and reopens the panel to see
 * that a draft is kept; the other changes the list between two taps at the same spot.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { Guestbook } from './Guestbook';

afterEach(cleanup);

test('a note that outlives the panel keeps the gift that was chosen with it', () => {
  vi.spyOn(api, 'denNotes').mockResolvedValue({ notes: [], canModerate: false });
  const open = () => render(<Guestbook ownerId="ben" version={0} onClose={() => {}} />);
  open();
  fireEvent.change(screen.getByLabelText('Note'), { target: { value: 'For the sofa' } });
  fireEvent.click(screen.getByText('🌹'));
  // Unmounts the panel, so anything kept in its component state is gone by the next open().
  cleanup();
  open();
  expect(screen.getByLabelText('Note')).toHaveProperty('value', 'For the sofa');
  expect(screen.getByText('🌹').ariaPressed).toBe('true');
});

test('a slow second tap on "Remove entry" does not remove the next note', async () => {
  const notes = ['Soup', 'Tea'].map((text) => ({
    id: text,
    text,
    gift: null,
    authorName: 'Ada',
    mine: true,
  }));
  const load = vi.spyOn(api, 'denNotes').mockResolvedValue({ notes, canModerate: true } as never);
  const remove = vi.spyOn(api, 'deleteDenNote').mockResolvedValue(undefined as never);
  const book = (version: number) => <Guestbook ownerId="cleo" version={version} onClose={() => {}} />;
  const { rerender } = render(book(0));
  // Where no test before has pressed.
  const place = { detail: 1, clientX: 300 };
  // The button is looked up anew on each tap: once Soup has gone, the first one belongs to Tea.
  const tap = () => fireEvent.click(screen.getAllByLabelText('Remove entry')[0] as Element, place);
  await screen.findByText(/Soup/);
  tap();
  // The server's list now lacks Soup, and the higher version makes the book load it.
  load.mockResolvedValue({ notes: notes.slice(1), canModerate: true } as never);
  rerender(book(1));
  await waitFor(() => expect(screen.queryByText(/Soup/)).toBeNull());
  // This one lands on Tea's button, but right after the list has moved up under it, so it must not
  // count.
  tap();
  expect(remove).toHaveBeenCalledOnce();
  // The same tap once more is meant for Tea and goes through.
  tap();
  expect(remove).toHaveBeenLastCalledWith('cleo', 'Tea');
});
