import { useSocialStore } from '@/core/social/socialStore';
import { useAction } from '@/core/ui/hooks/useAction';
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
  const { busy, error, run, setError } = useAction();

  const act = () =>
    run(async () => {
      const { decline, sendRequest } = useSocialStore.getState();
      if (request === 'outgoing') return decline(id);
      // Asking someone who has asked already is a yes.
      const refusal = await sendRequest(userName);
      if (refusal) setError(refusal);
    }, 'Could not update friend request.');

  return { isFriend, request, label: LABELS[request], busy, error, act };
}
