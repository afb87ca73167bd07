/*
 * Puts the home page together: the hero on top, then the cards. It reads friends, presence,
 * conversations and live rooms once and hands the same results to several children, so that their
 * counts and targets agree. The hero's bubble lines come from `useHubContext`, and the callbacks
 * that belong to them are built here from the same first room and first unread conversation.
 */
import { useCallback, useMemo, useState } from 'react';
import { useOnline } from '@/core/presence/presenceStore';
import { densAvailable } from '@/core/rooms/roomStore';
import { roomThemeLabel } from '@/core/rooms/roomThemeLabels';
import { useSocialStore } from '@/core/social/socialStore';
import { cx } from '@/core/ui/cx';
import { useDocumentVisible } from '@/core/ui/hooks/useDocumentVisible';
import { PanelBoundaries } from '@/core/ui/PanelBoundary';
import type { CurrentUser, PersonSummary } from '@/core/wire/people';
import { useDenVisitStore } from '@/den/denVisitStore';
import type { HomeProps } from '@/social/Home';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { useVoiceStore } from '@/voice/voiceStore';
import { HomeHero } from '../hero/HomeHero';
import type { HubContext } from '../hero/heroBubbleLines';
import { useArrivalNews } from './arrivalNews';
import { loadStreak } from './dayStreak';
import { FriendsOnlineCard } from './FriendsOnlineCard';
import { HighlightsCard } from './HighlightsCard';
import styles from './HomeHub.module.css';
import { useHomeNews, useHomeNewsRefresh } from './homeNews';
import { LiveNowCard } from './LiveNowCard';
import { RecentMessagesCard } from './RecentMessagesCard';
import { ShortcutTiles } from './ShortcutTiles';
import { StatsStrip } from './StatsStrip';
import { joinRoom, useLiveRooms } from './useLiveRooms';
import { YourRoomCard } from './YourRoomCard';

/**
 * A redecoration this old or older is no longer mentioned by the character.
 */
const DAY_MS = 86_400_000;

interface HomeHubProps {
  currentUser: CurrentUser;
  usersById: ReadonlyMap<string, PersonSummary>;
  actions: HomeProps['hub'];
  onConversation: (conversationId: string) => void;
  onMessage: (userId: string) => unknown;
  onAddFriend: () => void;
  onBots: () => void;
  onWhatsNew: () => void;
}

/** Where friends are right now, and one click to them. */
export function HomeHub(props: HomeHubProps) {
  const { currentUser, actions, onConversation, onMessage, onAddFriend } = props;
  const { id, displayName } = currentUser;
  useHomeNewsRefresh(id);
  useArrivalNews(id);
  // Read once per mount and passed to both the hero and the room card, which therefore show the
  // same number.
  const [streak] = useState(() => loadStreak(id));
  const isVisible = useDocumentVisible();
  const friends = useSocialStore((state) => state.friends);
  const onlineIds = useOnline();
  // The first thing that the hub tells is who is there, oneself included. Until then nobody seems to be.
  const isConnected = onlineIds.has(id);
  // Keeps the order of the friends list. Both the hero's count and the friends card build on this
  // array, and the memo keeps it the same until friends or presence change.
  const online = useMemo(() => friends.filter((friend) => onlineIds.has(friend.id)), [friends, onlineIds]);
  // The first conversation with a truthy unread count. `useHubContext` selects in the same way, so
  // the bubble names the conversation that its click opens; change both together.
  const waiting = useSocialStore(({ conversations, unread }) => conversations.find((one) => unread[one.id]));
  const { rooms, known } = useLiveRooms();
  const findPerson = usePersonFinder(props);
  const context = useHubContext(online.length, rooms[0], findPerson);

  // One's own den is entered like a friend's, by a visit to one's own id.
  const enterMyRoom = () => useDenVisitStore.getState().visit(id, displayName);
  // Whoever is already in that channel is taken to its view instead of joining again. The channel
  // is read from the store at the click, so it is current and this component need not subscribe to
  // it.
  const openRoom = (room: LiveRoom) =>
    useVoiceStore.getState().channelId === room.channel.id
      ? actions.onOpenVoice(room.channel.id)
      : joinRoom(room);
  // The same room as the `rooms[0]` given to `useHubContext`, so the bubble's invitation and its
  // join action match. With no live rooms it is undefined, and the hero gets no join callback.
  const [liveliest] = rooms;
  return (
    <div className={cx('scroll', styles.page, !isVisible && 'paused')}>
      <div className={styles.hub}>
        <PanelBoundaries>
          <HomeHero
            user={currentUser}
            streak={streak}
            context={context}
            onOpenCharacter={() => actions.onOpenSettings('character')}
            onOpenRoom={densAvailable ? enterMyRoom : undefined}
            onJoinRoom={liveliest && (() => openRoom(liveliest))}
            onOpenDm={waiting && (() => onConversation(waiting.id))}
          />
          <StatsStrip userId={id} onlineFriends={online.length} rooms={rooms} />
          <LiveNowCard
            rooms={rooms}
            known={known && isConnected}
            findPerson={findPerson}
            onOpenVoice={actions.onOpenVoice}
            onOpenServer={actions.onOpenServer}
          />
          <FriendsOnlineCard
            known={isConnected}
            online={online}
            rooms={rooms}
            onMessage={onMessage}
            onAddFriend={onAddFriend}
          />
          <HighlightsCard onMessage={onMessage} />
          <RecentMessagesCard onOpen={onConversation} onAddFriend={onAddFriend} />
          <YourRoomCard streak={streak} onEnter={enterMyRoom} />
          <ShortcutTiles {...props} onMyRoom={enterMyRoom} />
        </PanelBoundaries>
      </div>
    </div>
  );
}

