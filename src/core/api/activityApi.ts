/*
 * Forwards each question to `call`: the friends' activity needs no id, the others put a user's or
 * a server's id into the path.
 */
import { call } from './request';

/** What people play and watch. */
export const activityApi = {
  friendActivity: () => call('friendActivity', {}),
  userActivity: (userId: string) => call('userActivity', { userId }),
  userWatchActivity: (userId: string) => call('userWatchActivity', { userId }),
  serverActivity: (serverId: string) => call('serverActivity', { serverId }),
  serverWatchActivity: (serverId: string) => call('serverWatchActivity', { serverId }),
};
