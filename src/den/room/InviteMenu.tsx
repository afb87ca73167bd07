/*
 * Shows the Invite button and its menu, from which a friend gets a card for this den as a direct
 * message, or the owner copies a room link. Whether the menu is open lives in the visit store, and
 * both actions close it before they wait for the network. Their outcome is therefore told through
 * onNotice, in the room and not in the menu.
 */
import { UserPlus } from 'lucide-react';
import { useRef } from 'react';
import { api } from '@/core/api/api';
import { roomLink } from '@/core/links/roomLink';
import { settledDelivery } from '@/core/messages/assuredDelivery';
import { directDelivery } from '@/core/social/directDelivery';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { settleMoved } from '@/core/ui/settleMoved';
import { DEN_INVITE_MIME } from '@/core/wire/messages';
import type { PersonSummary } from '@/core/wire/people';
import { toggleMenu } from '@/visit/controls/toggleMenu';
import { useVisitStore } from '@/visit/visitStore';
import styles from './InviteMenu.module.css';

const toggle = () => toggleMenu('invite');

export interface InviteMenuProps {
  ownerId: string;
  ownerName: string;
  isOwner: boolean;
  usersById: ReadonlyMap<string, PersonSummary>;
  onNotice: (text: string) => void;
}

export function InviteMenu({ ownerId, ownerName, isOwner, usersById, onNotice }: InviteMenuProps) {
  // One field holds the name of the open menu, so another menu taking it closes this one.
  const isOpen = useVisitStore((state) => state.menu === 'invite');
  // The den's owner may be a friend of the visitor, but needs no invite to their own room.
  const friends = useSocialStore((state) => state.friends).filter(({ id }) => id !== ownerId);

  /** On a slow line, people open the menu again and press once more. */
  const underway = useRef(new Set<string>());

  async function invite(friendId: string) {
    // Comes before the check below, so that a repeated press closes the menu too, although it
    // sends nothing.
    toggle();
    if (underway.current.has(friendId)) return;
    // Entered before the first await; a second press during openDm would otherwise send a second
    // card. Other friends can be invited meanwhile.
    underway.current.add(friendId);
    try {
      const { id } = await api.openDm(friendId);
      // The card travels as an attachment without a file: for the owner "ann" named Ann, its url
      // is "den:ann" and its name "Ann's room".
      const card = { url: `den:${ownerId}`, name: `${ownerName}'s room`, type: DEN_INVITE_MIME, size: 0 };
      await directDelivery(id, settledDelivery)('', card, null);
      onNotice(`Invite sent to ${usersById.get(friendId)?.displayName ?? 'your friend'}.`);
    } catch {
      onNotice('Could not send the invite.');
    }
    // Reached after success and failure alike, since the catch doesn't rethrow, so the same friend
    // can be invited again.
    underway.current.delete(friendId);
  }
  async function copyLink() {
    toggle();
    try {
      const { token } = await api.denInviteLink();
      // A clipboard that refuses ends in the same notice as a link that the server didn't give.
      await navigator.clipboard.writeText(roomLink(token));
      onNotice('Room link copied. It works for 7 days.');
    } catch {
      onNotice('Could not make a room link.');
    }
  }
  return (
    <div className={styles.invite}>
      <Button variant="quiet" size="s" aria-label="Invite" aria-expanded={isOpen} onClick={toggle}>
        <UserPlus aria-hidden />
        <span className={styles.word}>Invite</span>
      </Button>
      {isOpen && (
        <section ref={settleMoved} className={styles.menu} aria-label="Invite a friend" data-keeps-keys>
          {isOwner && (
            <button type="button" onClick={() => void copyLink()}>
              🔗 Copy room link
            </button>
          )}
          {friends.length === 0 && (
            <p>{isOwner ? 'Or share the link with someone new.' : 'Add friends first to invite them.'}</p>
          )}
          {friends.map(({ id, displayName, avatarUrl, accentColor }) => (
            <button key={id} type="button" onClick={() => void invite(id)}>
              <Avatar name={displayName} url={avatarUrl} color={accentColor} size={24} />
              <span className="cut">{displayName}</span>
            </button>
          ))}
        </section>
      )}
    </div>
  );
}
