/*
 * Shows the person's own play time for a game and the friends who play or have played it. Own time
 * comes from the user's activity, the friends' from the activity of their servers, in two separate
 * loads, so that one can fail without the other. Who is playing right now comes from the presence
 * store, and gamePlayers merges this with the loaded records into one ordered list.
 */
import { useCallback } from 'react';
import { formatMinutes, formatTimeAgo } from '@/core/activity/activityFormats';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import type { PersonSummary } from '@/core/wire/people';
import styles from './GamePlayers.module.css';
import { gamePlayers } from './gamePlayers';

/**
 * Each server costs one request, so this bounds how many go out at once. Servers further down the
 * list add nothing to the play times.
 */
const MAX_SERVERS = 10;

/** How much the person and their friends play a game. What can't be loaded is left out. */
export function GamePlayers({ game }: { game: string }) {
  const user = useAuthStore((state) => state.user);
  const friends = useSocialStore((state) => state.friends);
  const activities = usePresenceStore((state) => state.activities);
  // The ids are joined into one string because strings compare by value: the same ids keep the
  // loader below unchanged, where a freshly built array would differ each time.
  const serverIds = useServersStore(({ servers }) =>
    servers
      .slice(0, MAX_SERVERS)
      .map(({ id }) => id)
      .join(' '),
  );
  const userId = user?.id;
  const own = useLoaded(
    useCallback(async () => {
      const played = userId ? await api.userActivity(userId) : [];
      // Names have to match exactly, including case. Undefined means no record for this game.
      return played.find((record) => record.game === game);
    }, [userId, game]),
  );
  const others = useLoaded(
    useCallback(async () => {
      // Splitting an empty string gives one empty id, not none, and would send a request for it;
      // hence the check.
      const ids = serverIds ? serverIds.split(' ') : [];
      // Each request catches its own failure and counts as an empty list, so one silent server
      // does not take the answers of the others with it. The flat result can hold the same friend
      // several times.
      return (await Promise.all(ids.map((id) => api.serverActivity(id).catch(() => [])))).flat();
    }, [serverIds]),
  );
  const mine = own.state === 'ready' ? own.value : undefined;
  // Until the servers have answered, the list holds just the friends who are playing now, as
  // presence needs no request here.
  const records = others.state === 'ready' ? others.value : [];
  // Entries without a lately record are those playing now, which is how the markup below tells the
  // two kinds apart.
  const players = gamePlayers({ game, friends, activities, records });

  return (
    <div className={styles.players}>
      {user && (
        <section>
          <h3>You</h3>
          <div className={styles.player}>
            <Face person={user} />
            <span className="grow">
              {mine ? (
                <>
                  Played <b className="num">{formatMinutes(mine.minutes)}</b> in the last 30 days ·{' '}
                  {formatTimeAgo(mine.lastPlayedAt)}
                </>
              ) : (
                'No play time here in the last 30 days.'
              )}
            </span>
          </div>
        </section>
      )}
      {players.length > 0 && (
        <section>
          <h3>Friends</h3>
          {players.map(({ friend, lately }) => (
            <div key={friend.id} className={styles.player}>
              <Face person={friend} />
              <span className="grow two">
                <b className="cut">{friend.displayName}</b>
                {lately ? (
                  <small className="num">
                    {formatMinutes(lately.minutes)} · {formatTimeAgo(lately.lastPlayedAt)}
                  </small>
                ) : (
                  <small className={styles.now}>Playing now</small>
                )}
              </span>
            </div>
          ))}
        </section>
      )}
    </div>
  );
}

function Face({ person }: { person: Pick<PersonSummary, 'displayName' | 'avatarUrl' | 'accentColor'> }) {
  return (
    <span title={person.displayName}>
      <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={34} />
    </span>
  );
}
