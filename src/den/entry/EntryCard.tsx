import { DoorOpen } from 'lucide-react';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { DenEntryRequest } from '@/core/wire/dens';
import styles from './EntryCard.module.css';
import type { EntryRequests } from './useEntryRequests';

/** Slides in beside whatever the owner is doing, and leaves the focus there. */
export function EntryCard({ requests, error, answering, answer, retry }: EntryRequests) {
  return (
    <section className={styles.card} aria-label="Room entry requests" data-keeps-keys>
      <header>
        <DoorOpen aria-hidden />
        <div>
          <h2>Someone's at your room</h2>
          <p>Approval is for this visit only.</p>
        </div>
      </header>
      {error && <ErrorNote onRetry={retry}>{error}</ErrorNote>}
      <ul>
        {requests.map((request) => (
          <li key={request.id}>
            <VisitorFace {...request} />
            <p>
              <b>{request.visitorName}</b> wants to enter your room.
            </p>
            <div className={styles.answers}>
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
