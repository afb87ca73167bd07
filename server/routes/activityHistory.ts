/** What people have played and watched in the last 30 days, for those whom they let know. */
import type { WatchActivityRecord } from '@/core/wire/activity';
import type { Highlight } from '@/core/wire/social';
import { areFriends, memberIds, serverFor } from '../access';
import { HISTORY_DAYS } from '../activity/playHistory';
import type { Area } from '../area';
import type { UserRecord } from '../state';

const MAX_HIGHLIGHTS = 50;
const HISTORY_MS = HISTORY_DAYS * 24 * 60 * 60_000;
const CATCH_UP_MS = 60_000;

export function activityHistoryRoutes({ handle, world, activities, every }: Area): void {
  const { history } = activities;
  // Runs once a minute for as long as the server does, whether or not anyone asks for the history.
  every(CATCH_UP_MS, () => history.catchUp());

  /** Those of them who let the person know. */
  const open = (viewer: UserRecord, userIds: Iterable<string>): Set<string> =>
    new Set([...userIds].filter((id) => activities.lets(id, viewer.id)));
  // Being friends is not enough: each friend must also let this person know, as decided by
  // activities.lets.
  const friendsOf = (user: UserRecord) =>
    open(
      user,
      [...world.users.keys()].filter((id) => areFriends(world, id, user.id)),
    );
  // serverFor comes first, so a request for a server that it refuses ends before any member is
  // looked at.
  const membersFor = (user: UserRecord, serverId: string) =>
    open(user, memberIds(world, serverFor(world, user, serverId).id));

  const watchedBy = (userIds: ReadonlySet<string>): WatchActivityRecord[] => {
    // Times are compared as text. That works because ISO times in UTC, all of the same form, sort
    // in the order of time, so each stored time must keep that form.
    const oldest = new Date(Date.now() - HISTORY_MS).toISOString();
    return [...world.watchedTitles.values()]
      .filter(({ userId, at }) => userIds.has(userId) && at >= oldest)
      .sort((a, b) => b.at.localeCompare(a.at));
  };

  // Someone who doesn't let the viewer know leaves an empty set, so the lookup runs for nobody
  // instead of being refused.
  handle('userActivity', ({ user, params }) => history.of(open(user, [params.userId])));
  handle('userWatchActivity', ({ user, params }) => watchedBy(open(user, [params.userId])));
  handle('serverActivity', ({ user, params }) => history.of(membersFor(user, params.serverId)));
  handle('serverWatchActivity', ({ user, params }) => watchedBy(membersFor(user, params.serverId)));
  handle('friendActivity', ({ user }) => {
    const friends = friendsOf(user);
    return { games: history.of(friends), watched: watchedBy(friends) };
  });

  const redecoratedBy = (userIds: ReadonlySet<string>): Highlight[] => {
    const oldest = new Date(Date.now() - HISTORY_MS).toISOString();
    // The id of a den is also the id of its owner, so it can be looked up among the people
    // directly. Dens without a furnishing time are passed over.
    return [...world.dens.values()].flatMap(({ id, furnishedAt: at }) =>
      at && at >= oldest && userIds.has(id) ? { kind: 'room' as const, userId: id, at } : [],
    );
  };
  // These visits have no age limit, unlike the highlights, and count only once the visitor has
  // entered.
  const visitorsOf = (ownerId: string) =>
    [...world.denVisits.values()].flatMap((visit) =>
      visit.ownerId === ownerId && visit.hasEntered ? visit.visitorId : [],
    );

  handle('highlights', ({ user }) => {
    const friends = friendsOf(user);
    const items: Highlight[] = [
      ...history
        .of(friends)
        .map(({ userId, game, lastPlayedAt }) => ({ kind: 'game' as const, userId, game, at: lastPlayedAt })),
      ...watchedBy(friends).map((watch) => ({
        kind: 'watch' as const,
        userId: watch.userId,
        watch,
        at: watch.at,
      })),
      ...redecoratedBy(friends),
    ];
    // Sorting all three kinds together must come before the cut. With 40 games and 30 watched
    // titles, the 50 newest stay and the 20 oldest go, whatever their kind.
    items.sort((a, b) => b.at.localeCompare(a.at));
    return { items: items.slice(0, MAX_HIGHLIGHTS), visitors: visitorsOf(user.id) };
  });
}
