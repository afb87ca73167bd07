/*
 * Draws a dialog with figures at the top and four tabs of lists below, all from the `data` it is
 * given. The chosen tab is its one piece of state; totals and badges are worked out anew on each
 * render. Friends and Activity share `People`, with a filtered list for the latter, while
 * `Conversations` and `Rooms` pick what they need from `data`. The rows are for reading and lead
 * nowhere. A lost connection or a failed load is told above the lists, so these have to word their
 * empty state to match.
 */
import { MessageCircle, Mic, Radar, Users, X, Zap } from 'lucide-react';
import { useRef, useState } from 'react';
import { plainWords } from '@/core/messages/marks';
import { Avatar } from '@/core/ui/Avatar';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { IconButton } from '@/core/ui/IconButton';
import styles from './DenDashboard.module.css';
import type { RadarFriend } from './radar';
import type { DenDashboardData } from './useDenDashboardData';

/**
 * The order here is the order of the buttons. A tab added to this list also needs its own branch
 * in the content section, where an unknown id falls through to `People`.
 */
const DASHBOARD_TABS = [
  { id: 'friends', label: 'Friends', heading: 'Friends online', Icon: Users },
  { id: 'activity', label: 'Activity', heading: "What everyone's up to", Icon: Zap },
  { id: 'messages', label: 'Messages', heading: 'Recent messages', Icon: MessageCircle },
  { id: 'rooms', label: 'Live rooms', heading: 'Live voice rooms', Icon: Mic },
] as const;

/**
 * Taken from the list above, which `as const` keeps as literal ids, so a misspelt tab id does not
 * compile.
 */
type TabId = (typeof DASHBOARD_TABS)[number]['id'];

/**
 * Limits the rows in the Messages tab. The slice takes them from the front, so the order in `data`
 * decides which are shown.
 */
const CONVERSATIONS = 8;

interface DenDashboardProps {
  data: DenDashboardData;
  onClose: () => void;
}

/** What the owner's friends are up to, read without leaving the room. */
export function DenDashboard({ data, onClose }: DenDashboardProps) {
  // Lives as long as the dashboard is mounted, so a newly mounted one starts with the friends.
  const [chosen, setChosen] = useState<TabId>('friends');
  // Passed to the dialog as its initial focus and attached to the close button in the bar.
  const close = useRef<HTMLButtonElement>(null);
  const { connected, people, rooms, error, loading, retry } = data;
  // Adds up all conversations, including those beyond the rows shown: counts of 2, 3 and 0 give 5.
  // With no entries the sum starts and ends at 0.
  const unread = Object.values(data.unread).reduce((sum, count) => sum + count, 0);
  // `find` may return undefined as far as the types know; the fallback to the first tab spares the
  // code below a check.
  const tab = DASHBOARD_TABS.find(({ id }) => id === chosen) ?? DASHBOARD_TABS[0];
  // Tabs left out here get a badge count of 0 where the buttons are drawn.
  const news: Partial<Record<TabId, number>> = { friends: people.length, messages: unread };
  return (
    <Dialog
      title="Your social radar"
      hideHeader
      bare
      mark="den-overlay"
      className={styles.frame}
      onClose={onClose}
      initialFocus={close}
    >
      <div className={styles.screen}>
        <header className={styles.bar}>
          <span className={styles.dots} aria-hidden>
            <i />
            <i />
            <i />
          </span>
          <span className={styles.caption}>
            <Radar aria-hidden /> Velmora · Radar
          </span>
          <span className={styles.address} aria-hidden>
            ● home.velmora/my-room/radar
          </span>
          <IconButton
            ref={close}
            label="Close dashboard"
            title="Close (Esc)"
            icon={<X />}
            onClick={onClose}
          />
        </header>

        <aside className={styles.side}>
          <small>MY ROOM / PERSONAL DESKTOP</small>
          <h2>Your social radar</h2>
          <nav aria-label="Dashboard">
            {DASHBOARD_TABS.map(({ id, label, Icon }) => (
              <button
                key={id}
                type="button"
                aria-label={label}
                aria-pressed={id === chosen}
                onClick={() => setChosen(id)}
              >
                <Icon aria-hidden />
                <span>{label}</span>
                <Badge count={news[id] ?? 0} max={99} />
              </button>
            ))}
          </nav>
          <p>A little window into your world. Only visible to you.</p>
        </aside>

        <div className={styles.main}>
          <dl className={styles.stats}>
            <Stat value={people.length} label="friends online" />
            <Stat value={loading || error ? '--' : rooms.length} label="live rooms" />
            <Stat value={unread} label="unread messages" />
          </dl>
          {!connected && (
            <p className="note" role="status">
              Reconnecting... Live presence and activities are temporarily unavailable.
            </p>
          )}
          {error && <ErrorNote onRetry={retry}>{error}</ErrorNote>}
          {/* biome-ignore lint/a11y/noNoninteractiveTabindex: long lists are scrolled with the keyboard */}
          <section aria-label={tab.label} tabIndex={0} className={styles.content}>
            <h3>{tab.heading}</h3>
            {chosen === 'messages' ? (
              <Conversations data={data} />
            ) : chosen === 'rooms' ? (
              <Rooms data={data} />
            ) : (
              <People
                people={chosen === 'activity' ? people.filter(({ activity }) => activity) : people}
                whenNone={
                  !connected
                    ? 'Waiting for live status...'
                    : chosen === 'friends'
                      ? 'No friends online right now. Settle in and check back soon.'
                      : 'Quiet for now. Games, music and room activity will appear here.'
                }
              />
            )}
          </section>
          <footer>Live updates from Home. No need to leave your room.</footer>
        </div>
      </div>
    </Dialog>
  );
}

