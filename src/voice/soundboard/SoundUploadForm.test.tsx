/*
 * Drives the upload form and the panel around it with the api mocked, while the draft store, which
 * both read, is the real one. That store lives as long as the module, so a draft outlives each
 * test that does not end it; for that reason tests use server names of their own or begin their
 * draft anew. Where the order of events matters, a test holds back a promise and settles it by
 * hand, so that a close or a cancel falls exactly between two steps of saving.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { uploadFile } from '@/core/api/upload';
import { voiceApi } from '@/core/api/voiceApi';
import { followFeatures } from '@/core/hub/liveFeatures';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { useVoiceStore } from '../voiceStore';
import { SoundboardPanel } from './SoundboardPanel';
import { SoundUploadForm } from './SoundUploadForm';
import { beginSound, changeSound, endSound, useSoundDraft } from './soundDraft';

vi.mock('@/core/api/upload');

// Takes away what was rendered, but leaves the drafts in their store.
afterEach(cleanup);

test('a sound on its way is saved once, though its panel was closed, and leaves the next one alone', async () => {
  // Settles the upload when the test says so; until then the form stays at its first step of
  // saving.
  let arrive = () => {};
  vi.mocked(uploadFile).mockReturnValue(
    new Promise((resolve) => {
      arrive = () => resolve({ url: '/kettle.wav' });
    }),
  );
  // An undefined answer will do, as the form reads the id of the sound only after a cancel.
  const create = vi.spyOn(voiceApi, 'createSound').mockResolvedValue(undefined as never);
  const open = () => render(<SoundUploadForm serverId="home" onDone={() => endSound('home')} />);

  beginSound('home');
  changeSound('home', { name: 'Kettle', file: new File([], 'kettle.wav') });
  const panel = open();
  fireEvent.click(screen.getByText('Save sound'));
  panel.unmount();
  // The second form finds the draft still marked as saving, so its submit button is disabled and
  // the click below starts no other upload.
  open();
  fireEvent.click(screen.getByText('Saving…'));
  // What is typed by now would go with the form.
  expect(screen.getByLabelText('Sound name')).toHaveProperty('readOnly', true);
  expect(uploadFile).toHaveBeenCalledTimes(1);

  beginSound('elsewhere');
  changeSound('elsewhere', { name: 'Half a name' });
  // The save goes on in the closed form, which still finds its own attempt in the draft and ends
  // only the one of "home".
  await act(async () => arrive());
  expect(create).toHaveBeenCalledTimes(1);
  expect(useSoundDraft.getState().elsewhere?.name).toBe('Half a name');
});

test('a sound that is cancelled while the server takes it in does not stay there', async () => {
  let answer = () => {};
  vi.mocked(uploadFile).mockResolvedValue({ url: '/kettle.wav' } as never);
  vi.spyOn(voiceApi, 'createSound').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve({ id: 'kettle' } as never);
    }),
  );
  const remove = vi.spyOn(voiceApi, 'deleteSound').mockResolvedValue(undefined);
  beginSound('home');
  changeSound('home', { name: 'Kettle', file: new File([], 'kettle.wav') });
  render(<SoundUploadForm serverId="home" onDone={() => endSound('home')} />);
  // Waits for the upload to settle, so that the cancel below comes while createSound is pending
  // and aborting the upload can no longer help.
  await act(async () => fireEvent.click(screen.getByText('Save sound')));
  act(() => endSound('home'));
  await act(async () => answer());
  expect(remove).toHaveBeenCalledWith('kettle');
});

test('a half-made sound waits in its server while one is begun in another, and a reload asks first', () => {
  const open = () => render(<SoundUploadForm serverId="home" onDone={() => undefined} />);
  const name = () => screen.getByLabelText<HTMLInputElement>('Sound name');
  // The first test has left a name there, which would count as unsaved work below.
  endSound('elsewhere');
  beginSound('home');
  const panel = open();
  // A draft just begun has only its emoji, and the guard asks for a name or a file.
  expect(holdsUnsavedWork()).toBe(false);
  fireEvent.change(name(), { target: { value: 'Kettle' } });
  panel.unmount();
  expect(holdsUnsavedWork()).toBe(true);
  beginSound('elsewhere');
  open();
  expect(name().value).toBe('Kettle');
});

test('a press that comes as the sound has just been saved plays none, and deletes none', async () => {
  const ding = { id: 'ding', name: 'Ding', emoji: '🔔', url: '/ding.wav', createdById: 'ada' };
  vi.spyOn(voiceApi, 'listSounds').mockResolvedValue([ding]);
  const anchor = { current: document.body };
  render(<SoundboardPanel anchor={anchor} serverId="here" currentUserId="ada" onClose={() => undefined} />);
  // The class stands on the box around the pads, so it is looked for from the pad upwards.
  const takesNoPress = async () => !!(await screen.findByTitle('Ding')).closest('.sudden');
  expect(await takesNoPress()).toBe(false);
  // Begun and ended in two steps, so that the panel renders once with a draft; in one step it
  // might see no change.
  act(() => beginSound('here'));
  act(() => endSound('here'));
  expect(await takesNoPress()).toBe(true);
});

test('sounds that could not be loaded are not said to be none, and come once the line is back', async () => {
  const ding = { id: 'ding', name: 'Ding', emoji: '🔔', url: '/ding.wav', createdById: 'ada' };
  const list = vi.spyOn(voiceApi, 'listSounds').mockRejectedValue(new Error('offline'));
  const anchor = { current: document.body };
  render(<SoundboardPanel anchor={anchor} serverId="boat" currentUserId="ada" onClose={() => undefined} />);
  await screen.findByRole('button', { name: 'Retry' });
  expect(screen.queryByText(/No sounds yet/)).toBeNull();
  // Has to come before the line is back, or loading again would fail once more.
  list.mockResolvedValue([ding]);
  act(() => [...followFeatures(() => {})].at(-1)?.connectionChanged?.(true));
  // A late press on "Retry" would play it to everybody.
  expect((await screen.findByTitle('Ding')).closest('.sudden')).toBeTruthy();
});

test('whoever opens the panel again goes on with the half-made sound', () => {
  beginSound('there');
  // The draft is there before the panel, so the form is shown at once and its name field takes the
  // focus.
  changeSound('there', { name: 'Kettle' });
  const anchor = { current: document.body };
  render(<SoundboardPanel anchor={anchor} serverId="there" currentUserId="ada" onClose={() => undefined} />);
  expect(document.activeElement).toBe(screen.getByLabelText('Sound name'));
});

test('a slow second tap on "Delete" neither deletes the next sound nor plays it to everybody', async () => {
  const sounds = ['Ding', 'Kettle'].map((name) => ({
    id: name,
    name,
    emoji: '🔔',
    url: '/sound.wav',
    createdById: 'ada',
  }));
  const list = vi.spyOn(voiceApi, 'listSounds').mockResolvedValue(sounds);
  // Forgets the deletion of an earlier test, since calls are counted here.
  const remove = vi.spyOn(voiceApi, 'deleteSound').mockReset().mockResolvedValue(undefined);
  // The pad asks the store for playSound at each press, so it finds this spy.
  const play = vi.spyOn(useVoiceStore.getState(), 'playSound');
  const anchor = { current: document.body };
  render(<SoundboardPanel anchor={anchor} serverId="den" currentUserId="ada" onClose={() => undefined} />);
  // Where no test before has pressed.
  const tap = (button: HTMLElement) => fireEvent.click(button, { detail: 1, clientX: 300 });
  const ding = await screen.findByLabelText('Delete Ding');
  // The panel loads the list again after deleting, and must then get it without "Ding".
  list.mockResolvedValue(sounds.slice(1));
  tap(ding);
  await waitFor(() => expect(screen.queryByLabelText('Delete Ding')).toBeNull());
  tap(screen.getByLabelText('Delete Kettle'));
  expect(remove).toHaveBeenCalledOnce();
  // Still at the spot of the press before, but on another button, so it is ignored; the same press
  // repeated on this pad plays.
  tap(screen.getByTitle('Kettle'));
  expect(play).not.toHaveBeenCalled();
  tap(screen.getByTitle('Kettle'));
  expect(play).toHaveBeenCalledOnce();
});
