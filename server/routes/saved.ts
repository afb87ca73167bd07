/** Messages that people keep for themselves. */
import type { Area } from '../area';
import { badRequest } from '../refusal';
import { chatMessage } from '../views';

/**
 * Keeps a list of message ids for each user, in the order of saving, and shows it newest first.
 * Messages are looked up again at each reading; those that can't be found are left out, but their
 * ids still count towards the limit.
 */
const MAX_SAVED = 1000;

export function savedRoutes({ handle, world, chat }: Area): void {
  handle('savedMessages', ({ user }) =>
    [...user.savedMessageIds].reverse().flatMap((id) => {
      try {
        // Gone, or in a server that the person has left meanwhile.
        return chatMessage(world, chat.find(user, false, id).entry);
      } catch {
        return [];
      }
    }),
  );

  handle('saveMessage', ({ user, params }) => {
    const { entry } = chat.find(user, false, Number(params.messageId));
    // Comes before the limit, so saving a message again is no error even when the list is full.
    if (user.savedMessageIds.includes(entry.id)) return;
    if (user.savedMessageIds.length >= MAX_SAVED)
      throw badRequest('You have saved as many messages as you can.');
    user.savedMessageIds.push(entry.id);
  });

  handle('unsaveMessage', ({ user, params }) => {
    user.savedMessageIds = user.savedMessageIds.filter((id) => id !== Number(params.messageId));
  });
}
