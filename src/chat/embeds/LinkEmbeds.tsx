import { useMemo } from 'react';
import { sendPageEvent } from '@/core/pageEvents';
import { parseRoomLink } from '@/core/rooms/roomLink';
import { WatchLinkCard } from '@/media/WatchLinkCard';
import { parseWatchLink } from '@/media/watchTarget';
import { DenInviteCard } from './InviteCard';
import { LinkPreviewCard } from './LinkPreviewCard';
import { YouTubeEmbed } from './YouTubeEmbed';
import { tryParseYouTubeLink } from './youtubeLinks';

/** What the links of a message lead to. */
export function LinkEmbeds({ urls }: { urls: string[] }) {
  if (urls.length === 0) return null;
  return (
    <div className="link-embeds">
      {urls.map((url) => (
        <LinkEmbed key={url} url={url} />
      ))}
    </div>
  );
}

function LinkEmbed({ url }: { url: string }) {
  // Parsed once: the card loads anew for another target.
  const target = useMemo(() => parseWatchLink(url), [url]);
  if (target) return <WatchLinkCard target={target} />;
  const invitation = parseRoomLink(url);
  if (invitation) {
    return (
      <DenInviteCard
        action="Ask to enter"
        onEnter={() => sendPageEvent('velmora:open-room-link', invitation)}
      />
    );
  }
  const video = tryParseYouTubeLink(url);
  if (video) return <YouTubeEmbed url={url} videoId={video.videoId} start={video.position} />;
  return <LinkPreviewCard url={url} />;
}
