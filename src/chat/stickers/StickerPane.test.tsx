/*
 * Checks that work begun in the sticker pane survives what happens around it: a call that clears
 * windows, or the picker being closed before the server answers. The API is replaced by spies,
 * some with promises that the tests settle by hand, so that an unmount can be placed before the
 * answer.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { clearWindows } from '@/core/ui/leaveWindows';
import type { Sticker } from '@/core/wire/servers';
import { StickerPane } from './StickerPane';

afterEach(cleanup);

const open = () => render(<StickerPane serverId="home" currentUserId="ada" onPick={vi.fn()} />);
/**
 * Fires the change event on the file input itself, without the browser's file chooser. The type
 * decides what follows: a GIF is uploaded at once, while other images open the crop dialog.
 */
const choose = (container: Element, name: string, type: string) =>
  fireEvent.change(container.querySelector('input[type=file]') as Element, {
    target: { files: [new File(['x'], name, { type })] },
  });

test('a call that is accepted leaves the image that is being cropped', () => {
  vi.spyOn(api, 'listStickers').mockResolvedValue([]);
  choose(open().container, 'kettle.png', 'image/png');
  act(clearWindows);
  expect(screen.getByRole('dialog', { name: 'Adjust sticker' })).toBeTruthy();
});

test('a sticker on its way is added once, though the picker was closed and opened again, and then shown', async () => {
  const list = vi.spyOn(api, 'listStickers').mockResolvedValue([]);
  let arrive = () => {};
  // The upload stays pending until arrive is called, which leaves time to close and reopen the
  // picker.
  const upload = vi.spyOn(api, 'upload').mockReturnValue(
    new Promise((resolve) => {
      arrive = () => resolve({ url: '/kettle.gif', name: '', type: 'image/gif', size: 1 });
    }),
  );
  const create = vi.spyOn(api, 'createSticker').mockResolvedValue(undefined);
  const chooseGif = () => choose(open().container, 'kettle.gif', 'image/gif');

  chooseGif();
  // Unmounts the first pane in the middle of its upload. The second pane must show that upload as
  // still running and not start another with the same file.
  cleanup();
  chooseGif();
  expect(screen.getByText('Uploading…')).toHaveProperty('disabled', true);
  // Set before the upload ends, so that the list loaded after it has the new sticker.
  list.mockResolvedValue([{ id: 'kettle', name: 'Kettle', url: '/kettle.gif' } as Sticker]);
  await act(async () => arrive());
  expect(await screen.findByTitle('Kettle')).toBeTruthy();
  expect([upload, create].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

test('a sticker that stays after all is told of once the picker is closed, and a second press is no failure', async () => {
  const kettle = { id: 'kettle', name: 'Kettle', url: '/kettle.gif', createdById: 'ada' } as Sticker;
  vi.spyOn(api, 'listStickers').mockResolvedValue([kettle]);
  // A 404 means that the sticker is gone already, which is what the press was for, so no error may
  // appear.
  const remove = vi.spyOn(api, 'deleteSticker').mockRejectedValue(new ApiError(404, 'It is gone.'));
  const pane = open();
  const button = await screen.findByLabelText('Delete Kettle');
  await act(async () => fireEvent.click(button));
  expect(screen.queryByText('It is gone.')).toBeNull();

  let refuse = (_reason: Error) => {};
  // The second deletion is held open so that it fails after the unmount, when the pane can no
  // longer show the error and a page notice has to.
  remove.mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  fireEvent.click(screen.getByLabelText('Delete Kettle'));
  pane.unmount();
  await act(async () => refuse(new Error('Not now.')));
  expect(usePageNotices.getState().notices).toMatchObject([{ title: 'Your sticker was not deleted' }]);
});
