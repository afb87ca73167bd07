import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { uploadFile } from '@/core/api/upload';
import { voiceApi } from '@/core/api/voiceApi';
import { SoundUploadForm } from './SoundUploadForm';
import { beginSound, changeSound, endSound, useSoundDraft } from './soundDraft';

vi.mock('@/core/api/upload');

afterEach(cleanup);

test('a sound on its way is saved once, though its panel was closed, and leaves the next one alone', async () => {
  let arrive = () => {};
  vi.mocked(uploadFile).mockReturnValue(
    new Promise((resolve) => {
      arrive = () => resolve({ url: '/kettle.wav' });
    }),
  );
  const create = vi.spyOn(voiceApi, 'createSound').mockResolvedValue(undefined as never);
  const open = () => render(<SoundUploadForm serverId="home" onDone={endSound} />);

  beginSound('home');
  changeSound({ name: 'Kettle', file: new File([], 'kettle.wav') });
  const panel = open();
  fireEvent.click(screen.getByText('Save sound'));
  panel.unmount();
  open();
  fireEvent.click(screen.getByText('Saving…'));
  // What is typed by now would go with the form.
  expect(screen.getByLabelText('Sound name')).toHaveProperty('readOnly', true);
  expect(uploadFile).toHaveBeenCalledTimes(1);

  beginSound('elsewhere');
  changeSound({ name: 'Half a name' });
  await act(async () => arrive());
  expect(create).toHaveBeenCalledTimes(1);
  expect(useSoundDraft.getState().draft?.name).toBe('Half a name');
});
