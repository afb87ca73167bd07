import { accountApi } from './accountApi';
import { activityApi } from './activityApi';
import { adminApi } from './adminApi';
import { charactersApi } from './charactersApi';
import { eventsApi } from './eventsApi';
import { mediaApi } from './mediaApi';
import { messagesApi } from './messagesApi';
import { roomsApi } from './roomsApi';
import { serversApi } from './serversApi';
import { sessionApi } from './sessionApi';
import { socialApi } from './socialApi';
import { suggestionsApi } from './suggestionsApi';
import { tablesApi } from './tablesApi';
import { voiceApi } from './voiceApi';

/** Everything the client asks of the server over REST, one member for each endpoint. */
export const api = {
  ...sessionApi,
  ...accountApi,
  ...charactersApi,
  ...messagesApi,
  ...activityApi,
  ...socialApi,
  ...tablesApi,
  ...voiceApi,
  ...serversApi,
  ...eventsApi,
  ...mediaApi,
  ...roomsApi,
  ...suggestionsApi,
  ...adminApi,
};
