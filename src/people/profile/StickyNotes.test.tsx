/*
 * Checks the draft of a sticky note: which colour it comes back with, and what stays in the field
 * once a note is added. The mocked api answers at once in the first test and on demand in the
 * second.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { ProfileExtras } from '@/core/wire/social';
import { StickyNotes } from './StickyNotes';

afterEach(cleanup);

test('a half-written note keeps its own colour, not that of the note before', async () => {
  vi.spyOn(api, 'addProfileNote').mockResolvedValue(undefined as never);
  const extras = { notes: [], canNote: true, canModerate: false } as unknown as ProfileExtras;
  // The same user id each time lets the kept draft come back after cleanup.
  const open = () => render(<StickyNotes userId="ben" extras={extras} reload={async () => undefined} />);
  const write = (value: string) =>
    fireEvent.change(screen.getByLabelText('Sticky note text'), { target: { value } });
  const chosen = () => screen.getByRole('button', { pressed: true }).title;

  open();
  fireEvent.click(screen.getByTitle('mint note'));
  write('Race you');
  fireEvent.click(screen.getByText('Stick it'));
  // The field empties only after the note is added; unmounting earlier would leave "Race you" as a
  // draft, and mint with it.
  await vi.waitFor(() => expect(screen.getByLabelText('Sticky note text')).toHaveProperty('value', ''));
  cleanup();
  open();
  expect(chosen()).toBe('yellow note');
  // Typing stores yellow over the mint kept from the first note, which the third opening would
  // otherwise restore along with the text.
  write('To the lake');
  cleanup();
  open();
  expect(chosen()).toBe('yellow note');
});

test('what is typed on while a note is on its way stays', async () => {
  let answer = () => {};
  vi.spyOn(api, 'addProfileNote').mockReturnValue(new Promise<never>((done) => (answer = done as never)));
  const extras = { notes: [], canNote: true, canModerate: false } as unknown as ProfileExtras;
  render(<StickyNotes userId="cleo" extras={extras} reload={async () => undefined} />);
  const field = screen.getByLabelText<HTMLInputElement>('Sticky note text');
  fireEvent.change(field, { target: { value: 'Race you' } });
  fireEvent.click(screen.getByText('Stick it'));
  fireEvent.change(field, { target: { value: 'Race you again' } });
  await act(async () => answer());
  expect([field.value, field.readOnly]).toEqual(['Race you again', false]);
});
