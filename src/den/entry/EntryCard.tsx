import { DoorOpen } from 'lucide-react';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { keepFocus } from '@/core/ui/keepFocus';
import { goOnInRoom } from '@/core/ui/keepFocusIn';
import { settleGone, settleMoved } from '@/core/ui/settleMoved';
import type { DenEntryRequest } from '@/core/wire/dens';
import { useKeysToRoomAfter } from '@/visit/controls/keysToRoom';
import { settlePanel } from '@/visit/settlePanel';
import styles from './EntryCard.module.css';
import type { EntryRequests } from './useEntryRequests';

/** In a 3D room the mouse may be turning the head. */
function followMouse(hear: () => void) {
  document.addEventListener('pointerlockchange', hear);
  return () => document.removeEventListener('pointerlockchange', hear);
}

/** Windows are put at the end of the page. */
function followWindows(hear: () => void) {
  const seen = new MutationObserver(hear);
  seen.observe(document.body, { childList: true });
  return () => seen.disconnect();
}

/** A panel of the room moves down for the card, and back: "Remove" would be for the next song or photo there. */
const settleBelow = () => settlePanel(document.querySelector('[data-below-knocks]'));

/** Slides in beside whatever the owner is doing, and leaves the focus there. */
export function EntryCard({ requests, error, answering, answer, retry }: EntryRequests) {
  const isLooking = useSyncExternalStore(followMouse, () => document.pointerLockElement !== null);
  const isBehindWindow = useSyncExternalStore(
    followWindows,
    () => document.querySelector('body > :is(.scrim, .lightbox-overlay):not(.leaving)') !== null,
  );
  useKeysToRoomAfter();
  const count = requests.length;
  useEffect(() => {
    settleBelow();
    return settleBelow;
  }, [count]);
  // The line keeps its room once it has shown: the buttons below it would jump from under the freed mouse.
  const [hasHint, setHasHint] = useState(isLooking);
  if (isLooking && !hasHint) setHasHint(true);
  return (
    <section
      className={cx(styles.card, isBehindWindow && styles.raised)}
      aria-label="Room entry requests"
      data-keeps-keys
      data-knocks
      onMouseDown={keepFocus}
      onKeyDown={goOnInRoom}
    >
      <header>
        <DoorOpen aria-hidden />
        <div>
          <h2>Someone's at your room</h2>
          <p>Approval is for this visit only.</p>
          {hasHint && (
            <p style={{ visibility: isLooking ? undefined : 'hidden' }}>
              Press <kbd>Alt</kbd> to free your mouse.
            </p>
          )}
        </div>
      </header>
      {error && <ErrorNote onRetry={retry}>{error}</ErrorNote>}
      <ul ref={settleMoved}>
        {requests.map((request) => (
          <li key={request.id}>
            <VisitorFace {...request} />
            <p>
              <b>{request.visitorName}</b> wants to enter your room.
            </p>
            <div ref={settleGone} className={cx('sudden', styles.answers)}>
              <Button
                variant="quiet"
                size="s"
                disabled={answering}
                onClick={() => void answer(request, false)}
              >
                Deny
              </Button>
              <Button
                variant="primary"
                size="s"
                disabled={answering}
                onClick={() => void answer(request, true)}
              >
                Approve visit
              </Button>
            </div>
          </li>
        ))}
      </ul>
    </section>
  );
}

function VisitorFace({ visitorId, visitorName }: DenEntryRequest) {
  const friend = useSocialStore(({ friends }) => friends.find(({ id }) => id === visitorId));
  return <Avatar name={visitorName} url={friend?.avatarUrl} color={friend?.accentColor} size={36} />;
}
