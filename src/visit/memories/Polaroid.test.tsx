/*
 * Follows a caption through two saves. The first is answered after more has been typed, so the
 * form must stay open and even come back after a new mount, though without taking the focus. The
 * second is answered with nothing typed since, so the form must close and stay closed.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { RoomPhoto } from '@/core/wire/rooms';
import { Polaroid } from './Polaroid';

test('a caption that is typed on while it is being saved stays open', async () => {
  let answer = (_isSaved: boolean) => {};
  // Stays pending until the test calls `answer`, which leaves time to type in between.
  const run = () =>
    new Promise<boolean>((resolve) => {
      answer = resolve;
    });
  const photo = { id: 'p1', imageUrl: '/tea.jpg', text: '', authorName: 'Ada' } as RoomPhoto;
  const props = { photo, roomId: 'den', isOwn: true, canRemove: true, isFallen: false };
  // `isBusy` is fixed at false, so the buttons work throughout.
  const open = () => render(<Polaroid {...props} actions={{ isBusy: false, run }} onEnlarge={() => {}} />);
  open();
  fireEvent.click(screen.getByLabelText('Edit caption of photo by Ada'));
  expect(document.activeElement).toBe(screen.getByLabelText('Caption'));
  const type = (value: string) => fireEvent.change(screen.getByLabelText('Caption'), { target: { value } });
  type('Tea');
  fireEvent.click(screen.getByText('Save'));
  type('Tea and cake');
  await act(async () => answer(true));
  expect(screen.getByLabelText('Caption')).toHaveProperty('value', 'Tea and cake');
  // Nor does it go with the panel, which makes way for others.
  cleanup();
  open();
  expect(screen.getByLabelText('Caption')).toHaveProperty('value', 'Tea and cake');
  // The panel's photos arrive late, when somebody may write in its guestbook.
  expect(document.activeElement).toBe(document.body);

  fireEvent.click(screen.getByText('Save'));
  // Clears the kept text along with the draft, or else the next mount would open the form again.
  await act(async () => answer(true));
  expect(screen.queryByLabelText('Caption')).toBeNull();
  cleanup();
  open();
  expect(screen.queryByLabelText('Caption')).toBeNull();
});
