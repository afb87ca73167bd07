import { parseEventLink } from '@/core/links/eventLink';
import { parseRoomLink } from '@/core/links/roomLink';
import { parseWatchLink } from '@/core/links/watchLink';
import { sendPageEvent } from '@/core/pageEvents';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { useWatchTargetStore } from '@/media/watchTarget';
import styles from './MessageLink.module.css';

/** Opens the place in this program that a link leads to; undefined for links that lead elsewhere. */
function wayTo(url: string): (() => void) | undefined {
  const target = parseWatchLink(url);
  if (target) return () => useWatchTargetStore.getState().open(target);
  const invitation = parseRoomLink(url);
  if (invitation) return () => sendPageEvent('velmora:open-room-link', invitation);
  const eventId = parseEventLink(url);
  if (eventId) return () => sendPageEvent('velmora:open-event', eventId);
  return undefined;
}

/** A link in the text of a message. */
export function MessageLink({ url }: { url: string }) {
  const open = wayTo(url);
  if (!open) {
    return (
      <OutsideLink href={url} className={styles.link}>
        {url}
      </OutsideLink>
    );
  }
  return (
    <a
      href={url}
      className={styles.link}
      onClick={(event) => {
        // For a tab of its own: whoever is in a talk or has begun something stays in it.
        if (event.ctrlKey || event.metaKey || event.shiftKey) return;
        event.preventDefault();
        open();
      }}
    >
      {url}
    </a>
  );
}
