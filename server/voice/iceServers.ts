import * as v from 'valibot';
import { list, record, text } from '@/core/wire/input/fields';
import type { IceServer } from '@/core/wire/voice';
import { admit } from '../door';

const address = v.pipe(
  text('An address', { min: 1, max: 500 }),
  v.regex(/^(stun|turn)s?:/, 'An address must begin with stun:, stuns:, turn: or turns:.'),
);
const iceServer = record({
  /** One address may stand by itself. */
  urls: v.pipe(
    v.unknown(),
    v.transform((given) => [given].flat()),
    list('urls', 20, address),
  ),
  username: v.optional(text('username', { max: 500 })),
  credential: v.optional(text('credential', { max: 500, trim: false })),
});
const iceServers = list('The list', 20, iceServer);

/** Reads the setting with the STUN and TURN servers. A mistake in it is told at the start, not in a call. */
export function iceServersIn(setting: string | undefined): IceServer[] {
  if (!setting?.trim()) return [];
  try {
    return admit(iceServers, JSON.parse(setting));
  } catch (error) {
    throw new Error('VELMORA_ICE_SERVERS can’t be used.', { cause: error });
  }
}
