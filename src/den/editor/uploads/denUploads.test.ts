/*
 * Runs the three upload functions against a real editor store, with the server call, the size
 * reader and the image decoder replaced. The tests change the store between the start and the end
 * of an upload, or let single files fail, and then look at the item, `uploadError` and the calls
 * made. Failures are read from the store because the upload functions catch them and put the text
 * there.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { ApiError } from '@/core/api/apiError';
import { roomsApi } from '@/core/api/roomsApi';
import { makeItem } from '@/core/den/presets';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { pictureSize } from '@/den/boards/pictureSize';
import { createDenEditorStore } from '../denEditorStore';
import { uploadBoardPhotos, uploadCardPicture, uploadFramePicture } from './denUploads';

vi.mock('@/den/boards/pictureSize');

const URL = '/api/uploads/new.png';
/**
 * Overrides `size` on an empty file, so one of 120 MB can be tested without holding that much
 * memory.
 */
const picture = (name = 'a.png', size = 1) =>
  Object.defineProperty(new File([], name), 'size', { value: size });

/**
 * `item` reads the store at each call, since an edit puts a new object in the place of the old
 * one. `onChange` tells whether the layout was changed at all.
 */
function edit(...items: DenItem[]) {
  const room = { preset: 'cafe', wall: '#2f4a44', floor: '#8a6446', mood: 'warm', view: 'forest' };
  const onChange = vi.fn<(den: DenLayout) => void>();
  const store = createDenEditorStore({ ...room, items }, onChange);
  return { store, onChange, item: () => store.getState().den.items[0] };
}

beforeEach(() => {
  vi.restoreAllMocks();
  // 8000 × 8000 is 64,000,000 pixels, exactly the limit and still accepted, so each test starts
  // with a picture that passes.
  vi.mocked(pictureSize).mockResolvedValue({ width: 8000, height: 8000 });
  vi.stubGlobal('createImageBitmap', async () => ({ close() {} }));
  vi.spyOn(roomsApi, 'uploadWallArt').mockResolvedValue({ url: URL } as never);
});

it('gives a picture to its frame where that has moved to meanwhile', async () => {
  const { store, item } = edit(makeItem('wallArt', 0, -5.85));
  // Not awaited yet: the function runs up to its first wait, so `uploading` is already true on the
  // next line and the frame can be moved before the picture arrives.
  const uploading = uploadFramePicture(store, 0, picture());
  expect(store.getState().uploading).toBe(true);
  store.getState().select({ kind: 'item', index: 0 });
  store.getState().nudge('height', 1);
  await uploading;
  expect(item()).toMatchObject({ heightOffset: 0.05, imageUrl: URL, imageCrop: null });
  expect(store.getState().uploading).toBe(false);
});

it('drops a picture whose place is gone', async () => {
  const closed = edit(makeItem('poster', 0, -5.85));
  const uploading = uploadFramePicture(closed.store, 0, picture());
  // Closes the editor while the picture is on its way; its arrival must then leave the layout
  // untouched.
  closed.store.setState({ isOpen: false });
  await uploading;
  expect(closed.onChange).not.toHaveBeenCalled();

  // The slot holds a medal, not a card, so the uploaded picture has nowhere to go and the item
  // stays as it is.
  const shelf = edit({ ...makeItem('displayShelf', 0, -5.8), slots: [{ prop: 'medal' }] });
  await uploadCardPicture(shelf.store, 0, 0, picture());
  expect(shelf.onChange).not.toHaveBeenCalled();
});

it('fills a board and says that the rest found no room', async () => {
  // Ten pins leave room for two of the five photos. The third finds 12 on the board and ends the
  // loop before it is sent, hence two uploads and one message.
  const pins = Array.from({ length: 10 }, () => ({ imageUrl: '/old.png' }));
  const { store, item } = edit({ ...makeItem('photoBoard', 0, -5.81), pins });
  await uploadBoardPhotos(
    store,
    0,
    Array.from({ length: 5 }, () => picture()),
  );
  expect(item()?.pins).toHaveLength(12);
  expect(roomsApi.uploadWallArt).toHaveBeenCalledTimes(2);
  expect(store.getState().uploadError).toBe('A board holds up to 12 photos.');
});

it('pins the photos behind one that is refused, and names that', async () => {
  const { store, item } = edit(makeItem('photoBoard', 0, -5.81));
  // Refuses the first upload only. The second file fails on its name before it reaches the server,
  // so the third gets the working answer and is the one pinned.
  vi.mocked(roomsApi.uploadWallArt).mockRejectedValueOnce(new ApiError(413, 'Too large.'));
  await uploadBoardPhotos(
    store,
    0,
    ['a.png', 'b.gif', 'c.png'].map((name) => picture(name)),
  );
  expect(item()?.pins).toHaveLength(1);
  expect(store.getState().uploadError).toBe(
    'a.png: Too large. b.gif: Choose a JPEG, PNG or WebP image up to 100 MB.',
  );
});

// Each row gives a title, the file, the width reported for it and the expected message. The first
// two are turned away by size or name before their dimensions are read. The last has 8001 × 8000 =
// 64,008,000 pixels, just over the limit.
it.each([
  [
    'a large file',
    picture('a.jpg', 120 * 1024 * 1024),
    8000,
    'Choose a JPEG, PNG or WebP image up to 100 MB.',
  ],
  ['another format', picture('photo.gif'), 8000, 'Choose a JPEG, PNG or WebP image up to 100 MB.'],
  ['too many pixels', picture(), 8001, 'Image dimensions are too large (maximum 64 megapixels).'],
])('sends nothing of %s', async (_, file, width, reason) => {
  vi.mocked(pictureSize).mockResolvedValue({ width, height: 8000 });
  const { store } = edit(makeItem('wallArt', 0, -5.85));
  await uploadFramePicture(store, 0, file);
  expect(store.getState().uploadError).toBe(reason);
  // The checks come before the request, so a refused file costs no traffic.
  expect(roomsApi.uploadWallArt).not.toHaveBeenCalled();
});
