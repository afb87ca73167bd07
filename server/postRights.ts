/** What a member may put into a message of a server's channels. */
import { type Attachment, VOICE_MESSAGE_NAME } from '@/core/wire/messages';
import { Permission, type PermissionBit } from '@/core/wire/permissions';
import { may } from './access';
import { forbidden } from './refusal';
import type { MessageEntry, World } from './state';

/**
 * The message as it is about to be posted, with the server whose rights count.
 */
interface Post {
  authorId: string;
  serverId: string;
  attachment: Attachment | null;
  /** What it answers: every message with answers is a thread. */
  original: MessageEntry | undefined;
}

/**
 * Throws at the first right that is missing. A message with neither attachment nor original passes
 * without a question.
 */
export function requirePostRights(world: World, { authorId, serverId, attachment, original }: Post): void {
  const require = (right: PermissionBit, refusal: string) => {
    if (!may(world, authorId, serverId, right)) throw forbidden(refusal);
  };
  if (attachment) {
    // A voice message needs its own right instead of the one for files.
    if (isVoiceMessage(attachment)) {
      require(Permission.SendVoiceMessages, 'You can’t send voice messages here.');
    } else require(Permission.AttachFiles, 'You can’t attach files here.');
    // Asked in addition to the right above: a sticker from elsewhere needs both.
    if (isForeignSticker(world, serverId, attachment.url)) {
      require(Permission.UseExternalStickers, 'You can’t use stickers of other servers here.');
    }
  }
  if (original) {
    require(Permission.SendMessagesInThreads, 'You can’t reply in threads here.');
    // The first answer opens the thread, so this has to run before that answer is counted.
    if (original.replyCount === 0) {
      require(Permission.CreatePublicThreads, 'You can’t start threads here.');
    }
  }
}

/**
 * The name alone is not enough: a text file called the same is an ordinary attachment.
 */
const isVoiceMessage = ({ name, type }: Attachment) =>
  name === VOICE_MESSAGE_NAME && /^(audio|video)\//.test(type);

/**
 * One picture can be a sticker on several servers, and is foreign only if none of them is this
 * one. The length is tested because `every` is true for an empty list, which would make each
 * ordinary file a foreign sticker.
 */
function isForeignSticker(world: World, serverId: string, url: string): boolean {
  const homes = [...world.stickers.values()].filter((sticker) => sticker.url === url);
  return homes.length > 0 && homes.every((sticker) => sticker.serverId !== serverId);
}
