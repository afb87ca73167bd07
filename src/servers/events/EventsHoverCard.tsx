/*
 * Shows one event in detail and a few more by time and name below it. The first active event is
 * featured, or else the first of the list, and the others keep the order they came in.
 */
import { usePicture } from '@/core/ui/hooks/usePicture';
import type { ServerEvent } from '@/core/wire/events';
import { EventInterest, EventPlace, EventWhen } from './EventFacts';
import styles from './EventsHoverCard.module.css';

/**
 * With five events, one is featured and four remain: three are listed and the last line reads "+1
 * more".
 */
const MAX_OTHERS = 3;

/** A look at what is planned. It hangs below the element around it, which decides when it is shown. */
export function EventsHoverCard({ events }: { events: ServerEvent[] }) {
  const featured = events.find(({ status }) => status === 'Active') ?? events[0];
  // Hooks must run on every render in the same order, so this stands before the early return and
  // copes with a missing event.
  const cover = usePicture(featured?.coverImageUrl);
  if (!featured) return null;
  // Comparing by reference is enough, as the featured event was taken from this same array.
  const others = events.filter((event) => event !== featured);
  return (
    <div className={styles.card} role="tooltip">
      <div className="float">
        {cover && <img {...cover} className={styles.cover} alt="" />}
        <div className={styles.featured}>
          <EventWhen event={featured} />
          <b>{featured.name}</b>
          {featured.description && <p className="cut">{featured.description}</p>}
          <div className="row">
            <EventPlace event={featured} />
            <EventInterest event={featured} />
          </div>
        </div>
        {others.length > 0 && (
          <ul>
            {others.slice(0, MAX_OTHERS).map((event) => (
              <li key={event.id}>
                <EventWhen event={event} />
                <span className="cut">{event.name}</span>
              </li>
            ))}
            {others.length > MAX_OTHERS && <li className="dim">+{others.length - MAX_OTHERS} more</li>}
          </ul>
        )}
        <footer>Click to open events</footer>
      </div>
    </div>
  );
}
