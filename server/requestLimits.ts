/**
 * What a request may bring, and how fast. Everybody's messages wait while the server reads JSON, so nobody may send
 * more than the record in question can need.
 */
import type { EndpointName } from '@/core/wire/endpoints';
import type { CallPaces, Pace } from './pauses';
import { TOO_MANY_SIGN_INS } from './secrets';

const KB = 1024;

/** Names, passwords and codes. */
export const SMALL_BODY_BYTES = 16 * KB;
/** A list of a thousand ids, or a full row of a table. */
const MEMBERS_BODY_BYTES = 64 * KB;

const OTHER_BODIES: { readonly [Name in EndpointName]?: number } = {
  refresh: KB,
  logout: KB,
  saveDen: 1024 * KB,
  // Marks of very many episodes, and all options of all columns.
  updateWatchEntry: 1024 * KB,
  configureChannelTable: 512 * KB,
};

export const maxBodyBytes = (name: EndpointName, signedInOnly: boolean): number =>
  OTHER_BODIES[name] ?? (signedInOnly ? MEMBERS_BODY_BYTES : SMALL_BODY_BYTES);

/** For one person's bodies beyond the small ones, counted in pieces of that size. */
export const LARGE_BODIES: Pace = { atOnce: 100, everyMs: 200 };

const ANY_PACE: Pace = { atOnce: 1, everyMs: 0 };

/** For all people at one address together, as long as they have no session. */
export const PUBLIC_PACES: CallPaces<EndpointName> = {
  refusal: TOO_MANY_SIGN_INS,
  others: { atOnce: 300, everyMs: 50 },
  // These come from sessions. Whoever shares an address with a stranger must be able to keep theirs.
  calls: { refresh: ANY_PACE, logout: ANY_PACE },
};
