import { accountApi } from './accountApi';
import { placesApi } from './placesApi';
import { serverApi } from './serverApi';
import { sessionApi } from './sessionApi';

/** Everything the client asks of the server over REST, one member for each endpoint. */
export const api = { ...sessionApi, ...accountApi, ...serverApi, ...placesApi };
