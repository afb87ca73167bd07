/*
 * Works out which friends are around and what they are doing, and puts that into a few lines of
 * text. `friendsAround` joins the friends with presence and voice rooms; its result is then given
 * to `radarBoardText`. Both depend on their arguments alone.
 */
import type { PersonSummary } from '@/core/wire/people';
import type { LiveRoom } from '@/voice/activeVoiceRooms';

/** What the owner's social radar tells, without the page around it. */

type RadarStatus = 'Online' | 'Away' | 'Do not disturb';

export interface RadarFriend extends PersonSummary {
  status: RadarStatus;
  /** Everything they are up to; may be empty. */
  activity: string;
}

/**
 * The lists may overlap: one id can be online, away and in a Den at once.
 */
interface Whereabouts {
  online: readonly string[];
  away: readonly string[];
  dnd: readonly string[];
  denUsers: readonly string[];
  activities: Readonly<Record<string, string>>;
  spotifyActivities: Readonly<Record<string, { title: string; artist?: string }>>;
}

/**
 * Keeps the order of `friends`.
 */
export function friendsAround(
  friends: readonly PersonSummary[],
  { online, away, dnd, denUsers, activities, spotifyActivities }: Whereabouts,
  rooms: readonly LiveRoom[],
): RadarFriend[] {
  // The first match wins, so an id in both `dnd` and `away` is told as Do not disturb. Null means
  // it is in none of the lists.
  const statusOf = (id: string): RadarStatus | null => {
    if (dnd.includes(id)) return 'Do not disturb';
    if (away.includes(id)) return 'Away';
    return online.includes(id) ? 'Online' : null;
  };
  return friends.flatMap((friend) => {
    const { id } = friend;
    const status = statusOf(id);
    // An empty array makes `flatMap` drop the friend, even one who has a game or a room.
    if (!status) return [];
    const game = activities[id];
    const music = spotifyActivities[id];
    const room = rooms.find(({ userIds }) => userIds.includes(id));
    // Parts that do not apply are false, undefined or empty and are filtered out before joining. A
    // song without an artist is likewise just its title, with no dash after it.
    const activity = [
      denUsers.includes(id) && 'In My Room',
      game && `Playing ${game}`,
      music && [music.title, music.artist].filter(Boolean).join(' - '),
      room && `In ${room.channel.name}`,
    ]
      .filter(Boolean)
      .join(' / ');
    return { ...friend, status, activity };
  });
}

interface BoardFacts {
  isOwner: boolean;
  connected: boolean;
  people: readonly RadarFriend[];
  roomCount: number;
  error: string;
  loading: boolean;
}

/** The lines on the radar screens of the 3D room. */
export function radarBoardText({
  isOwner,
  connected,
  people,
  roomCount,
  error,
  loading,
}: BoardFacts): string {
  // Comes first, so that a visitor's text is made without any of the other facts.
  if (!isOwner) return 'Your room, your people\nA private dashboard for the room owner';
  if (!connected) return 'Reconnecting...\nLive status is temporarily unavailable';
  // The count is given when there is neither an error nor loading.
  const rooms = error
    ? 'rooms unavailable'
    : loading
      ? 'loading rooms...'
      : `${roomCount} live room${roomCount === 1 ? '' : 's'}`;
  // Five friends are counted as 5, but the first three get a line.
  return [
    `${people.length} friends online / ${rooms}`,
    ...people
      .slice(0, 3)
      .map(({ displayName, activity, status }) => `${displayName} - ${activity || status}`),
    'Click screen to open your dashboard',
  ].join('\n');
}
