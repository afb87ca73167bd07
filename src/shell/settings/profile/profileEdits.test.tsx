/*
 * Exercises the profile edits store through its hook, with the API replaced by spies. The tests
 * follow an edit from the form to the request and back, with stress on what happens in between:
 * refused requests, edits made during a save, changes from other devices and uploads that finish
 * late. The signed-in user and the profile extras are put in place before each test, and each
 * opened hook gets its own provider.
 */
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import { usePageNotices } from '@/core/notifications/pageNotices';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import type { CurrentUser } from '@/core/wire/people';
import type { ProfileExtras } from '@/core/wire/social';
import { loadProfileExtras, pickEditableExtras } from '@/people/profile/profileExtras';
import { accountEdits } from './accountEdits';
import { useProfileEdits } from './profileEdits';

/**
 * Without an accent colour, the editor shows the default one, which the colour test below depends
 * on.
 */
const user = { id: 'ada', userName: 'ada', displayName: 'Ada', accentColor: null } as CurrentUser;
const extras: ProfileExtras = {
  notes: [],
  canNote: false,
  canModerate: true,
  bannerPreset: null,
  themeSongUrl: null,
  themeSongTitle: null,
  nowType: null,
  nowText: null,
  mood: null,
};
/**
 * The colour shown before any edit, taken from accountEdits so the test does not repeat the
 * default.
 */
const accentBefore = accountEdits(user).accentColor;
/**
 * The text of two spaces is there on purpose: it counts as no text and is expected to be saved as
 * null.
 */
const happy = { ...pickEditableExtras(extras), mood: 'happy', nowText: '  ' };
/**
 * Its message shows up in the expected errors below, alone or after an explanation.
 */
const refused = new ApiError(400, 'Too long.');

beforeEach(async () => {
  useAuthStore.setState({ user, error: null });
  vi.spyOn(api, 'profileExtras').mockResolvedValue(extras);
  // Answers with the patch merged into the user, as if the server had accepted each field.
  vi.spyOn(api, 'updateProfile').mockImplementation(async (patch) => ({ ...user, ...patch }) as CurrentUser);
  vi.spyOn(api, 'saveProfileExtras').mockResolvedValue(extras);
  // The store compares customisation with the loaded extras, so they must be there before a test
  // opens the edits.
  await loadProfileExtras(user.id);
});

/**
 * Returns the live result object. Read edits.current anew after each act, as an earlier value
 * keeps the old state.
 */
const openEdits = () =>
  renderHook(() => useProfileEdits((state) => state), { wrapper: WindowStoresProvider }).result;

test.each([
  {
    name: 'the account is refused',
    // The account goes first, so when it is refused the message stands alone and does not say that
    // anything was saved.
    fail: () => vi.mocked(api.updateProfile).mockRejectedValue(refused),
    error: 'Too long.',
  },
  {
    name: 'only the customisation is refused',
    // Here the account has already been saved, and the message must say so.
    fail: () => vi.mocked(api.saveProfileExtras).mockRejectedValue(refused),
    error: 'Profile details saved, but customization could not finish saving. Too long.',
  },
  {
    name: 'nobody knows what another device has changed',
    // Saving reads the extras again before writing them. If that read fails, the customisation is
    // not sent.
    fail: () => vi.mocked(api.profileExtras).mockRejectedValue(refused),
    error:
      'Profile details saved, but customization could not finish saving. Could not load profile customization.',
  },
  {
    name: 'both are saved and only the reload fails',
    // The first read succeeds and the later ones fail, so the write goes through and only the
    // refresh after it breaks.
    fail: () => vi.mocked(api.profileExtras).mockResolvedValueOnce(extras).mockRejectedValue(refused),
    error: 'Customization was saved, but could not be refreshed. Try again.',
  },
])('saving when $name', async ({ fail, error }) => {
  const edits = openEdits();
  act(() => edits.current.edit({ displayName: 'Ada L' }));
  act(() => edits.current.customize(happy));
  // Runs after the edits are made, so only the save itself meets the failure.
  fail();
  await act(() => edits.current.save());
  // Whichever step fails, save ends without throwing, is no longer busy and keeps the
  // customisation for another try.
  expect(edits.current).toMatchObject({ saveError: error, saving: false, customization: happy });
});

