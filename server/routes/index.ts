/** Every area of the server. A new one is a file beside these and a line here. */
import type { Area } from '../area';
import { gameRoutes } from '../games/gameRoutes';
import { televisionRoutes } from '../lounge/televisionRoutes';
import { voiceArea } from '../voice/voiceArea';
import { catalogRoutes } from '../watch/catalogRoutes';
import { watchRoutes } from '../watch/watchRoutes';
import { accountRoutes } from './account';
import { activityHistoryRoutes } from './activityHistory';
import { activitySharingRoutes } from './activitySharing';
import { authRoutes } from './auth';
import { botRoutes } from './bots';
import { buzzRoutes } from './buzz';
import { channelRoutes } from './channels';
import { denFameRoutes } from './denFame';
import { directRoutes } from './direct';
import { friendRoutes } from './friends';
import { memberRoutes } from './members';
import { messageRoutes } from './messages';
import { mfaRoutes } from './mfa';
import { moderationRoutes } from './moderation';
import { playlistRoutes } from './playlists';
import { pollRoutes } from './polls';
import { presenceRoutes } from './presence';
import { profileRoutes } from './profiles';
import { pushRoutes } from './push';
import { reminderRoutes } from './reminders';
import { savedRoutes } from './saved';
import { scheduledRoutes } from './scheduled';
import { serverRoutes } from './servers';
import { standInGifRoutes } from './standInGifs';
import { stickerRoutes } from './stickers';
import { storageRoutes } from './storage';
import { suggestionRoutes } from './suggestions';
import { tableRoutes } from './tables';
import { unfurlRoutes } from './unfurl';
import { uploadRoutes } from './uploads';
import { videoEmbedRoutes } from './videoEmbed';

/**
 * Gathers the functions that set up the server's routes and hub methods, so that whoever starts
 * the server can go through one list and call each with the same Area. Importing a function here
 * registers nothing; it has to stand in the list as well. Each entry must work with the Area
 * alone, as the type demands: one that needs a further argument, as eventRoutes needs the voice
 * channels, does not fit and has to be called elsewhere.
 */
export const areas: readonly ((area: Area) => void)[] = [
  authRoutes,
  accountRoutes,
  mfaRoutes,
  pushRoutes,
  profileRoutes,
  friendRoutes,
  directRoutes,
  buzzRoutes,
  messageRoutes,
  savedRoutes,
  reminderRoutes,
  unfurlRoutes,
  videoEmbedRoutes,
  playlistRoutes,
  televisionRoutes,
  pollRoutes,
  scheduledRoutes,
  stickerRoutes,
  standInGifRoutes,
  serverRoutes,
  channelRoutes,
  memberRoutes,
  moderationRoutes,
  presenceRoutes,
  activitySharingRoutes,
  activityHistoryRoutes,
  denFameRoutes,
  suggestionRoutes,
  tableRoutes,
  botRoutes,
  catalogRoutes,
  watchRoutes,
  gameRoutes,
  voiceArea,
  uploadRoutes,
  storageRoutes,
];
