import type { IceServer } from '@/core/wire/voice';
import { list, text } from '../checks';
import { badRequest } from '../refusal';

/** Reads the setting with the STUN and TURN servers. A mistake in it is told at the start, not in a call. */
export function iceServersIn(setting: string | undefined): IceServer[] {
  if (!setting?.trim()) return [];
  try {
    return list(JSON.parse(setting), 'The list', 20, (entry) => {
      const { urls, username, credential } = entry as Record<keyof IceServer, unknown>;
      const addresses = list([urls].flat(), 'urls', 20, (url) =>
        text(url, 'An address', { min: 1, max: 500 }),
      );
      if (!addresses.every((url) => /^(stun|turn)s?:/.test(url))) {
        throw badRequest('An address must begin with stun:, stuns:, turn: or turns:.');
      }
      return {
        urls: addresses,
        ...(username === undefined ? {} : { username: text(username, 'username', { max: 500 }) }),
        ...(credential === undefined
          ? {}
          : { credential: text(credential, 'credential', { max: 500, trim: false }) }),
      };
    });
  } catch (error) {
    throw new Error('VELMORA_ICE_SERVERS can’t be used.', { cause: error });
  }
}
