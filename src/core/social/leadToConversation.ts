import { writesDuring } from '@/core/ui/writesDuring';
import { useSocialStore } from './socialStore';

let wanted = '';

/** For whoever writes to a person or calls them. Tells later whether nobody else has been chosen meanwhile. */
export function choosePerson(userId: string): () => boolean {
  wanted = userId;
  return () => wanted === userId;
}

/**
 * Leads to the conversation with a person: at once where it is known. On a slow line, a new one would come while people
 * write elsewhere already, and get the rest of their words. It then waits in the list.
 *
 * @returns its id, or null when there can be none
 */
export async function leadToConversation(userId: string, go: (id: string) => void): Promise<string | null> {
  const isWanted = choosePerson(userId);
  const { conversations, openDm } = useSocialStore.getState();
  const known = conversations.find(({ user }) => user.id === userId);
  if (known) {
    go(known.id);
    return known.id;
  }
  const opening = openDm(userId);
  const isWriting = await writesDuring(opening);
  const id = await opening;
  if (id && !isWriting && isWanted()) go(id);
  return id;
}
