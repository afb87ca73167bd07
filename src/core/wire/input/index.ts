/**
 * Everything that people may send, described once. The server lets nothing else through its doors, and the types of
 * what the client sends follow from it. The client imports only these types, so none of this weighs on its start.
 */
import type { ChatHubMethods } from '../hub';
import type { CallShapes } from './calls';
import { charactersBodies } from './characters';
import { densCalls } from './dens';
import { messagesCalls } from './messages';
import { roomsBodies, roomsCalls } from './rooms';
import { serversBodies, serversQueries } from './servers';
import { voiceBodies, voiceCalls } from './voice';

/** The JSON body of each endpoint that takes one. */
export const bodies = {
  ...charactersBodies,
  ...roomsBodies,
  ...serversBodies,
  ...voiceBodies,
};

/** What an endpoint's address may carry after the question mark. */
export const queries = {
  ...serversQueries,
};

export type Bodies = typeof bodies;
export type Queries = typeof queries;

/** The arguments of each method of the chat hub. */
export const chatCalls: CallShapes<ChatHubMethods> = {
  ...densCalls,
  ...messagesCalls,
  ...roomsCalls,
  ...voiceCalls,
};
