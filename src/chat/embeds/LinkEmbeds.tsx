import { useMemo } from 'react';
import { parseEventLink } from '@/core/links/eventLink';
import { parseRoomLink } from '@/core/links/roomLink';
import { parseWatchLink } from '@/core/links/watchLink';
import { sendPageEvent } from '@/core/pageEvents';
import { WatchLinkCard } from '@/media/WatchLinkCard';
import { DenInviteCard } from './InviteCard';
import { LinkPreviewCard } from './LinkPreviewCard';
import { YouTubeEmbed } from './YouTubeEmbed';
import { tryParseYouTubeLink } from './youtubeLinks';

/** What the links of a message lead to. */
export function LinkEmbeds({ urls, hidden }: { urls: string[]; hidden?: boolean }) {
  if (urls.length === 0) return null;
  return (
    <div className="link-embeds" hidden={hidden}>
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
  // A preview of this very program would say nothing of the event.
  if (parseEventLink(url)) return null;
  const video = tryParseYouTubeLink(url);
  if (video) return <YouTubeEmbed url={url} videoId={video.videoId} start={video.position} />;
  return <LinkPreviewCard url={url} />;
}