test('a changed mood saves only the customisation, and keeps what is edited meanwhile', async () => {
  const edits = openEdits();
  act(() => edits.current.customize(happy));
  const later = { ...happy, mood: 'sleepy' };
  // Changes the mood while the request is still under way, like a user who goes on editing.
  vi.mocked(api.saveProfileExtras).mockImplementation(async () => {
    edits.current.customize(later);
    return extras;
  });
  await act(() => edits.current.save());
  // No account field was touched, so no account request may be sent.
  expect(api.updateProfile).not.toHaveBeenCalled();
  // The request carries the mood from the moment of saving, not the later 'sleepy'.
  expect(api.saveProfileExtras).toHaveBeenCalledWith(
    expect.objectContaining({ mood: 'happy', nowText: null }),
  );
  expect(edits.current).toMatchObject({ customization: later, saveError: null });
});

// In the second case the user returns to the original colour while '#ff0000' is being saved. It
// equals the value from before the save, yet it is a new choice and must not be mistaken for an
// untouched field.
test.each([
  ['another name', { displayName: 'Countess' }],
  ['the colour as it was', { accentColor: accentBefore }],
])('while the profile is being saved, %s stays chosen', async (_, later) => {
  const edits = openEdits();
  act(() => edits.current.edit({ displayName: 'Ada L', accentColor: '#ff0000' }));
  vi.mocked(api.updateProfile).mockImplementation(async (patch) => {
    edits.current.edit(later);
    return { ...user, ...patch } as CurrentUser;
  });
  await act(() => edits.current.save());
  // later is spread last, so it overrides just the field edited during the save; the other one
  // keeps its saved value.
  expect(edits.current.account).toMatchObject({ displayName: 'Ada L', accentColor: '#ff0000', ...later });
  // The server now has the earlier values, so the later choice still waits to be saved.
  expect(edits.current.isUnsaved()).toBe(true);
});

test('an emoji chosen while a badge is uploaded stays', async () => {
  const edits = openEdits();
  // The emoji is picked before the upload answers. The badge icon is an ordinary edit, so the
  // uploaded address would otherwise replace it.
  vi.spyOn(api, 'upload').mockImplementation(async () => {
    edits.current.edit({ badgeIcon: '🍲' });
    return { url: '/api/uploads/b.png', name: 'b.png', type: 'image/png', size: 1 };
  });
  await act(() => edits.current.uploadImage('badge', new File([], 'b.png')));
  expect(edits.current.account.badgeIcon).toBe('🍲');
});

test('a name changed on another device shows, unless it is being edited here', async () => {
  const edits = openEdits();
  // Stands for an update from another device. Each call starts again from the fixture user, so
  // earlier changes are not carried along.
  const elsewhere = (changes: Partial<CurrentUser>) =>
    act(() => useAuthStore.setState({ user: { ...user, ...changes } }));
  elsewhere({ displayName: 'Ada L' });
  expect(edits.current.account.displayName).toBe('Ada L');
  act(() => edits.current.edit({ displayName: 'Countess' }));
  elsewhere({ displayName: 'Ada B', customStatus: 'Away' });
  // The field edited here keeps its value, while the untouched status follows the account.
  expect(edits.current.account).toMatchObject({ displayName: 'Countess', customStatus: 'Away' });

  // Nobody told this page of the badge.
  await act(() => edits.current.save());
  // The patch holds only the field edited here. Sending the others as well could overwrite newer
  // values from another device.
  expect(api.updateProfile).toHaveBeenCalledWith({ displayName: 'Countess' });
});

test('a banner chosen on another device stays when a mood is saved here', async () => {
  const edits = openEdits();
  act(() => edits.current.customize(happy));
  // The change arrives after the edits were opened, so only a fresh read during the save can find
  // 'dusk'.
  vi.mocked(api.profileExtras).mockResolvedValue({ ...extras, bannerPreset: 'dusk', nowText: 'Emma' });
  await act(() => edits.current.save());
  // The mood comes from this page and the banner from that fresh read, merged into one request.
  expect(api.saveProfileExtras).toHaveBeenCalledWith(
    expect.objectContaining({ mood: 'happy', bannerPreset: 'dusk' }),
  );
});

