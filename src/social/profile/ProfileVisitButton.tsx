/*
 * Starts a visit to the friend's Den through the visit store and calls onVisit at once, without
 * waiting for the visit to get anywhere, so the owner can close the profile right away.
 */
import { Button } from '@/core/ui/Button';
import type { PersonSummary } from '@/core/wire/people';
import { useDenVisitStore } from '@/den/denVisitStore';

interface ProfileVisitButtonProps {
  friend: PersonSummary;
  onVisit: () => void;
}

/** Joins a friend who is in their own Den. */
export function ProfileVisitButton({ friend, onVisit }: ProfileVisitButtonProps) {
  const { id, displayName } = friend;
  return (
    <Button
      wide
      onClick={() => {
        void useDenVisitStore.getState().visit(id, displayName);
        onVisit();
      }}
    >
      <span className="cut">🏡 Join {displayName}'s room</span>
    </Button>
  );
}
