/** The soundboard: a server's short clips, and playing them for everyone in a voice channel. */
import { Permission } from '@/core/wire/permissions';
import type { Sound } from '@/core/wire/voice';
import { may, serverFor } from '../access';
import type { Area } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { newId, type SoundRecord } from '../state';
import { UPLOAD_PATH } from '../uploads';
import { venueFor } from './venue';
import type { VoiceChannels } from './voiceChannels';

/**
 * Registers the handlers that list, add, delete and play sounds, all working on the one map
 * world.sounds. Adding and deleting check rights on the server itself, while playing starts from
 * the caller's connection and the channel it talks in. That channel's server then decides which
 * sounds may be played. Only playing sends a hub event.
 */
const MAX_SOUNDS = 200;

const soundView = ({ serverId: _, ...sound }: SoundRecord): Sound => sound;

export function soundRoutes({ handle, method, world, hub }: Area, voice: VoiceChannels): void {
  const soundsOf = (serverId: string) =>
    [...world.sounds.values()].filter((sound) => sound.serverId === serverId);

  handle('listSounds', ({ user, params }) =>
    soundsOf(serverFor(world, user, params.serverId).id).map(soundView),
  );

  handle('createSound', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId);
    if (!may(world, user.id, serverId, Permission.CreateExpressions)) {
      throw forbidden('You are not allowed to add sounds here.');
    }
    // With 199 sounds stored one more is accepted; with 200 the next is refused.
    if (soundsOf(serverId).length >= MAX_SOUNDS) throw badRequest('This server has enough sounds.');
    const { url } = body;
    // The name after the slash must be an exact key of world.uploads, so a path that merely starts
    // like an upload is not enough.
    const isUpload =
      url.startsWith(`${UPLOAD_PATH}/`) && world.uploads.has(url.slice(UPLOAD_PATH.length + 1));
    if (!isUpload) throw badRequest('A sound needs an uploaded clip.');
    // The body is spread first, so that id, serverId and createdById set here win over fields of
    // the same name in it.
    const sound: SoundRecord = {
      ...body,
      id: newId(),
      serverId,
      createdById: user.id,
    };
    world.sounds.set(sound.id, sound);
    return soundView(sound);
  });

  handle('deleteSound', ({ user, params }) => {
    const sound = world.sounds.get(params.soundId);
    if (!sound) throw notFound('That sound');
    serverFor(world, user, sound.serverId);
    const manages = may(world, user.id, sound.serverId, Permission.ManageExpressions);
    // Creators may delete their own sounds without the right to manage expressions; anyone else
    // needs it.
    if (sound.createdById !== user.id && !manages) throw forbidden();
    world.sounds.delete(sound.id);
  });

  method('PlaySound', ({ user, connection }, channelId, soundId) => {
    voice.talkWith(connection, channelId);
    const venue = venueFor(world, user.id, channelId);
    if (!venue.allows(user.id, Permission.UseSoundboard)) {
      throw forbidden('You are not allowed to play sounds here.');
    }
    const sound = world.sounds.get(soundId);
    // This refuses an unknown id and a sound of another server alike. In a Den venue.serverId is
    // null, which neither undefined nor a server's id equals, so no sound can be played there.
    if (sound?.serverId !== venue.serverId) throw notFound('That sound');
    hub.send(voice.devicesIn(channelId), 'SoundboardPlayed', { url: sound.url, userId: user.id });
  });
}
