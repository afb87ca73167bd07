/*
 * Plays the event wizard through in a rendered page, pressing its buttons by their names, to show
 * what happens when the world changes while somebody is planning. The cases cover a vanished
 * channel, a description changed by others, a failed cover upload, and drafts that survive the
 * page. Step checks, kept drafts and the comparison before saving run for real; the crop dialog,
 * the server calls and, in the first test, the store's `update` are mocked. The tests share one
 * store and reuse the event id `e`, so each has to leave no kept draft behind.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import type { ServerEvent } from '@/core/wire/events';
import { useEventsStore } from '../eventsStore';
import { EventWizard } from './EventWizard';

// Confirms the chosen file unchanged at a click on Apply, so that a cover can be picked without
// any real cropping.
vi.mock('@/core/crop/ImageCropDialog', () => ({
  ImageCropDialog: ({ file, onConfirm }: { file: File; onConfirm: (file: File) => void }) => (
    <button type="button" onClick={() => onConfirm(file)}>
      Apply
    </button>
  ),
}));

/**
 * Read before the first test replaces it in the shared store; later tests that save put it back.
 */
const { update } = useEventsStore.getState();

afterEach(cleanup);

test('a channel that is gone by the time an event is saved has to be chosen anew', () => {
  const update = vi.fn(async () => ({}) as ServerEvent);
  useEventsStore.setState({ update });
  const event = { id: 'e', name: 'Soup night', locationType: 'Voice', channelId: 'attic' };
  // Called again with fewer ids, this gives the same wizard a shorter channel list. The start lies
  // far ahead, so the check against past dates stays quiet.
  const wizard = (...ids: string[]) => (
    <EventWizard
      serverId="s"
      event={{ ...event, startTime: '2999-01-01T20:00:00Z' } as ServerEvent}
      voiceChannels={ids.map((id) => ({ id, name: id }))}
      onClose={() => {}}
      onSaved={() => {}}
    />
  );
  const { rerender } = render(wizard('cellar', 'attic'));
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  press('Next');
  press('Next');
  // The attic goes while the last step is shown, after the first step's check has already passed.
  rerender(wizard('cellar'));
  // Saving repeats the checks from step 0: 'attic' is not in ['cellar'], so the wizard returns to
  // the first step instead of calling `update`.
  press('Save Event');
  expect(update).not.toHaveBeenCalled();
  expect(screen.getByRole('alert').textContent).toContain('Select another one.');
  fireEvent.click(screen.getByLabelText('cellar'));
  press('Next');
  press('Next');
  press('Save Event');
  expect(update).toHaveBeenCalledWith(
    'e',
    expect.objectContaining({ channelId: 'cellar' }),
    expect.any(Function),
  );
});

test('a description that somebody else has changed too is only replaced by whoever was told', async () => {
  useEventsStore.setState({ update });
  const event = { id: 'e', name: 'Soup', locationType: 'External', externalLocation: 'Here' } as ServerEvent;
  const begun = { ...event, description: 'Bring a bowl', startTime: '2999-01-01T20:00:00.000Z' };
  // What somebody else has made of the event since it was opened with 'Bring a bowl'.
  vi.spyOn(api, 'getEvent').mockResolvedValue({ ...begun, description: 'Ring twice' });
  const save = vi.spyOn(api, 'updateEvent').mockResolvedValue(begun);
  const onSaved = vi.fn();
  render(<EventWizard serverId="s" event={begun} voiceChannels={[]} onClose={vi.fn()} onSaved={onSaved} />);
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  press('Next');
  fireEvent.change(screen.getByLabelText(/Description/), { target: { value: 'Bring a spoon' } });
  press('Next');
  press('Save Event');
  expect((await screen.findByRole('alert')).textContent).toContain('changed elsewhere');
  expect(save).not.toHaveBeenCalled();
  // The refused attempt has already put 'Ring twice' into `known`, so this one compares that with
  // itself, finds nothing new and goes through.
  press('Save Event');
  await vi.waitFor(() => expect(onSaved).toHaveBeenCalled());
  expect(save).toHaveBeenCalledWith('e', expect.objectContaining({ description: 'Bring a spoon' }));
});

