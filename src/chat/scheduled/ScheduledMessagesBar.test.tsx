/*
 * Tests changing, saving and taking back scheduled messages through the whole bar, with the
 * server's answers replaced where a test depends on them. Several tests leave and come back by
 * unmounting and rendering again, or load the modules anew to act as a new page. The kept changes
 * live in a module that most of the tests share, so a test must end its change or use a place of
 * its own.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { returnToEdit } from '@/chat/conversation/returnToEdit';
import { api } from '@/core/api/api';
import './ScheduledMessageItem';
import { ScheduledMessagesBar } from './ScheduledMessagesBar';

afterEach(cleanup);

const target = { channelId: 'kitchen' };

test('a scheduled message that is half changed is still so after leaving the channel, and takes no focus', async () => {
  // The content serves as id too, so each row can be found by its words.
  const items = ['Soup', 'Bread', 'Tea'].map((content) => ({ id: content, content, sendAt: '2030-01-01' }));
  const open = (listed = items) =>
    render(<ScheduledMessagesBar target={target} items={listed} onChanged={async () => undefined} />);
  const field = () => screen.findByRole('textbox');
  const { unmount } = open();
  fireEvent.click(screen.getByText(/Show/));
  fireEvent.click(await screen.findByRole('button', { name: 'Edit scheduled message: Bread' }));
  fireEvent.change(await field(), { target: { value: 'Bread and butter' } });
  // The component's own state ends here; what comes back below was kept by `scheduledEdits` as it
  // was typed.
  unmount();

  const again = open();
  expect(await field()).toHaveProperty('value', 'Bread and butter');
  // The draft differs from the message, so the field counts as come back to and leaves the focus
  // alone.
  expect(document.activeElement).toBe(document.body);
  again.unmount();

  // Posted meanwhile: the words are still there to be taken.
  const { container } = open([]);
  // No items are given now, so both the message and its draft come from the kept change.
  expect(await field()).toHaveProperty('value', 'Bread and butter');
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }));
  // Cancelling forgets the kept change, and without items nothing is left to draw.
  expect(container.textContent).toBe('');
  cleanup();
  open();
  expect(screen.queryByRole('textbox')).toBeNull();
});

test('back in the middle of a change, Enter is for that and sends nothing half-written below', async () => {
  const item = { id: 'Rice', content: 'Rice', sendAt: '2030-01-01' };
  // This test ends with its change still kept. The channel `pantry` keeps that away from the later
  // test in `kitchen` that also uses the id `Rice`.
  const open = () =>
    render(
      <div {...returnToEdit('kitchen')}>
        <ScheduledMessagesBar
          target={{ channelId: 'pantry' }}
          items={[item]}
          onChanged={async () => undefined}
        />
        <div className="composer">
          <textarea aria-label="Message" />
        </div>
      </div>,
    );
  const field = () => screen.findByLabelText(/^Edit scheduled message for/);
  open();
  fireEvent.click(await screen.findByRole('button', { name: 'Edit scheduled message: Rice' }));
  fireEvent.keyDown(await field(), { key: 's' });
  fireEvent.change(await field(), { target: { value: 'Rice and beans' } });
  cleanup();

  open();
  await field();
  const message = screen.getByLabelText('Message');
  message.focus();
  // `fireEvent` returns false when the default was prevented: Enter did not act in the message
  // field, but moved the focus to the unfinished change.
  expect(fireEvent.keyDown(message, { key: 'Enter' })).toBe(false);
  expect(document.activeElement).toBe(await field());
});

test('a half-made change to a scheduled message outlives the page, until it is over', async () => {
  // The old page is told that it goes before the modules are reset, as that is its chance to
  // store. `sessionStorage` stays, since this is the same tab loading anew.
  const openPage = async () => {
    window.dispatchEvent(new Event('pagehide'));
    vi.resetModules();
    const { useAuthStore } = await import('@/core/auth/authStore');
    useAuthStore.setState({ user: { id: 'ada' } as never });
    return (await import('./scheduledEdits')).scheduledEdits;
  };
  const message = { id: 'soup', content: 'Soup', sendAt: '2030-01-01' };
  const first = await openPage();
  expect(first.in(target)).toEqual([]);
  first.set(target, message, 'Soup and bread');
  const second = await openPage();
  expect(second.in(target)).toEqual([{ message, text: 'Soup and bread' }]);
  // An empty text takes the change out, instead of keeping an empty draft.
  second.set(target, message, '');
  // What a copy of this tab begins with.
  expect(sessionStorage.getItem('velmora:drafts')).not.toContain('Soup');
  expect((await openPage()).in(target)).toEqual([]);
});

test('a change that is being saved takes no words that would be lost', async () => {
  vi.spyOn(api, 'editScheduled').mockReturnValue(new Promise(() => undefined));
  const item = { id: 'Cake', content: 'Cake', sendAt: '2030-01-01' };
  render(<ScheduledMessagesBar target={target} items={[item]} onChanged={async () => undefined} />);
  fireEvent.click(await screen.findByRole('button', { name: 'Edit scheduled message: Cake' }));
  const field = await screen.findByRole('textbox');
  expect(field).toHaveProperty('readOnly', false);
  // Nothing was typed, but `save` doesn't skip an unchanged text. It sets `saving` before its
  // first wait, so the field is locked right after the key.
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(field).toHaveProperty('readOnly', true);
  // Opened again before the answer, another change would go with it.
  fireEvent.keyDown(field, { key: 'Escape' });
  expect(field.isConnected).toBe(true);
});

test('the words of a message that was not sent come back once, however often they are asked for', async () => {
  // The first removal fails and the second stays unanswered, so each press can be counted on its
  // own.
  const unschedule = vi
    .spyOn(api, 'unschedule')
    .mockRejectedValueOnce(new Error('Connection lost'))
    .mockReturnValue(new Promise(() => undefined));
  // The `error` makes the row offer its text back in place of the Edit button.
  const item = { id: 'Pie', content: 'Pie', sendAt: '2030-01-01', error: 'Slowmode' };
  const takeBack = vi.fn();
  render(
    <ScheduledMessagesBar
      target={target}
      items={[item]}
      onChanged={async () => undefined}
      onTakeBack={takeBack}
    />,
  );
  const button = await screen.findByRole('button', { name: 'Take text back' });
  const called = () => [takeBack, unschedule].map(({ mock }) => mock.calls.length);
  for (let press = 0; press < 2; press++) fireEvent.click(button);
  expect(called()).toEqual([1, 1]);
  // The button is free again once the failure has been handled, and only then can a third press
  // count.
  await waitFor(() => expect(button.getAttribute('aria-busy')).toBeNull());
  // Else it would seem cancelled until it is posted.
  expect(screen.getByText('Connection lost')).toBeTruthy();
  fireEvent.click(button);
  // The removal is tried again, but the words are in the composer already and must not be added
  // twice.
  expect(called()).toEqual([1, 2]);
});

test('a change replaces what was made of the message on another device only once its writer knows', async () => {
  const item = { id: 'Stew', content: 'Stew', sendAt: '2030-01-01' };
  // The server has `Stew at eight`, while the list still shows `Stew`. That is neither what the
  // writer knew nor what was typed, so the first save is refused.
  vi.spyOn(api, 'scheduled').mockResolvedValue([{ ...item, content: 'Stew at eight' }] as never);
  // The spy may still hold calls and answers from an earlier test, which would upset the check
  // that nothing was sent.
  const change = vi.spyOn(api, 'editScheduled').mockReset().mockResolvedValue(undefined);
  render(<ScheduledMessagesBar target={target} items={[item]} onChanged={async () => undefined} />);
  fireEvent.click(await screen.findByRole('button', { name: 'Edit scheduled message: Stew' }));
  const field = await screen.findByRole('textbox');
  fireEvent.change(field, { target: { value: 'Stew with bread' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  // Has to be ignored while the first is being saved. Otherwise it could count as the agreement to
  // replace the other change.
  fireEvent.keyDown(field, { key: 'Enter' });
  await screen.findByText(/changed elsewhere/);
  expect(change).not.toHaveBeenCalled();
  // The refusal made `Stew at eight` the known content, so this time the comparison passes and the
  // change is sent.
  fireEvent.keyDown(field, { key: 'Enter' });
  await waitFor(() => expect(change).toHaveBeenCalledWith('Stew', 'Stew with bread'));
});

test('a change to a message that is posted meanwhile goes on to the message field', async () => {
  const item = { id: 'Rice', content: 'Rice', sendAt: '2030-01-01' };
  // An empty answer means that the message is no longer scheduled, so there is nothing left to
  // edit.
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  const takeBack = vi.fn();
  render(
    <ScheduledMessagesBar
      target={target}
      items={[item]}
      onChanged={async () => undefined}
      onTakeBack={takeBack}
    />,
  );
  fireEvent.click(await screen.findByRole('button', { name: 'Edit scheduled message: Rice' }));
  const field = await screen.findByRole('textbox');
  fireEvent.change(field, { target: { value: 'Rice and beans' } });
  fireEvent.keyDown(field, { key: 'Enter' });
  await waitFor(() => expect(takeBack).toHaveBeenCalledWith('Rice and beans'));
  expect(screen.queryByRole('textbox')).toBeNull();
});

test('a message changed again at once begins with its new words', async () => {
  const item = { id: 'Leek', content: 'Leek', sendAt: '2030-01-01' };
  vi.spyOn(api, 'scheduled').mockResolvedValue([item] as never);
  vi.spyOn(api, 'editScheduled').mockReset().mockResolvedValue(undefined);
  let answer = () => {};
  // Stays pending until `answer` is called, which holds `save` between the accepted change and the
  // reloaded list.
  const onChanged = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  const bar = (content: string) => (
    <ScheduledMessagesBar target={target} items={[{ ...item, content }]} onChanged={onChanged} />
  );
  const { rerender } = render(bar('Leek'));
  fireEvent.click(await screen.findByRole('button', { name: /^Edit/ }));
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Leek pie' } });
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter' });
  await waitFor(() => expect(onChanged).toHaveBeenCalled());
  // Without an Edit button the row is still being changed, although the server has accepted the
  // new words.
  expect(screen.queryByRole('button', { name: /^Edit/ })).toBeNull();
  // Whoever has left the channel and comes back finds it saved.
  const back = render(bar('Leek pie'));
  // The kept change is cleared before `onChanged` is awaited, so a second bar opened in between
  // finds no draft.
  expect(back.container.querySelector('textarea')).toBeNull();
  back.unmount();
  // The new content arrives before the wait ends. In the other order, Edit would be offered while
  // the row still said `Leek`.
  rerender(bar('Leek pie'));
  answer();
  fireEvent.click(await screen.findByRole('button', { name: /^Edit/ }));
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Leek pie');
});
