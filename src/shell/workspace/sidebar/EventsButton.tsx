/*
 * Draws the sidebar's button for the server's events, which opens the events window and, under a
 * mouse, a card. One list from useServerEvents feeds the name, the line below it, the live tag and
 * the card.
 */
import { Calendar } from 'lucide-react';
import { useState } from 'react';
import { useArrival } from '@/core/ui/hooks/useArrival';
import { EventsHoverCard } from '@/servers/feature';
import { eventsLine, focusedEvent, useServerEvents } from '../events';
import { openOverlay, useOverlaysStore } from '../overlaysStore';
import styles from './EventsButton.module.css';

export function EventsButton() {
  const events = useServerEvents();
  const [hovered, setHovered] = useState(false);
  // Arrivals by touch or pen leave hovered as it is, so a tap opens the window without the card.
  const arrival = useArrival(({ pointerType }) => pointerType === 'mouse' && setHovered(true));
  // The card gives way to the open window, even while the mouse still rests on the button.
  const windowOpen = useOverlaysStore((state) => !!state.events);
  const isLive = events.some(({ status }) => status === 'Active');
  return (
    <div className={styles.place} {...arrival} onPointerLeave={() => setHovered(false)}>
      <button
        type="button"
        className={styles.button}
        title="Events"
        onClick={() => openOverlay('events', {})}
      >
        <Calendar />
        <span className="grow">
          <b className="cut">{focusedEvent(events)?.name ?? 'Events'}</b>
          <small className="cut">{eventsLine(events)}</small>
        </span>
        {isLive && <span className="tag live">Live</span>}
      </button>
      {hovered && !windowOpen && events.length > 0 && <EventsHoverCard events={events} />}
    </div>
  );
}
