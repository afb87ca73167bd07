/*
 * Runs the useDecorating hook against a mocked API and checks what becomes of unsaved work when
 * the page closes, when an answer is lost and when the owner wants to go elsewhere during a save.
 * Each start loads the modules anew, as a reloaded page would, so a draft can't survive in a
 * module's variables. Tests therefore import the API after startDecorating, to spy on the same
 * instance that the hook uses.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { defaultDen, makeItem } from '@/core/den/presets';
import type { DenLayout } from '@/core/wire/den';
import type { CurrentUser } from '@/core/wire/people';
import { requestLeave } from '../leaveRequest';

const den: DenLayout = { ...defaultDen(), revision: 1 };
const painted = { ...den, wall: '#ffffff' };

/** On a page of its own. */
async function startDecorating(now = den) {
  vi.resetModules();
  const { useAuthStore } = await import('@/core/auth/authStore');
  useAuthStore.setState({ user: { id: 'ada' } as CurrentUser });
  const { useDecorating } = await import('./useDecorating');
  const { result } = renderHook(() => useDecorating({ ownerId: 'ada', onSaved: vi.fn(), onEnd: vi.fn() }));
  act(() => result.current.start(now));
  // A function, because every render replaces result.current; an editor kept from earlier would
  // hold old data and callbacks.
  return () => result.current.editor;
}

test('unsaved work is gone on with after the session has ended, until its owner drops it', async () => {
  const editor = await startDecorating();
  act(() => editor()?.onChange(painted));
  // Tells the page that it is being closed; the start that follows has to find the draft again.
  window.dispatchEvent(new Event('pagehide'));

  const next = await startDecorating();
  expect(next()).toMatchObject({ data: painted, before: den });
  act(() => next()?.onCancel());
  // Nor does it come back in a copy of the tab, or after a crash, of which the page isn't told.
  expect((await startDecorating())()?.data).toEqual(den);
});

test('unsaved work is gone on with in the Den as another device has furnished it since', async () => {
  const editor = await startDecorating();
  act(() => editor()?.onChange(painted));
  window.dispatchEvent(new Event('pagehide'));

  // The other device took away the first piece, while the draft changed just the wall, so both
  // changes should show.
  const now = { ...den, items: den.items.slice(1), revision: 2 };
  const { data, before } = (await startDecorating(now))() ?? {};
  expect(data).toMatchObject({ wall: painted.wall, items: now.items });
  // The comparison has to move on to the newer Den too, or the piece removed there would look like
  // the draft's own change.
  expect(before).toEqual(now);
});

test('a piece moved after a save whose answer was lost stands in one place', async () => {
  const editor = await startDecorating();
  const [{ api }, { ApiError }] = await Promise.all([
    import('@/core/api/api'),
    import('@/core/api/apiError'),
  ]);
  // Plays the server's copy, which goes up by one revision with each accepted save.
  let kept = { ...den, revision: 1 };
  let isLineUp = false;
  vi.spyOn(api, 'den').mockImplementation(async () => kept);
  vi.spyOn(api, 'saveDen').mockImplementation(async (sent) => {
    if (sent.revision !== kept.revision) throw new ApiError(409, '');
    // Stored before the error is thrown: the save has arrived, and only its answer is lost. As the
    // error is no 409, saveWork gives up at once.
    kept = { ...sent, revision: kept.revision + 1 };
    if (!isLineUp) throw new Error('Cannot reach the server.');
    return kept;
  });
  const plant = makeItem('plant', 0, 0);
  const save = () => act(async () => editor()?.onSave());

  act(() => editor()?.onChange({ ...den, items: [...den.items, plant] }));
  await save();
  // The plant goes from x 0 to x 1. If the first save weren't recognised as arrived, the plant at
  // 0 would pass for somebody else's and stand beside the moved one.
  const moved = { ...den, items: [...den.items, { ...plant, x: 1 }] };
  act(() => editor()?.onChange(moved));
  isLineUp = true;
  await save();
  // A save that got its answer ends the decorating.
  expect(editor()).toBeUndefined();
  expect(kept.items).toEqual(moved.items);
});

interface Doing {
  talk(kind: 'call' | 'voice'): void;
  saveFor(place: string): void;
}

// The second value is where the owner should be once the save is answered. Going on with voice
// leaves the first wish standing, a call or a plain leave drops it, and a later wish replaces it.
test.each<[string, string, (doing: Doing) => void]>([
  ['goes on', 'there', ({ talk }) => talk('voice')],
  ['stays after taking a call', '', ({ talk }) => talk('call')],
  ['is not taken there after leaving', '', () => requestLeave(() => undefined)],
  ['goes where they wanted last', 'elsewhere', ({ saveFor }) => requestLeave(() => saveFor('elsewhere'))],
])('whoever wanted elsewhere %s while their room was being saved', async (_, place, meanwhile) => {
  const editor = await startDecorating();
  const [{ api }, { sendPageEvent }] = await Promise.all([
    import('@/core/api/api'),
    import('@/core/pageEvents'),
  ]);
  const talk = (kind: 'call' | 'voice') => sendPageEvent('velmora:talk-begins', kind);
  let isAt = '';
  const saveFor = (to: string) =>
    editor()?.onSave(() => {
      isAt = to;
    });
  let answer = (_den: DenLayout) => {};
  const answered = new Promise<DenLayout>((resolve) => {
    // The executor runs at once, so answer is the real resolve before anything calls it, and the
    // test decides when the save ends.
    answer = resolve;
  });
  vi.spyOn(api, 'saveDen').mockReturnValue(answered);

  act(() => editor()?.onChange(painted));
  act(() => saveFor('there'));
  act(() => meanwhile({ talk, saveFor }));
  // Awaited, so that what follows the save has run before the place is checked.
  await act(async () => answer(painted));
  expect(isAt).toBe(place);
});
