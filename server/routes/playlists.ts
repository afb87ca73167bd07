/** Tells the videos of a playlist, as far as the server has been told where to look. */
import type { Area } from '../area';
import { Refusal } from '../refusal';

/** Feeds and pages write the ids in different ways, always after this name. */
const VIDEO_ID = /videoId\W{1,5}([\w-]{11})(?![\w-])/g;
const MAX_VIDEOS = 200;
const PATIENCE_MS = 8000;

export function playlistRoutes({ handle, playlistUrl }: Area): void {
  handle('youtubePlaylist', async ({ query: { list } }) => {
    const page = playlistUrl && (await read(playlistUrl + list));
    const videoIds = [...new Set(Array.from((page || '').matchAll(VIDEO_ID), ([, id = '']) => id))];
    if (videoIds.length === 0) {
      throw new Refusal(502, 'Could not read that playlist. Check that it is public.');
    }
    return { videoIds: videoIds.slice(0, MAX_VIDEOS) };
  });
}

async function read(url: string): Promise<string> {
  try {
    const answer = await fetch(url, { signal: AbortSignal.timeout(PATIENCE_MS) });
    return answer.ok ? await answer.text() : '';
  } catch {
    return '';
  }
}
