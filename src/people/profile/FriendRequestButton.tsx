/*
 * Draws what useFriendRequest reports about a person. The hook supplies the label, the action and
 * any error; only the icon and the emphasis are decided here.
 */
import { UserPlus, UserRoundX } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import type { PersonSummary } from '@/core/wire/people';
import { useFriendRequest } from '../useFriendRequest';
import styles from './FriendRequestButton.module.css';
import { ProfileError } from './ProfileError';

/** The step towards a friendship, or back; nothing for friends. */
export function FriendRequestButton({ person }: { person: PersonSummary }) {
  const { isFriend, request, label, busy, error, act } = useFriendRequest(person);
  if (isFriend) return null;
  // The crossed icon stands for taking back one's own request. An incoming request and none at all
  // share the plus, but only the incoming one is drawn as primary.
  const Icon = request === 'outgoing' ? UserRoundX : UserPlus;
  return (
    <span className={styles.request}>
      <Button size="s" variant={request === 'incoming' ? 'primary' : 'plain'} busy={busy} onClick={act}>
        <Icon className="s" aria-hidden />
        {label}
      </Button>
      <ProfileError text={error} />
    </span>
  );
}
