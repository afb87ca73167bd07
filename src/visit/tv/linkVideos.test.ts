/*
 * Checks how a link is split into the video to play first and those that follow it, with the
 * playlist request replaced by a fixed list of four.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { linkVideos } from './linkVideos';

/**
 * Eleven characters each, the length of a video id.
 */
const [one, two, three, four] = ['1', '2', '3', '4'].map((n) => n.repeat(11));
const LIST = 'list=PL0123456789';

afterEach(() => vi.restoreAllMocks());

// The third video is at index 2, so the rest starts at 3 and is `[four]`. An id that is not in the
// list gives -1, so the rest starts at 0 and is the whole list.
test.each([
  ['a video', `https://youtu.be/${one}?t=30`, { videoId: one, position: 30 }, []],
  [
    'one of a playlist',
    `https://www.youtube.com/watch?v=${three}&${LIST}`,
    { videoId: three, position: 0 },
    [four],
  ],
  [
    'a playlist',
    `https://www.youtube.com/playlist?${LIST}`,
    { videoId: one, position: 0 },
    [two, three, four],
  ],
  [
    'a video beside a playlist',
    `https://www.youtube.com/watch?v=${'x'.repeat(11)}&${LIST}`,
    { videoId: 'x'.repeat(11), position: 0 },
    [one, two, three, four],
  ],
])('a link to %s', async (_, link, first, rest) => {
  vi.spyOn(api, 'youtubePlaylist').mockResolvedValue({ videoIds: [one, two, three, four] as string[] });
  expect(await linkVideos(link)).toEqual({ first, rest });
});

test('a playlist that can’t be read still plays the video in its link', async () => {
  vi.spyOn(api, 'youtubePlaylist').mockRejectedValue(new Error('no'));
  expect(await linkVideos(`https://www.youtube.com/watch?v=${one}&${LIST}`)).toMatchObject({ rest: [] });
  await expect(linkVideos(`https://www.youtube.com/playlist?${LIST}`)).rejects.toThrow(
    'Check that it is public',
  );
});
