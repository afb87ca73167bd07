/*
 * Sums up how many friends are online, how many people talk in how many rooms, and how many
 * servers there are. Likes and visits, and the person's own mood or activity, come from the Home
 * news and are left out while it has none.
 */
import { useServersStore } from '@/core/servers/serversStore';

import { formatNowLine, type NowType } from '@/people/profile/nowLine';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { CountUpNumber } from './CountUpNumber';
import { useHomeNews } from './homeNews';
import { MoodMark } from './MoodMark';
import styles from './StatsStrip.module.css';

interface StatsStripProps {
  userId: string;
  onlineFriends: number;
  rooms: LiveRoom[];
}

/** The day in numbers. */
export function StatsStrip({ userId, onlineFriends, rooms }: StatsStripProps) {
  const serverCount = useServersStore((state) => state.servers.length);
  const stats = useHomeNews((state) => state.denStats);
  const own = useHomeNews((state) => state.nowByUser.get(userId));
  // Rooms with 2 and 3 people give 5, and no rooms give the starting 0. Somebody listed in two
  // rooms would count twice.
  const people = rooms.reduce((sum, { userIds }) => sum + userIds.length, 0);
  const mood = own?.mood ?? null;
  // Undefined without news of one's own. A mood alone still shows the last part, with "Mood set"
  // in place of the line.
  const nowLine = own && formatNowLine(own.nowType as NowType | null, own.nowText);
  return (
    <div className={styles.stats}>
      <span>
        <i className={`pulse ${styles.pulse}`} />
        <b>
          <CountUpNumber value={onlineFriends} />
        </b>{' '}
        friends online
      </span>
      <span>
        <b>
          <CountUpNumber value={people} />
        </b>{' '}
        {people === 1 ? 'person' : 'people'} in{' '}
        <b>{rooms.length === 1 ? '1 room' : `${rooms.length} rooms`}</b>
      </span>
      <span>
        <b>
          <CountUpNumber value={serverCount} />
        </b>{' '}
        {serverCount === 1 ? 'server' : 'servers'}
      </span>
      {stats && (
        <span title="Likes and visits to My Room">
          ❤️{' '}
          <b>
            <CountUpNumber value={stats.likes} />
          </b>{' '}
          · 👣{' '}
          <b>
            <CountUpNumber value={stats.visits} />
          </b>{' '}
          in My Room
        </span>
      )}
      {(mood || nowLine) && (
        <span className={styles.now}>
          {mood && <MoodMark mood={mood} sizePx={15} />} {nowLine ?? 'Mood set'}
        </span>
      )}
    </div>
  );
}
