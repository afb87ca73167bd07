/**
 * Every REST endpoint in one table, joined from the areas. The client calls them and the local server answers
 * them through it, so that neither can drift from the other without a type error.
 */

import type { InferInput, InferOutput } from 'valibot';
import { accountEndpoints } from './account';
import { activityEndpoints } from './activity';
import { adminEndpoints } from './admin';
import { charactersEndpoints } from './characters';
import { densEndpoints } from './dens';
import type { PathNames } from './endpoint';
import { eventsEndpoints } from './events';
import type { Bodies, Queries } from './input';
import { mediaEndpoints } from './media';
import { messagesEndpoints } from './messages';
import { roomsEndpoints } from './rooms';
import { serversEndpoints } from './servers';
import { socialEndpoints } from './social';
import { suggestionsEndpoints } from './suggestions';
import { tablesEndpoints } from './tables';
import { voiceEndpoints } from './voice';
import { watchEndpoints } from './watch';

export const endpoints = {
  ...accountEndpoints,
  ...messagesEndpoints,
  ...activityEndpoints,
  ...charactersEndpoints,
  ...eventsEndpoints,
  ...voiceEndpoints,
  ...mediaEndpoints,
  ...watchEndpoints,
  ...roomsEndpoints,
  ...densEndpoints,
  ...suggestionsEndpoints,
  ...socialEndpoints,
  ...tablesEndpoints,
  ...adminEndpoints,
  ...serversEndpoints,
} as const;

export type Endpoints = typeof endpoints;
export type EndpointName = keyof Endpoints;

/** What the client sends, and what the server gets of it once it is checked; undefined where nothing is taken. */
export type BodyOf<N extends EndpointName> = N extends keyof Bodies ? InferInput<Bodies[N]> : undefined;
export type CheckedBodyOf<N extends EndpointName> = N extends keyof Bodies
  ? InferOutput<Bodies[N]>
  : undefined;
export type QueryOf<N extends EndpointName> = N extends keyof Queries ? InferInput<Queries[N]> : undefined;
export type CheckedQueryOf<N extends EndpointName> = N extends keyof Queries
  ? InferOutput<Queries[N]>
  : undefined;
export type AnswerOf<N extends EndpointName> = NonNullable<Endpoints[N]['types']>['answer'];
export type ParamsOf<N extends EndpointName> = Record<PathNames<Endpoints[N]['path']>, string>;