type PersonFinder = (userId: string) => PersonSummary | undefined;

/**
 * Looks in the current user first, then in `usersById`, then among the friends; undefined if none
 * has the id.
 */
function usePersonFinder({ currentUser, usersById }: HomeHubProps): PersonFinder {
  const friends = useSocialStore((state) => state.friends);
  // Keeps one identity until its inputs change, so that children can depend on the function.
  return useCallback(
    (userId) =>
      userId === currentUser.id
        ? currentUser
        : (usersById.get(userId) ?? friends.find(({ id }) => id === userId)),
    [currentUser, usersById, friends],
  );
}

/** What the character in the welcome can talk about. */
function useHubContext(onlineFriends: number, room: LiveRoom | undefined, find: PersonFinder): HubContext {
  const dm = useSocialStore(({ conversations, unread }) => conversations.find(({ id }) => unread[id]));
  // Without an unread conversation `dm` is undefined and the count falls to 0, though `dm` below
  // is then left out altogether.
  const dmCount = useSocialStore(({ unread }) => (dm && unread[dm.id]) ?? 0);
  const highlights = useHomeNews((state) => state.highlights);
  // Covers ids that the finder does not know, so a line still reads well: "Someone is in your
  // room".
  const nameOf = (userId: string) => find(userId)?.displayName ?? 'Someone';
  // Only the first visitor is named, but the count below covers the whole list: with three inside,
  // the bubble says the name "and 2 more".
  const [visitor] = highlights?.visitors ?? [];
  const decorated = highlights?.items.find(({ kind }) => kind === 'room');
  // Only the first room highlight is looked at. A date that cannot be parsed gives NaN, the
  // comparison fails, and the highlight is left out. As a const, the condition also lets
  // TypeScript know below that `decorated` is defined.
  const isRecent = decorated && Date.now() - Date.parse(decorated.at) < DAY_MS;
  // Parts with nothing to tell stay undefined, and `heroBubbleLines` skips their lines.
  return {
    onlineFriends,
    room: room && {
      server: room.server.name,
      channel: room.channel.name,
      theme: roomThemeLabel(room.channel.roomTheme),
      count: room.userIds.length,
    },
    dm: dm && { from: dm.user.displayName, count: dmCount, isMissedCall: dm.lastIsMissedCall },
    visitors:
      visitor && highlights ? { name: nameOf(visitor), count: highlights.visitors.length } : undefined,
    highlight: isRecent ? { name: nameOf(decorated.userId), kind: 'room' } : undefined,
  };
}
