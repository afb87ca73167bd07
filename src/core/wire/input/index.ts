/**
 * Everything that people may send, described once. The server lets nothing else through its doors, and the types of
 * what the client sends follow from it. The client imports only these types, so none of this weighs on its start.
 */
import type { ChatHubMethods } from '../hub';
import { accountBodies } from './account';
import { activityCalls } from './activity';
import { adminBodies } from './admin';
import type { CallShapes } from './calls';
import { charactersBodies } from './characters';
import { densCalls } from './dens';
import { eventsBodies } from './events';
import { mediaBodies, mediaCalls, mediaQueries } from './media';
import { messagesBodies, messagesCalls, messagesQueries } from './messages';
import { peopleCalls } from './people';
import { roomsBodies, roomsCalls } from './rooms';
import { serversBodies, serversQueries } from './servers';
import { socialBodies, socialCalls, socialQueries } from './social';
import { suggestionsBodies } from './suggestions';
import { tablesBodies, tablesQueries } from './tables';
import { voiceBodies, voiceCalls } from './voice';
import { watchBodies, watchQueries } from './watch';

/** The JSON body of each endpoint that takes one. */
export const bodies = {
  ...accountBodies,
  ...adminBodies,
  ...charactersBodies,
  ...eventsBodies,
  ...mediaBodies,
  ...messagesBodies,
  ...roomsBodies,
  ...serversBodies,
  ...socialBodies,
  ...suggestionsBodies,
  ...tablesBodies,
  ...voiceBodies,
  ...watchBodies,
};

/** What an endpoint's address may carry after the question mark. */
export const queries = {
  ...mediaQueries,
  ...messagesQueries,
  ...serversQueries,
  ...socialQueries,
  ...tablesQueries,
  ...watchQueries,
};

export type Bodies = typeof bodies;
export type Queries = typeof queries;

/** The arguments of each method of the chat hub. */
export const chatCalls: CallShapes<ChatHubMethods> = {
  ...activityCalls,
  ...densCalls,
  ...mediaCalls,
  ...messagesCalls,
  ...peopleCalls,
  ...roomsCalls,
  ...socialCalls,
  ...voiceCalls,
};
