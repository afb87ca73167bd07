import { UserCheck, UserPlus, UserX } from 'lucide-react';
import { MenuItem } from '@/core/ui/ContextMenu';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { PersonSummary } from '@/core/wire/people';
import { useFriendRequest } from '@/people/useFriendRequest';

const ICONS = { none: <UserPlus />, incoming: <UserCheck />, outgoing: <UserX /> };

/** The step towards a friendship, or back; nothing for friends. The menu stays, to show the outcome. */
export function FriendRequestItem({ person }: { person: PersonSummary }) {
  const { isFriend, request, label, busy, error, act } = useFriendRequest(person);
  if (isFriend) return null;
  return (
    <>
      <MenuItem icon={ICONS[request]} disabled={busy} keepOpen onSelect={act}>
        {label}
      </MenuItem>
      {error && <ErrorNote>{error}</ErrorNote>}
    </>
  );
}
