import { parseYouTubeLink, parseYouTubePlaylistId, tryParseYouTubeLink } from '@/chat/embeds/youtubeLinks';
import { api } from '@/core/api/api';
import { usable } from '@/core/api/usable';
import { playlist as videoList } from '@/core/wire/answers/videos';

interface LinkVideos {
  first: { videoId: string; position: number };
  /** What follows in the link's playlist. */
  rest: string[];
}

/** The videos that a link leads to. Fails with words for the person who gave it. */
export async function linkVideos(link: string): Promise<LinkVideos> {
  const playlist = parseYouTubePlaylistId(link);
  if (!playlist) return { first: parseYouTubeLink(link), rest: [] };

  const { videoIds: ids } = await usable(videoList, api.youtubePlaylist(playlist)).catch(() => ({
    videoIds: [] as string[],
  }));
  const video = tryParseYouTubeLink(link);
  const firstId = video?.videoId ?? ids[0];
  if (!firstId) throw new Error('Could not read that playlist. Check that it is public.');
  const at = ids.indexOf(firstId);
  return { first: video ?? { videoId: firstId, position: 0 }, rest: ids.slice(at + 1) };
}
