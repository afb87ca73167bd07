import { sendPageEvent } from '@/core/pageEvents';
import { parseRoomLink } from '@/core/rooms/roomLink';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { parseWatchLink, useWatchTargetStore } from '@/media/watchTarget';

/** A link in the text of a message. */
export function MessageLink({ url }: { url: string }) {
  const target = parseWatchLink(url);
  const invitation = parseRoomLink(url);
  if (!target && !invitation) return <OutsideLink href={url}>{url}</OutsideLink>;
  return (
    <a
      href={url}
      onClick={(event) => {
        event.preventDefault();
        if (target) useWatchTargetStore.getState().open(target);
        else if (invitation) sendPageEvent('velmora:open-room-link', invitation);
      }}
    >
      {url}
    </a>
  );
}
