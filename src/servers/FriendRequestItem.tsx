import { UserCheck, UserPlus, UserX } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { MenuItem } from '@/core/ui/ContextMenu';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { PersonSummary } from '@/core/wire/people';
import { useFriendRequest } from '@/people/useFriendRequest';

const ICONS = { none: <UserPlus />, incoming: <UserCheck />, outgoing: <UserX /> };

interface FriendRequestItemProps {
  person: PersonSummary;
  onClose: () => void;
}

/** The step towards a friendship, or back; nothing for friends. The menu stays, to show the outcome. */
export function FriendRequestItem({ person, onClose }: FriendRequestItemProps) {
  const { isFriend, request, label, busy, error, act } = useFriendRequest(person);
  const wasFriend = useRef(isFriend);
  // "Call" would come under the mouse of whoever presses again, and ring the new friend.
  useEffect(() => {
    if (isFriend && !wasFriend.current) onClose();
  }, [isFriend, onClose]);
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