test('an animation is uploaded as it is; a still picture is cropped first', async () => {
  vi.spyOn(api, 'upload').mockResolvedValue({
    url: '/api/uploads/a.gif',
    name: 'a.gif',
    type: 'image/gif',
    size: 1,
  });
  vi.spyOn(api, 'me').mockResolvedValue(user);
  const edits = openEdits();
  // A GIF skips the crop dialog, goes straight to upload and has its address saved at once.
  await act(async () => edits.current.chooseImage('avatar', new File([], 'a.gif', { type: 'image/gif' })));
  expect(api.updateProfile).toHaveBeenCalledWith({ avatarUrl: '/api/uploads/a.gif' });
  // A still picture only fills cropping, which is what opens the dialog on the page.
  act(() => edits.current.chooseImage('avatar', new File([], 'a.png', { type: 'image/png' })));
  expect(edits.current.cropping?.kind).toBe('avatar');
});

test('a picture that is refused is saved by trying again, and need not be cut once more', async () => {
  const face = new File([], 'face.png');
  // Only the first upload fails; the answer set on the next line serves the retry.
  const upload = vi.spyOn(api, 'upload').mockReset().mockRejectedValueOnce(new Error('Upload failed.'));
  upload.mockResolvedValue({ url: '/api/uploads/face.png', name: 'face.png', type: 'image/png', size: 1 });
  vi.spyOn(api, 'me').mockResolvedValue(user);
  const edits = openEdits();
  await act(() => edits.current.uploadImage('avatar', face));
  expect(edits.current.imageError).toBe('Upload failed.');
  await act(async () => edits.current.retryImage?.());
  // The retry sends the same file again, so the user need not choose or crop it a second time.
  expect(upload.mock.lastCall).toEqual([face]);
  expect(api.updateProfile).toHaveBeenLastCalledWith({ avatarUrl: '/api/uploads/face.png' });
  expect(edits.current.imageError).toBeNull();
});

test('whoever closes the settings while a picture is uploaded hears that it failed', async () => {
  const { result, unmount } = renderHook(() => useProfileEdits((state) => state), {
    wrapper: WindowStoresProvider,
  });
  // Replaced by the promise's reject once the upload starts, which lets the test decide when it
  // fails.
  let fail = (_reason: Error) => {};
  vi.spyOn(api, 'upload').mockReturnValue(new Promise((_, reject) => (fail = reject)));
  // Taken before unmounting, since the upload has to outlive the component that started it.
  const { uploadImage } = result.current;
  // Not awaited yet: the settings must close while the upload is still open.
  const uploading = act(() => uploadImage('avatar', new File(['face'], 'face.png')));
  unmount();
  fail(new Error('Upload failed.'));
  await uploading;
  // With the settings gone there is no place left to show the error, so it goes to the page-wide
  // notices.
  expect(usePageNotices.getState().notices).toMatchObject([
    { title: 'Your avatar was not changed', body: 'Upload failed.' },
  ]);
});

test('a picture chosen in settings opened anew stays, though the first one arrives after it', async () => {
  // Collects one function per upload, in the order the uploads began, so the test can choose the
  // order of the answers.
  const arrive: (() => void)[] = [];
  vi.spyOn(api, 'upload').mockImplementation(
    ({ name, type, size }) =>
      new Promise((resolve) => arrive.push(() => resolve({ url: `/api/uploads/${name}`, name, type, size }))),
  );
  vi.spyOn(api, 'me').mockResolvedValue(user);
  // Two separate sets of edits, like settings that were closed and opened again.
  const [first, second] = [openEdits(), openEdits()];
  await act(async () => {
    const uploads = [
      first.current.uploadImage('avatar', new File([], 'large.png')),
      second.current.uploadImage('avatar', new File([], 'small.png')),
    ];
    // Answers the newer upload first and the older one last. Both must have reached api.upload by
    // now, as the loop covers only the answers collected so far.
    for (const answer of arrive.toReversed()) answer();
    await Promise.all(uploads);
  });
  // The older picture arrives last but must not be the last one saved.
  expect(vi.mocked(api.updateProfile).mock.lastCall).toEqual([{ avatarUrl: '/api/uploads/small.png' }]);
});
