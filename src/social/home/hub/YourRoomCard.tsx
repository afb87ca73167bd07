/*
 * Shows the likes, visits, streak and present visitors of one's own room, with ways to enter it,
 * share a link or drop in on a friend. The figures come from the Home news store, apart from the
 * streak, which is handed in. The copy button keeps its own state, and the room tour picks its
 * host only when pressed.
 */
import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { roomLink } from '@/core/links/roomLink';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { densAvailable } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { useDenVisitStore } from '@/den/denVisitStore';
import { CountUpNumber } from './CountUpNumber';
import { HubCard } from './HubCard';
import { useHomeNews } from './homeNews';
import styles from './YourRoomCard.module.css';

const COPIED_MS = 2500;

interface YourRoomCardProps {
  streak: number;
  onEnter: () => void;
}

/** How one's own Den is doing. */
export function YourRoomCard({ streak, onEnter }: YourRoomCardProps) {
  const stats = useHomeNews((state) => state.denStats);
  const visitors = useHomeNews((state) => state.highlights?.visitors.length ?? 0);
  const hasFriends = useSocialStore((state) => state.friends.length > 0);
  // Missing news counts as 0, so the figures show from the start. The label is also the key, so a
  // streak going from 1 to 2 turns "day" into "days" and mounts that figure anew.
  const figures = [
    { value: stats?.likes ?? 0, label: '❤️ likes' },
    { value: stats?.visits ?? 0, label: '👣 visits' },
    { value: streak, label: `🔥 ${streak === 1 ? 'day' : 'days'} in a row` },
    { value: visitors, label: '🏡 inside now' },
  ];
  return (
    <HubCard title="Your room" index={8}>
      <div className={styles.room}>
        <div className={styles.figures}>
          {figures.map(({ value, label }) => (
            <div key={label}>
              <b>
                <CountUpNumber value={value} />
              </b>
              {label}
            </div>
          ))}
        </div>
        <div className={styles.actions}>
          {densAvailable && <Button onClick={onEnter}>Enter My Room</Button>}
          <CopyLinkButton />
        </div>
        <p className={styles.hint}>Share the link and friends can ask to visit. It works for 7 days.</p>
        {densAvailable && hasFriends && (
          <button type="button" className={styles.tour} onClick={visitSomebody}>
            <span aria-hidden>🎲</span>
            <span className="two grow">
              <b>Room tour</b>
              <small className="cut">Drop in on a random friend's room</small>
            </span>
            <span aria-hidden>→</span>
          </button>
        )}
      </div>
    </HubCard>
  );
}

function CopyLinkButton() {
  const [isCopied, setCopied] = useState(false);
  // Turns the label back after 2.5 seconds, and drops the timer if the button goes away first. A
  // second copy within that time sets true again, which does not rerun this, so the first timer
  // still counts.
  useEffect(() => {
    if (!isCopied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(timer);
  }, [isCopied]);

  const { error, run } = useAction();
  const copy = () =>
    run(
      async () => {
        const { token } = await api.denInviteLink();
        await navigator.clipboard.writeText(roomLink(token));
        // Reached only once the link is fetched and written to the clipboard; if either step
        // fails, the rejection skips it.
        setCopied(true);
      },
      () => 'Not copied. Try again',
    );
  return (
    <Button variant="quiet" onClick={copy}>
      {isCopied ? '✓ Link copied' : (error ?? '🔗 Copy room link')}
    </Button>
  );
}

/** Rather somebody who is at home. */
function visitSomebody() {
  const { friends } = useSocialStore.getState();
  const { denUsers } = usePresenceStore.getState();
  const atHome = friends.filter(({ id }) => denUsers.includes(id));
  // With nobody at home, any friend will do.
  const hosts = atHome.length > 0 ? atHome : friends;
  // Math.random stays below 1, so the index stays in range: with 3 hosts, 0.7 gives 2.1 and so
  // index 2. An empty list gives undefined, which the next line catches.
  const host = hosts[Math.floor(Math.random() * hosts.length)];
  if (host) useDenVisitStore.getState().visit(host.id, host.displayName);
}