/**
 * Takes a string as well as a number, so that "--" can stand where the number of rooms is not
 * known: a 0 would claim that there are none.
 */
const Stat = ({ value, label }: { value: number | string; label: string }) => (
  <div>
    <dd>{value}</dd>
    <dt>{label}</dt>
  </div>
);

const Nothing = ({ children }: { children: string }) => <p className={styles.nothing}>{children}</p>;

/**
 * The caller words the empty state, because the same list serves two tabs and can be empty for
 * different reasons: no connection, no friends online, or friends who are doing nothing in
 * particular.
 */
function People({ people, whenNone }: { people: readonly RadarFriend[]; whenNone: string }) {
  if (!people.length) return <Nothing>{whenNone}</Nothing>;
  // The small line shows the activity, else the custom status, else a fixed phrase. An empty
  // activity falls through, so a friend with activity "" and custom status "Reading" shows
  // "Reading". For the mark beside it, Online needs no extra class, Away has its own, and what
  // remains is Do not disturb.
  return (
    <ul>
      {people.map(({ id, displayName, avatarUrl, accentColor, status, activity, customStatus }) => (
        <li key={id}>
          <Avatar name={displayName} url={avatarUrl} color={accentColor} />
          <span>
            <b>{displayName}</b>
            <small className="cut">{activity || customStatus || 'Just hanging out'}</small>
          </span>
          <span
            className={cx(
              styles.status,
              status !== 'Online' && (status === 'Away' ? styles.away : styles.busy),
            )}
          >
            {status}
          </span>
        </li>
      ))}
    </ul>
  );
}

/**
 * Does not look at `connected`, unlike the other lists: conversations that are already there stay
 * readable while the connection is down.
 */
function Conversations({ data: { conversations, unread } }: { data: DenDashboardData }) {
  if (!conversations.length)
    return <Nothing>No conversations yet. Your recent messages will show up here.</Nothing>;
  // A last message without any plain words gets the same text as a missing one, and the time is
  // left out when there is none.
  return (
    <ul>
      {conversations.slice(0, CONVERSATIONS).map(({ id, user, lastMessage, lastAt }) => {
        // Conversations without an entry count as read and get no badge. The label carries the
        // full count, so 120 unread are read out as 120 although the badge has a maximum of 99.
        const count = unread[id] ?? 0;
        return (
          <li key={id}>
            <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} />
            <span>
              <b>{user.displayName}</b>
              <small className="cut">{plainWords(lastMessage) || 'No messages yet'}</small>
            </span>
            {lastAt && <time dateTime={lastAt}>{formatDayTime(lastAt)}</time>}
            {count > 0 && (
              <span role="img" aria-label={`${count} unread messages`}>
                <Badge count={count} max={99} />
              </span>
            )}
          </li>
        );
      })}
    </ul>
  );
}

/**
 * The checks run from least to most certain: still loading, then nothing found, then the rooms
 * themselves.
 */
function Rooms({ data: { rooms, loading, error, connected } }: { data: DenDashboardData }) {
  // Comes before the rooms are looked at, since servers that are still loading may add more. The
  // figure at the top shows "--" for the same time.
  if (loading) return <Nothing>Loading rooms...</Nothing>;
  if (!rooms.length) {
    // The dashboard already shows the error with a way to retry. Saying here that no rooms are
    // active would be a claim nobody could check.
    if (error) return null;
    return (
      <Nothing>{connected ? 'No voice rooms are active right now.' : 'Waiting for live status...'}</Nothing>
    );
  }
  // The count is that of all people in the room, friends or not; one of them reads "1 person".
  return (
    <ul>
      {rooms.map(({ channel, server, userIds }) => (
        <li key={channel.id}>
          <i className={styles.live} aria-hidden />
          <span>
            <b>{channel.name}</b>
            <small className="cut">{server.name}</small>
          </span>
          <span className={styles.count}>
            {userIds.length} {userIds.length === 1 ? 'person' : 'people'} hanging out
          </span>
        </li>
      ))}
    </ul>
  );
}
