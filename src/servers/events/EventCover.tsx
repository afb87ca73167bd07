/*
 * Fills an event's cover with its picture or, when the picture hook returns none, with the month
 * and day of its start.
 */
import type { CSSProperties } from 'react';
import { useServersStore } from '@/core/servers/serversStore';
import { cx } from '@/core/ui/cx';
import { usePicture } from '@/core/ui/hooks/usePicture';
import { localFormat } from '@/core/ui/localFormat';
import type { ServerEvent } from '@/core/wire/events';
import styles from './EventCover.module.css';

const monthFormat = localFormat({ month: 'short' });

interface EventCoverProps {
  event: Pick<ServerEvent, 'coverImageUrl' | 'startTime'>;
  className?: string;
}

/** An event's picture. Without one the day is the picture, on the server's colour. */
export function EventCover({ event: { coverImageUrl, startTime }, className }: EventCoverProps) {
  const picture = usePicture(coverImageUrl);
  // The colour is that of the server selected in the store, as the event passed in names none.
  // Without a match, or with an empty colour, the style property is left unset.
  const color = useServersStore(
    ({ servers, currentId }) => servers.find(({ id }) => id === currentId)?.iconColor,
  );
  // getDate reads the viewer's time zone: a start at 23:30 UTC on the 5th shows 6 one hour further
  // east.
  const start = new Date(startTime);
  return (
    <span className={cx(styles.cover, className)}>
      {picture ? (
        <img {...picture} alt="" decoding="async" />
      ) : (
        <span className={styles.day} style={{ '--place': color || undefined } as CSSProperties} aria-hidden>
          {monthFormat.format(start)}
          <b>{start.getDate()}</b>
        </span>
      )}
    </span>
  );
}