test('a cover that gets lost on its way is missed before the event is created without it', async () => {
  // Replaced as soon as the promise below is built, since its executor runs at once; the test can
  // then fail the upload when it likes.
  let lose = () => {};
  vi.spyOn(api, 'upload').mockReturnValue(
    new Promise((_, reject) => {
      lose = () => reject(new Error());
    }),
  );
  const event = { id: 'e', name: 'Soup night', locationType: 'External', externalLocation: 'Here' };
  const onClose = vi.fn();
  render(
    <EventWizard
      serverId="s"
      event={{ ...event, startTime: '2999-01-01T20:00:00Z' } as ServerEvent}
      voiceChannels={[]}
      onClose={onClose}
      onSaved={() => {}}
    />,
  );
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  press('Next');
  const chooser = document.querySelector('input[type=file]') as HTMLInputElement;
  fireEvent.change(chooser, { target: { files: [new File(['soup'], 'soup.png')] } });
  press('Apply');
  // By mistake, it would be gone with the window.
  fireEvent.keyDown(screen.getByRole('dialog'), { key: 'Escape' });
  // The draft has no cover yet, so it is `upload.busy` alone that marks the window as unsaved.
  expect(onClose).not.toHaveBeenCalled();
  press('Next');
  // Fails only now that the last step is shown, because that is where the wizard's own note takes
  // in `upload.error`.
  lose();
  expect((await screen.findByRole('alert')).textContent).toContain('Cover image upload failed.');
});

test('a half-planned event outlives the page, which phones end unasked, until somebody closes it', () => {
  const open = () =>
    render(<EventWizard serverId="s" voiceChannels={[]} onClose={vi.fn()} onSaved={vi.fn()} />);
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  // This field exists only while 'Somewhere Else' is chosen, so finding it also proves the choice
  // was restored.
  const where = () => screen.getByPlaceholderText<HTMLInputElement>(/link/);
  open();
  fireEvent.click(screen.getByLabelText('Somewhere Else'));
  fireEvent.change(where(), { target: { value: 'The attic' } });
  // Unmounts without `onClose`, as a page that simply ends would, so the kept text stays.
  cleanup();
  open();
  expect(where().value).toBe('The attic');
  press('Cancel');
  cleanup();
  open();
  // Cancel emptied the kept text, so the draft starts at 'Voice' again, without a location field.
  expect(screen.queryByPlaceholderText(/link/)).toBeNull();
});

test('so does what is changed about an event, and others’ changes stay', async () => {
  useEventsStore.setState({ update });
  const event = { id: 'e', name: 'Soup night', locationType: 'External', externalLocation: 'The attic' };
  // Opens the event as the server has it at that time; `getEvent` gives the same answer when
  // saving.
  const open = (now: object) => {
    const known = { ...event, ...now, startTime: '2999-01-01T20:00:00Z' } as ServerEvent;
    vi.spyOn(api, 'getEvent').mockResolvedValue(known);
    render(<EventWizard serverId="s" event={known} voiceChannels={[]} onClose={vi.fn()} onSaved={vi.fn()} />);
  };
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  open({});
  press('Next');
  fireEvent.change(screen.getByLabelText('Description'), { target: { value: 'Bring a spoon.' } });
  cleanup();
  // Only the description was kept as a change, so the location comes from the newer event while
  // 'Bring a spoon.' covers 'Ring twice.'.
  open({ externalLocation: 'The cellar', description: 'Ring twice.' });
  expect(screen.getByPlaceholderText(/link/)).toHaveProperty('value', 'The cellar');
  press('Next');
  expect(screen.getByLabelText('Description')).toHaveProperty('value', 'Bring a spoon.');
  press('Next');
  press('Save Event');
  // The event kept as `before` had no description and now has one, so the first attempt to save is
  // refused.
  expect((await screen.findByRole('alert')).textContent).toContain('changed elsewhere');
  // Clears the draft kept for event `e`.
  press('Cancel');
});
