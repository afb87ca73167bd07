/*
 * Builds the start view of Home: a greeting, cards for online friends, recent messages and
 * servers, and the shortcut tiles. It reads the social, presence and server stores, cuts each list
 * to a small number of rows and hands ids up through callbacks, holding no state of its own. A
 * card with nothing to list shows one shared filler instead, which tells a list still on its way
 * from one that is empty.
 */
import { MessageSquare } from 'lucide-react';
import type { ReactNode } from 'react';
import { useOnline, usePresence } from '@/core/presence/presenceStore';
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar, PlaceIcon } from '@/core/ui/Avatar';
import { Badge } from '@/core/ui/Badge';
import { Bones } from '@/core/ui/Bones';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { PRESENCE_NAMES } from '@/core/ui/presenceNames';
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { formatAge } from '../formatAge';
import type { HomeProps } from '../Home';
import { HubHero } from './HubHero';
import { PersonActivity } from './PersonActivity';
import { ShortcutTiles } from './ShortcutTiles';

/**
 * Limits the rows but not the number in the card's head: with 12 friends online the head says 12
 * and 8 are listed.
 */
const MAX_FRIENDS = 8;
/**
 * Here the head is limited as well: of 20 conversations 6 are listed and the head says 6.
 */
const MAX_CONVERSATIONS = 6;
/**
 * Works as for friends: with 9 servers the head says 9 and 6 are listed.
 */
const MAX_SERVERS = 6;

interface HomeHubProps {
  name: string;
  actions: HomeProps['hub'];
  /**
   * Takes the id of a conversation, whereas `onMessage` takes that of a person. Both are strings,
   * so the compiler does not notice when they are mixed up.
   */
  onConversation: (conversationId: string) => void;
  onMessage: (userId: string) => void;
  onAddFriend: () => void;
  onBots: () => void;
  onWhatsNew: () => void;
}

/** What is going on right now, and the way to the things one does most. */
export function HomeHub(props: HomeHubProps) {
  const { actions, onConversation, onMessage, onAddFriend } = props;
  const friends = useSocialStore((state) => state.friends);
  const conversations = useSocialStore((state) => state.conversations);
  const unread = useSocialStore((state) => state.unread);
  const servers = useServersStore((state) => state.servers);
  // Friends and conversations share this flag, while servers have their own. One card can
  // therefore still show its placeholder when another already says that it is empty.
  const peopleLoaded = useSocialStore((state) => state.loaded);
  const serversLoaded = useServersStore((state) => state.loaded);
  const onlineIds = useOnline();
  // Keeps the order of the store. All of them are counted here, and the limit is applied only when
  // the rows are drawn.
  const online = friends.filter(({ id }) => onlineIds.has(id));
  // The first conversation in the store's order that has unread messages; a count of 0 and a
  // missing one both pass it over. When there is none, the greeting gets `undefined` and `onRead`
  // does nothing.
  const waiting = conversations.find(({ id }) => unread[id]);

  return (
    <div className="scroll">
      <div className="hub">
        <HubHero
          name={props.name}
          onlineFriends={online.length}
          waiting={waiting && { from: waiting.user.displayName, count: unread[waiting.id] ?? 0 }}
          onRead={() => waiting && onConversation(waiting.id)}
        />

        <HubCard title="Friends online" count={online.length}>
          {online.slice(0, MAX_FRIENDS).map((friend) => (
            <OnlineFriend key={friend.id} friend={friend} onMessage={onMessage} />
          ))}
          {online.length === 0 && (
            <HubEmpty
              loaded={peopleLoaded}
              emoji="🫶"
              text={
                friends.length
                  ? 'None of your friends are online right now.'
                  : 'Velmora is better with friends.'
              }
              action={<Button onClick={onAddFriend}>Add a friend</Button>}
            />
          )}
        </HubCard>

        <HubCard title="Recent messages" count={Math.min(conversations.length, MAX_CONVERSATIONS)}>
          {conversations.slice(0, MAX_CONVERSATIONS).map((conversation) => (
            <li key={conversation.id}>
              <RecentMessage
                conversation={conversation}
                unread={unread[conversation.id] ?? 0}
                onOpen={onConversation}
              />
            </li>
          ))}
          {conversations.length === 0 && (
            <HubEmpty
              loaded={peopleLoaded}
              emoji="💬"
              text="No conversations yet. Say hi to someone!"
              action={<Button onClick={onAddFriend}>Find a friend</Button>}
            />
          )}
        </HubCard>

        <HubCard title="Your servers" count={servers.length}>
          {servers.slice(0, MAX_SERVERS).map(({ id, name, iconUrl, iconColor }) => (
            <li key={id}>
              <button type="button" className="person" onClick={() => actions.onOpenServer(id)}>
                <PlaceIcon name={name} url={iconUrl} color={iconColor} size={34} />
                <b className="cut">{name}</b>
              </button>
            </li>
          ))}
          {servers.length === 0 && (
            <HubEmpty
              loaded={serversLoaded}
              emoji="🏕️"
              text="Make a place for your friends, or join one of theirs."
              action={
                <>
                  <Button onClick={actions.onCreateServer}>Create a server</Button>
                  <Button variant="quiet" onClick={actions.onJoinServer}>
                    Join a server
                  </Button>
                </>
              }
            />
          )}
        </HubCard>

        <ShortcutTiles {...props} />
      </div>
    </div>
  );
}

