/** Invitations into a voice channel: told at once, and kept as a card in the direct conversation. */
import { VOICE_INVITE_MIME } from '@/core/wire/messages';
import { Permission } from '@/core/wire/permissions';
import { openConversation } from '../access';
import type { Area } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { person } from '../views';
import { venueFor } from './venue';

export function inviteRoutes({ method, world, hub, chat }: Area): void {
  method('InviteToVoice', ({ user }, channelId, userId) => {
    const { id, name, serverId, allows } = venueFor(world, user.id, channelId);
    if (!serverId) throw badRequest('People ask to enter a room themselves.');
    const guest = world.users.get(userId);
    if (!guest) throw notFound('That person');
    if (guest.id === user.id) throw badRequest('You can’t invite yourself.');
    if (!allows(guest.id, Permission.Connect)) {
      throw forbidden(`${guest.displayName} can’t join this channel.`);
    }
    hub.toUsers([guest.id], 'VoiceInviteReceived', {
      from: person(user),
      channelId: id,
      channelName: name,
      serverId,
    });

    const conversation = openConversation(world, user.id, guest.id);
    const url = `voice:${serverId}:${id}`;
    const newest = world.messages.in(conversation.id).at(-1);
    // Asking again reminds a guest who is there, and one card is enough for them. Others learn of it by a new one only.
    if (newest?.authorId === user.id && newest.attachment?.url === url && hub.isActive(guest.id)) return;
    const attachment = { url, name, type: VOICE_INVITE_MIME, size: 0 };
    chat.post({ direct: true, id: conversation.id, conversation }, user, { content: '', attachment });
  });
}
