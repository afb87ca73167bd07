import { writesDuring } from '@/core/ui/writesDuring';
import { useSocialStore } from './socialStore';

/** The person that was chosen last, whosever conversation is there first. */
let wanted = '';

/**
 * Leads to the conversation with a person: at once where it is known. On a slow line, a new one would come while people
 * write elsewhere already, and get the rest of their words. It then waits in the list.
 *
 * @returns its id, or null when there can be none
 */
export async function leadToConversation(userId: string, go: (id: string) => void): Promise<string | null> {
  wanted = userId;
  const { conversations, openDm } = useSocialStore.getState();
  const known = conversations.find(({ user }) => user.id === userId);
  if (known) {
    go(known.id);
    return known.id;
  }
  const opening = openDm(userId);
  const isWriting = await writesDuring(opening);
  const id = await opening;
  if (id && !isWriting && wanted === userId) go(id);
  return id;
}
