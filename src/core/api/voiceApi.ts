/*
 * Maps voice and soundboard actions to named endpoints through `call`: ids go as parameters, a new
 * sound's details as the body.
 */
import { call } from './request';

/** Voice, calls and the soundboard. */
export const voiceApi = {
  ice: () => call('ice', {}),
  listSounds: (serverId: string) => call('listSounds', { serverId }),
  createSound: (serverId: string, name: string, emoji: string, url: string) =>
    call('createSound', { serverId }, { body: { name, emoji, url } }),
  deleteSound: (soundId: string) => call('deleteSound', { soundId }),
};
