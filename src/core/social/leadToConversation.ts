import { useSocialStore } from './socialStore';

/**
 * Leads to the conversation with a person: at once where it is known. On a slow line, a new one would come while people
 * write elsewhere already, and get the rest of their words. It then waits in the list.
 *
 * @returns its id, or null when there can be none
 */
export async function leadToConversation(userId: string, go: (id: string) => void): Promise<string | null> {
  const { conversations, openDm } = useSocialStore.getState();
  const known = conversations.find(({ user }) => user.id === userId);
  if (known) {
    go(known.id);
    return known.id;
  }
  let isWriting = false;
  const hear = () => {
    isWriting = true;
  };
  addEventListener('input', hear, true);
  const id = await openDm(userId);
  removeEventListener('input', hear, true);
  if (id && !isWriting) go(id);
  return id;
}
