import { useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';

const LABELS = {
  none: 'Add Friend',
  incoming: 'Accept friend request',
  outgoing: 'Request pending — Cancel',
};

/** How two people stand to each other, and the one step from there: asking, agreeing or taking the question back. */
export function useFriendRequest({ id, userName }: Pick<PersonSummary, 'id' | 'userName'>) {
  const isFriend = useSocialStore(({ friends }) => friends.some((friend) => friend.id === id));
  const request: keyof typeof LABELS = useSocialStore(
    ({ pending }) => pending.find(({ user }) => user.id === id)?.direction ?? 'none',
  );
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  async function act() {
    const { decline, sendRequest } = useSocialStore.getState();
    setBusy(true);
    setError(null);
    try {
      // Asking someone who has asked already is a yes.
      if (request === 'outgoing') await decline(id);
      else setError(await sendRequest(userName));
    } catch (reason) {
      setError(failureText(reason, 'Could not update friend request.'));
    }
    setBusy(false);
  }

  return { isFriend, request, label: LABELS[request], busy, error, act };
}
