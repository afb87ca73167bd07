/*
 * Lists the friends who are online, each with the voice room they are in, if any. With nobody
 * online it must tell "not known yet" from "nobody there": a skeleton stands in until both the
 * friends and their presence are known, and only then does an empty state appear.
 */
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import type { PersonSummary } from '@/core/wire/people';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { HubCard, HubEmptyState, HubRows, HubSkeleton } from './HubCard';
import { OnlineFriendRow } from './OnlineFriendRow';

/**
 * Limits the rows only; the count in the header covers everyone online.
 */
const MAX_FRIENDS = 9;

interface FriendsOnlineCardProps {
  /** False until the first word of who is around. */
  known: boolean;
  online: PersonSummary[];
  rooms: LiveRoom[];
  onMessage: (userId: string) => unknown;
  onAddFriend: () => void;
}

export function FriendsOnlineCard({ known, online, rooms, onMessage, onAddFriend }: FriendsOnlineCardProps) {
  // Friends already in the store count as loaded, even before the flag is set.
  const isLoaded = useSocialStore((state) => state.loaded || state.friends.length > 0);
  const hasFriends = useSocialStore((state) => state.friends.length > 0);
  return (
    <HubCard title="Friends online" count={online.length} index={5} upper>
      {online.length > 0 ? (
        <HubRows>
          {online.slice(0, MAX_FRIENDS).map((friend) => (
            <OnlineFriendRow
              key={friend.id}
              friend={friend}
              room={rooms.find(({ userIds }) => userIds.includes(friend.id))}
              onMessage={onMessage}
            />
          ))}
        </HubRows>
      ) : !isLoaded || (hasFriends && !known) ? (
        <HubSkeleton rows={3} />
      ) : (
        <HubEmptyState
          emoji="🫶"
          text={hasFriends ? 'None of your friends are online right now.' : 'Velmora is better with friends.'}
        >
          <Button onClick={onAddFriend}>Add a friend</Button>
        </HubEmptyState>
      )}
    </HubCard>
  );
}
