import { useLayoutEffect, useRef } from 'react';
import { useSocialStore } from '@/core/social/socialStore';
import { useAction } from '@/core/ui/hooks/useAction';
import { SETTLE_MS } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import type { FriendRequest } from '@/core/wire/social';

const LABELS = {
  none: 'Add Friend',
  incoming: 'Accept friend request',
  outgoing: 'Request pending — Cancel',
};

/** It was done, and the lists still say otherwise. */
const NOT_REFRESHED = {
  cancelled: 'Request cancelled, but its status could not be refreshed. Please try again later.',
  sent: 'Request sent, but its status could not be refreshed. Please try again later.',
};

const isAmong = (pending: FriendRequest[], userId: string) => pending.some(({ user }) => user.id === userId);

/** How two people stand to each other, and the one step from there: asking, agreeing or taking the question back. */
export function useFriendRequest({ id, userName }: Pick<PersonSummary, 'id' | 'userName'>) {
  const isFriend = useSocialStore(({ friends }) => friends.some((friend) => friend.id === id));
  const request: keyof typeof LABELS = useSocialStore(
    ({ pending }) => pending.find(({ user }) => user.id === id)?.direction ?? 'none',
  );
  const { busy, error, run, setError } = useAction();
  // Where friends find "Call", others find this button.
  const offer = isFriend ? 'friend' : request;
  const shown = useRef({ offer, since: Number.NEGATIVE_INFINITY });
  useLayoutEffect(() => {
    if (shown.current.offer !== offer) shown.current = { offer, since: performance.now() };
  }, [offer]);

  const pressed = useRef(offer);

  const act = () =>
    run(
      async () => {
        pressed.current = offer;
        // So soon, a press is the second half of a double click, or was meant for what the button said before: whoever
        // takes a request back as it is declined must not ask again.
        if (performance.now() - shown.current.since < SETTLE_MS) return;
        const { decline, sendRequest } = useSocialStore.getState();
        if (request === 'outgoing') {
          await decline(id);
          if (isAmong(useSocialStore.getState().pending, id)) setError(NOT_REFRESHED.cancelled);
          return;
        }
        // Asking someone who has asked already is a yes.
        const refusal = await sendRequest(userName);
        const { friends, pending } = useSocialStore.getState();
        const isKnown = friends.some((friend) => friend.id === id) || isAmong(pending, id);
        if (refusal) throw new Error(refusal);
        if (!isKnown) setError(NOT_REFRESHED.sent);
      },
      'Could not update friend request.',
      'Your friend request failed',
    );

  // It was done after all, only its answer was lost: another try would undo it.
  const failure = pressed.current === offer ? error : null;
  return { isFriend, request, label: LABELS[request], busy, error: failure, act };
}
