/*
 * Checks that a draft survives what happens while its requests are under way: typing during a
 * post, closing the form during an upload, and one refused image among several. Promises held open
 * by the tests stand for the slow server, and the hook is driven through edit, post and addImages
 * as a form would do it.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { useSuggestionsStore } from './suggestionsStore';
import { useNewIdea } from './useNewIdea';

test('what is typed while an idea is being posted is not lost', async () => {
  let answer = () => {};
  const create = () =>
    new Promise<void>((resolve) => {
      answer = resolve;
    });
  useSuggestionsStore.setState({ create });
  const onPosted = vi.fn();
  const { result } = renderHook(() => useNewIdea(onPosted));
  // The first round types nothing while the post is under way, so the draft is emptied and the
  // form closed. The second adds words, so the draft stays as typed and the form stays open, which
  // leaves onPosted at one call.
  for (const typed of ['', ' And also soup.']) {
    act(() => result.current.edit({ title: 'Warmer rooms', body: 'They are cold.' }));
    act(() => result.current.post());
    if (typed) act(() => result.current.edit({ body: `They are cold.${typed}` }));
    await act(async () => answer());
    expect(result.current.draft.body).toBe(typed && `They are cold.${typed}`);
  }
  // It closes the form.
  expect(onPosted).toHaveBeenCalledTimes(1);
});

test('an idea waits for its images, also when the board is closed and opened meanwhile', async () => {
  let answer = () => {};
  vi.spyOn(api, 'uploadSuggestionImage').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve({ url: '/wall.png', name: 'wall.png', type: 'image/png', size: 0 });
    }),
  );
  const open = () => renderHook(() => useNewIdea(vi.fn()));
  const first = open();
  act(() => first.result.current.edit({ title: 'Photo walls', images: [] }));
  act(() => void first.result.current.addImages([new File([], 'wall.png')]));
  // The upload is still under way here. The draft and the busy state are found by place, so the
  // next hook takes up both.
  first.unmount();

  const { result } = open();
  expect(result.current.canPost).toBe(false);
  await act(async () => answer());
  expect(result.current.canPost).toBe(true);
  expect(result.current.draft.images).toEqual(['/wall.png']);
});

test('an image that is refused keeps no other out of the idea', async () => {
  vi.spyOn(api, 'uploadSuggestionImage').mockImplementation(async ({ name }) => {
    if (name === 'a.png') throw new ApiError(413, 'Too large.');
    return { url: `/${name}`, name, type: 'image/png', size: 0 };
  });
  const { result } = renderHook(() => useNewIdea(vi.fn()));
  // The draft outlives the hook, so images from an earlier test are cleared first.
  act(() => result.current.edit({ images: [] }));
  await act(() => result.current.addImages(['a.png', 'b.png'].map((name) => new File([], name))));
  expect(result.current.draft.images).toEqual(['/b.png']);
  // The refusal names its file, and the loop has gone on to b.png.
  expect(result.current.error).toBe('a.png: Too large.');
});