/**
 * The frame shared by the cards. The children go straight into the `ul`, so callers have to pass
 * list items, the filler for an empty card included.
 */
function HubCard({ title, count, children }: { title: string; count: number; children: ReactNode }) {
  return (
    <section className="card2" aria-label={title}>
      <header>
        <h3>{title}</h3>
        <span className="num">{count}</span>
      </header>
      <ul>{children}</ul>
    </section>
  );
}

/**
 * The caller decides when the card is empty, and `loaded` only chooses what is shown then. For
 * friends that also covers having some of whom none is online, which has a text of its own.
 */
interface HubEmptyProps {
  /** While the list is on its way nobody is told that it is empty. */
  loaded: boolean;
  emoji: string;
  text: string;
  action: ReactNode;
}

function HubEmpty({ loaded, emoji, text, action }: HubEmptyProps) {
  // Asked before anything else, so that neither the text nor its buttons flash up while the list
  // is loading. Both outcomes are list items, as the card's list needs.
  if (!loaded) {
    return (
      <li>
        <Bones />
      </li>
    );
  }
  return (
    <li className="hub-empty">
      <span aria-hidden>{emoji}</span>
      <p>{text}</p>
      <span className="wrap">{action}</span>
    </li>
  );
}

interface OnlineFriendProps {
  friend: PersonSummary;
  onMessage: (userId: string) => void;
}

/**
 * One online friend, with the profile behind the name and a button for messages. The status is
 * followed for each friend in their own row, so one that changes need not redraw the whole hub.
 */
function OnlineFriend({ friend, onMessage }: OnlineFriendProps) {
  // An empty custom status counts as none, so `otherwise` below then gets the name of the
  // presence.
  const { id, displayName, avatarUrl, accentColor, customStatus } = friend;
  const status = usePresence(id);
  return (
    <li className="person">
      <ProfileTrigger person={friend} isSelf={false} onMessage={onMessage} className="friend-who">
        <Avatar name={displayName} url={avatarUrl} color={accentColor} status={status} />
        <span className="grow">
          <b className="cut">{displayName}</b>
          <PersonActivity userId={id} otherwise={customStatus || PRESENCE_NAMES[status]} />
        </span>
      </ProfileTrigger>
      <IconButton
        size="s"
        label={`Message ${displayName}`}
        icon={<MessageSquare />}
        onClick={() => onMessage(id)}
      />
    </li>
  );
}

interface RecentMessageProps {
  conversation: Conversation;
  /**
   * A conversation without an entry in the store's counts arrives here as 0.
   */
  unread: number;
  onOpen: (conversationId: string) => void;
}

/**
 * One conversation as a single button. Without `lastAt` no time is shown; an empty age reads
 * "now". The age is reckoned at the render and so stands still until the row is drawn again.
 * Without a last message the row invites one to say hi.
 */
function RecentMessage({ conversation, unread, onOpen }: RecentMessageProps) {
  const { id, user, lastAt, lastMessage } = conversation;
  const status = usePresence(user.id);
  return (
    <button type="button" className={cx('person', unread > 0 && 'unread')} onClick={() => onOpen(id)}>
      <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} status={status} />
      <span className="grow">
        <span className="row">
          <b className="cut">{user.displayName}</b>
          <small className="num">{lastAt && (formatAge(lastAt, Date.now()) || 'now')}</small>
        </span>
        <small className="cut">{lastMessage || 'Say hi 👋'}</small>
      </span>
      <Badge count={unread} />
    </button>
  );
}
