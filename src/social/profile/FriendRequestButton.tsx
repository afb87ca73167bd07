import { UserPlus, UserRoundX } from 'lucide-react';
import { useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';

interface FriendRequestButtonProps {
  userId: string;
  userName: string;
}

const LABELS = {
  none: 'Add Friend',
  incoming: 'Accept friend request',
  outgoing: 'Request pending — Cancel',
};

/** Asks for a friendship, agrees to one or takes the question back; nothing once both are friends. */
export function FriendRequestButton({ userId, userName }: FriendRequestButtonProps) {
  const isFriend = useSocialStore(({ friends }) => friends.some(({ id }) => id === userId));
  const request = useSocialStore(
    ({ pending }) => pending.find(({ user }) => user.id === userId)?.direction ?? 'none',
  );
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  if (isFriend) return null;

  async function act() {
    const { decline, sendRequest } = useSocialStore.getState();
    setBusy(true);
    setError(null);
    try {
      // Asking someone who has asked already is a yes.
      if (request === 'outgoing') await decline(userId);
      else setError(await sendRequest(userName));
    } catch (reason) {
      setError(failureText(reason, 'Could not update friend request.'));
    }
    setBusy(false);
  }

  return (
    <span className="friend-request">
      <Button size="s" variant={request === 'incoming' ? 'primary' : 'plain'} busy={busy} onClick={act}>
        {request === 'outgoing' ? (
          <UserRoundX className="s" aria-hidden />
        ) : (
          <UserPlus className="s" aria-hidden />
        )}
        {LABELS[request]}
      </Button>
      {error && (
        <small className="friend-request-error" role="alert">
          {error}
        </small>
      )}
    </span>
  );
}
