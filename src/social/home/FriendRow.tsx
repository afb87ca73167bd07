/*
 * Draws one friend as a row, with buttons to message, call, join in their room and remove them.
 * Presence, room and call state are read from stores by the friend's id, while messaging and
 * removing are handed up through props. Calling is the one longer path: it opens the conversation,
 * waits, asks again whether the page, the choice and the call state still allow it, and only then
 * leads there and starts the call.
 */
import { Ellipsis, MessageSquare, Phone, Sofa, UserMinus } from 'lucide-react';
import { showOnPage } from '@/core/notifications/pageNotices';
import { usePresence } from '@/core/presence/presenceStore';
import { densAvailable } from '@/core/rooms/roomStore';
import { choosePerson } from '@/core/social/leadToConversation';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import { settleMoved } from '@/core/ui/settleMoved';
import { writesDuring } from '@/core/ui/writesDuring';
import type { PersonSummary, Presence } from '@/core/wire/people';
import { useDenVisitStore } from '@/den/denVisitStore';
import { NameBadge } from '@/people/NameBadge';
import { nameplateBackground } from '@/people/nameplateBackground';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { useIsInMyRoom } from '@/people/useIsInMyRoom';
import { useCallStore } from '@/voice/callStore';
import styles from './FriendRow.module.css';

/** Being busy shows in the dot alone. */
const STATUS_WORDS: Record<Presence, string> = {
  online: 'Online',
  dnd: 'Online',
  idle: 'Idle',
  offline: 'Offline',
};

interface FriendRowProps {
  friend: PersonSummary;
  /**
   * Locks only "Remove friend"; messaging and calling stay open while another change runs.
   */
  busy: boolean;
  /** Tells whether the page is still there. The row is not, once the friend has gone offline. */
  isPageOpen: () => boolean;
  /** Opens the conversation with the friend; gives its id, or null when there can be none. */
  onMessage: (userId: string) => Promise<string | null>;
  onRemove: () => void;
}

export function FriendRow({ friend, busy, isPageOpen, onMessage, onRemove }: FriendRowProps) {
  const status = usePresence(friend.id);
  const inMyRoom = useIsInMyRoom(friend.id);
  // Whatever is not idle counts, so a call that is still ringing disables the button too.
  const isInCall = useCallStore((call) => call.status !== 'idle');
  // One's own room comes first and is joined with the custom status: with "Reading" the line is
  // "In My Room · Reading", without one just "In My Room". Elsewhere a custom status that is not
  // empty takes the place of the presence word.
  const line = inMyRoom
    ? ['In My Room', friend.customStatus].filter(Boolean).join(' · ')
    : friend.customStatus || STATUS_WORDS[status];

  const { run } = useAction();
  const call = () =>
    run(async () => {
      // Taken before the first wait, so that choosing somebody else during it makes this call
      // unwanted. Of two calls pressed one after the other, only the later goes on.
      const isWanted = choosePerson(friend.id);
      const opening = useSocialStore.getState().openDm(friend.id);
      // The conversation is already being opened here, so the typing is watched over that same
      // wait. The next line takes the id from the same promise and opens nothing anew.
      const isWriting = await writesDuring(opening);
      const conversationId = await opening;
      // Stands before the check of the page, so a conversation that could not be opened is told of
      // even when its row or page has gone.
      if (!conversationId)
        return showOnPage({
          title: `No call to ${friend.displayName}`,
          body: 'Could not open the conversation.',
        });
      // Both are functions because the answer has to be that of now, after the waits. The call
      // state below is read from the store for the same reason: `isInCall` still holds what it was
      // when the pressed button was drawn.
      if (!isPageOpen() || !isWanted()) return;
      // Whoever has taken another call meanwhile would write here what is meant for its caller.
      if (useCallStore.getState().status !== 'idle') return;
      // Until it rings, the conversation would get the rest of a name that is being typed.
      if (!isWriting) void onMessage(friend.id);
      // Neither this nor leading to the conversation is waited for, so a slow change of page does
      // not hold up the call.
      void useCallStore.getState().startCall(conversationId, friend, false);
    }, '');

  return (
    <li
      // "Call" comes where "Message" was when somebody comes online.
      ref={settleMoved}
      className={cx(styles.row, status === 'offline' && 'away-row')}
      style={{ background: nameplateBackground(friend.nameplateUrl) }}
    >
      <ProfileTrigger person={friend} isSelf={false} onMessage={onMessage} className={styles.who}>
        <Avatar
          name={friend.displayName}
          url={friend.avatarUrl}
          color={friend.accentColor}
          size={40}
          status={status}
        />
        <span className="two grow">
          <b className="cut">{friend.displayName}</b>
          <small className="cut">{line}</small>
        </span>
      </ProfileTrigger>
      {inMyRoom && densAvailable ? (
        <Button
          size="s"
          title="Join their room"
          onClick={() => useDenVisitStore.getState().visit(friend.id, friend.displayName)}
        >
          <Sofa className="s" aria-hidden />
          In My Room
        </Button>
      ) : (
        <NameBadge text={friend.badgeText} icon={friend.badgeIcon} color={friend.badgeColor} />
      )}
      <IconButton
        label={`Message ${friend.displayName}`}
        icon={<MessageSquare />}
        onClick={() => onMessage(friend.id)}
      />
      {status !== 'offline' && (
        <IconButton
          label={`Call ${friend.displayName}`}
          icon={<Phone />}
          disabled={isInCall}
          onClick={() => void call()}
        />
      )}
      <MenuButton trigger={<IconButton label={`More for ${friend.displayName}`} icon={<Ellipsis />} />}>
        <MenuItem icon={<UserMinus />} danger disabled={busy} onSelect={onRemove}>
          Remove friend
        </MenuItem>
      </MenuButton>
    </li>
  );
}
