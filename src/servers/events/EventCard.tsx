/*
 * Draws an event as a card, either as a bare preview or with its controls, around one shared face.
 * The face lays out cover, time, name and description, and its caller supplies what stands around
 * the time. The full card keeps no state of its own: its buttons report to callbacks, and status,
 * place and rights decide which of them are there.
 */
import { Ellipsis, Share2 } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ServerEvent } from '@/core/wire/events';
import styles from './EventCard.module.css';
import { EventCover } from './EventCover';
import { EventInterest, type EventLocation, EventPlace, EventWhen } from './EventFacts';
import { isNewEvent } from './eventTimes';
import { InterestButton } from './InterestButton';

/** What a card shows of an event, also of one that is still being planned. */
type EventLook = EventLocation &
  Pick<ServerEvent, 'name' | 'description' | 'status' | 'startTime' | 'frequency' | 'coverImageUrl'>;

interface EventFaceProps {
  event: EventLook;
  /** Stands before and after the time. */
  before?: ReactNode;
  after?: ReactNode;
  /**
   * Needed only where an element outside the face takes the event's name as its label; the preview
   * leaves it out.
   */
  titleId?: string;
}

/**
 * Returns a fragment, so that its parts become direct children of the preview's div or the card's
 * button. It uses spans rather than divs because HTML allows only phrasing content inside a
 * button.
 */
function EventFace({ event, before, after, titleId }: EventFaceProps) {
  return (
    <>
      <EventCover event={event} className={styles.cover} />
      <span className={styles.text}>
        <span className={styles.top}>
          {before}
          <EventWhen event={event} />
          <span className="grow" />
          {after}
        </span>
        <b id={titleId}>{event.name}</b>
        {event.description && <small className="cut">{event.description}</small>}
      </span>
    </>
  );
}

/** The card without its controls, as a preview. */
export function EventPreview({ event, interestedCount }: { event: EventLook; interestedCount?: number }) {
  // The count is compared with undefined, so 0 people is still shown. A plain truth test on 0
  // would make React print a bare "0" without its icon.
  return (
    <article className={styles.card}>
      <div className={styles.main}>
        <EventFace
          event={event}
          after={interestedCount !== undefined && <EventInterest event={{ interestedCount }} />}
        />
      </div>
      <div className={styles.foot}>
        <EventPlace event={event} />
      </div>
    </article>
  );
}

interface EventCardProps {
  event: ServerEvent;
  /**
   * Only adds the "Details" button. The large button opens the event for everyone, through the
   * same callback.
   */
  canManage: boolean;
  /** A change to it is on the way. */
  busy: boolean;
  onOpen: () => void;
  onShare: () => void;
  onInterest: () => void;
  /**
   * Called with the event's own channel id, and only when that id is present and not empty.
   */
  onGoToChannel: (channelId: string) => void;
}

export function EventCard(props: EventCardProps) {
  const { event, canManage, busy, onOpen, onShare, onInterest, onGoToChannel } = props;
  const { creator, channelId } = event;
  // Gives this card an id of its own, so that many cards can stand on a page without clashing.
  // Article and button both point to it, which keeps the button's spoken name to the event's name
  // instead of all the text inside it.
  const titleId = useId();
  // A live event in a voice channel offers the way into it in place of sharing and interest. One
  // that is live elsewhere, or has no channel id, keeps those two.
  const isLive = event.status === 'Active';
  return (
    <article className={cx(styles.card, isLive && styles.live)} aria-labelledby={titleId}>
      <button type="button" className={styles.main} onClick={onOpen} aria-labelledby={titleId}>
        <EventFace
          event={event}
          titleId={titleId}
          before={isNewEvent(event) && <span className={cx('tag', styles.new)}>NEW</span>}
          after={
            <>
              <span className={styles.creator} title={creator.displayName}>
                <Avatar
                  name={creator.displayName}
                  url={creator.avatarUrl}
                  color={creator.accentColor}
                  size={22}
                />
              </span>
              <EventInterest event={event} />
            </>
          }
        />
      </button>
      <div ref={settleMoved} className={styles.foot}>
        <EventPlace event={event} />
        {canManage && <IconButton label="Details" icon={<Ellipsis />} onClick={onOpen} />}
        {isLive && event.locationType === 'Voice' && channelId ? (
          <Button variant="primary" size="s" onClick={() => onGoToChannel(channelId)}>
            Go to Channel
          </Button>
        ) : (
          <>
            <IconButton label="Share" icon={<Share2 />} onClick={onShare} />
            <InterestButton event={event} size="s" disabled={busy} onClick={onInterest} />
          </>
        )}
      </div>
    </article>
  );
}
