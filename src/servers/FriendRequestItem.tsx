import { UserCheck, UserPlus, UserX } from 'lucide-react';
import { useState } from 'react';
import { failureText } from '@/core/api/failureText';
import { useSocialStore } from '@/core/social/socialStore';
import { MenuItem } from '@/core/ui/ContextMenu';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { PersonSummary } from '@/core/wire/records';

const LOOKS = {
  none: { label: 'Add Friend', icon: <UserPlus /> },
  incoming: { label: 'Accept friend request', icon: <UserCheck /> },
  outgoing: { label: 'Request pending — Cancel', icon: <UserX /> },
};

/** Asks for a person's friendship, or answers or withdraws what was asked. The menu stays, to show the outcome. */
export function FriendRequestItem({ person }: { person: PersonSummary }) {
  const isFriend = useSocialStore((state) => state.friends.some(({ id }) => id === person.id));
  const pending = useSocialStore(
    (state) => state.pending.find(({ user }) => user.id === person.id)?.direction ?? 'none',
  );
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  if (isFriend) return null;

  async function act() {
    setBusy(true);
    setError(null);
    const { decline, sendRequest } = useSocialStore.getState();
    try {
      // Asking someone who has asked already accepts.
      if (pending === 'outgoing') await decline(person.id);
      else setError(await sendRequest(person.userName));
    } catch (reason) {
      setError(failureText(reason, 'Could not update friend request.'));
    } finally {
      setBusy(false);
    }
  }

  return (
    <>
      <MenuItem icon={LOOKS[pending].icon} disabled={busy} keepOpen onSelect={act}>
        {LOOKS[pending].label}
      </MenuItem>
      {error && <ErrorNote>{error}</ErrorNote>}
    </>
  );
}
