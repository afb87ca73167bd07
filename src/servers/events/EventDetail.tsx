/*
 * Shows one event in a window, with its facts and the people interested on two tabs, and a foot
 * whose buttons follow from status and rights. The event comes in as a prop and changes go out
 * through callbacks, so an outcome is seen only once the parent passes the changed event. The
 * chosen tab is the only state declared here, and people on both tabs pass through one mapping
 * before they are drawn.
 */
import { Check, Ellipsis, Link, Pencil, Users, X } from 'lucide-react';
import { useState } from 'react';
import { eventLink } from '@/core/links/eventLink';
import { Avatar, Faces } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useCopy } from '@/core/ui/hooks/useCopy';
import { IconButton } from '@/core/ui/IconButton';
import { Segmented } from '@/core/ui/Segmented';
import { WindowBody, WindowDialog, WindowFoot } from '@/core/ui/window/WindowDialog';
import type { EventPerson, ServerEvent } from '@/core/wire/events';
import { EventCover } from './EventCover';
import styles from './EventDetail.module.css';
import { EventFact, EventPlace, EventWhen } from './EventFacts';
import { InterestButton } from './InterestButton';

interface EventDetailProps {
  event: ServerEvent;
  /**
   * Brings in the menu and the buttons for starting and ending. Copying the link does not depend
   * on it, nor does showing interest.
   */
  canManage: boolean;
  /** A change to it is on the way. */
  busy: boolean;
  /**
   * Null while there is nothing to report. It stands above the tabs, so it is seen on either of
   * them.
   */
  error: string | null;
  onClose: () => void;
  onInterest: () => void;
  onEdit: () => void;
  /**
   * Calls off the event itself, whereas onClose only shuts this window.
   */
  onCancelEvent: () => void;
  /**
   * In EventsModal this opens a dialog that asks first and sends no request by itself. Its button
   * stays enabled while busy.
   */
  onStart: () => void;
  onEnd: () => void;
}

export function EventDetail(props: EventDetailProps) {
  const { event, canManage, busy, error, onClose, onInterest, onEdit, onCancelEvent, onStart, onEnd } = props;
  // The status settles the foot. "Scheduled" lets a manager edit and start, "Active" swaps Start
  // for End Event and takes the interest button away. Cancelling is offered to a manager in both.
  const { status, interestedCount, interested } = event;
  // Stays as chosen when the event prop is replaced by a newer one, so an update does not throw
  // the reader back to the first tab.
  const [tab, setTab] = useState<'info' | 'people'>('info');
  const { copied, copy } = useCopy();
  return (
    <WindowDialog title={event.name} mark="ev-overlay" widthPx={520} onClose={onClose}>
      <header className={styles.head}>
        <EventCover event={event} />
        <h2>{event.name}</h2>
        <IconButton label="Close" icon={<X />} className={styles.close} onClick={onClose} />
      </header>
      <WindowBody className={styles.body}>
        {error && <ErrorNote>{error}</ErrorNote>}
        <Segmented
          label="Show"
          fill
          value={tab}
          options={[
            { value: 'info', label: 'Event Info' },
            { value: 'people', label: `${interestedCount} Interested` },
          ]}
          onChange={setTab}
        />
        {tab === 'info' ? <EventInfo event={event} /> : <InterestedPeople people={interested} />}
      </WindowBody>
      <WindowFoot>
        {canManage && (
          <MenuButton
            align="start"
            side="top"
            mark="ev-overlay"
            trigger={<IconButton label="More" icon={<Ellipsis />} />}
          >
            {status === 'Scheduled' && (
              <MenuItem icon={<Pencil />} onSelect={onEdit}>
                Edit event
              </MenuItem>
            )}
            <MenuItem icon={<X />} danger disabled={busy} onSelect={onCancelEvent}>
              Cancel event
            </MenuItem>
          </MenuButton>
        )}
        <span className="grow" />
        <Button variant="quiet" className={styles.copy} onClick={() => copy(eventLink(event.id))}>
          {copied ? <Check className="s" aria-hidden /> : <Link className="s" aria-hidden />}
          <span>{copied ? 'Copied!' : 'Copy Link'}</span>
        </Button>
        {status !== 'Active' && <InterestButton event={event} disabled={busy} onClick={onInterest} />}
        {canManage && status === 'Scheduled' && (
          <Button variant="primary" onClick={onStart}>
            Start
          </Button>
        )}
        {canManage && status === 'Active' && (
          <Button disabled={busy} onClick={onEnd}>
            End Event
          </Button>
        )}
      </WindowFoot>
    </WindowDialog>
  );
}

/**
 * Translates a person's field names into those that Avatar and Faces take. The creator and the
 * interested people both go through it, so a renamed field needs changing only here.
 */
const faceOf = ({ id, displayName, avatarUrl, accentColor }: EventPerson) => ({
  id,
  name: displayName,
  url: avatarUrl,
  color: accentColor,
});

function EventInfo({ event }: { event: ServerEvent }) {
  // The sentence uses the count and the faces use the list. An empty list hides the faces whatever
  // the count says, and a count of 1 reads "1 person is interested".
  const { interestedCount, interested, creator, description } = event;
  return (
    <>
      <div className={styles.facts}>
        <EventWhen event={event} />
        <EventPlace event={event} />
        <EventFact>
          <Users className="s" aria-hidden />
          <span className="grow">
            {interestedCount} {interestedCount === 1 ? 'person is' : 'people are'} interested
          </span>
          {interested.length > 0 && <Faces people={interested.map(faceOf)} max={5} size={24} />}
        </EventFact>
        <EventFact>
          <Avatar {...faceOf(creator)} size={18} />
          Created by {creator.displayName}
        </EventFact>
      </div>
      {description && <p className={styles.description}>{description}</p>}
    </>
  );
}

function InterestedPeople({ people }: { people: EventPerson[] }) {
  // Decided by the list, not by the count in the tab's label, so that an empty list element is not
  // drawn.
  if (people.length === 0) return <p className="dim">No one is interested yet.</p>;
  return (
    <ul className={styles.people}>
      {people.map((person) => (
        <li className="row" key={person.id}>
          <Avatar {...faceOf(person)} size={32} />
          <span className="cut">{person.displayName}</span>
        </li>
      ))}
    </ul>
  );
}
