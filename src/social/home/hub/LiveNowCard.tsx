/*
 * Lists voice rooms first and then the live events that have no such room yet, under one count. An
 * event whose channel already has a listed room lends that room its name instead of getting a card
 * of its own. With nothing to list, a skeleton shows until known is true, and only then the quiet
 * message, with a button to the first server if there is one.
 */
import { useServersStore } from '@/core/servers/serversStore';
import { Button } from '@/core/ui/Button';
import { settleMoved } from '@/core/ui/settleMoved';
import type { PersonSummary } from '@/core/wire/people';
import type { LiveRoom } from '@/voice/activeVoiceRooms';
import { useVoiceStore } from '@/voice/voiceStore';
import { HubCard, HubEmptyState, HubSkeleton } from './HubCard';
import { LiveEventCard } from './LiveEventCard';
import styles from './LiveNowCard.module.css';
import { LiveRoomCard } from './LiveRoomCard';
import { useLiveEvents } from './liveEvents';

interface LiveNowCardProps {
  rooms: LiveRoom[];
  /** False while it is still being found out where people are. */
  known: boolean;
  findPerson: (userId: string) => PersonSummary | undefined;
  onOpenVoice: (channelId: string) => void;
  onOpenServer: (serverId: string) => void;
}

/** Where friends are talking, and what takes place: what people come to Home for. */
export function LiveNowCard({ rooms, known, findPerson, onOpenVoice, onOpenServer }: LiveNowCardProps) {
  const firstServer = useServersStore((state) => state.servers[0]);
  const ownChannelId = useVoiceStore((state) => state.channelId);
  const events = useLiveEvents();
  // The first event held in that channel gives the name. It is undefined where there is none, and
  // the room card then leaves that pill out.
  const eventIn = (channelId: string) =>
    events.find(({ event }) => event.channelId === channelId)?.event.name;
  // Once people are there, the room tells of it.
  const waiting = events.filter(({ event }) => !rooms.some(({ channel }) => channel.id === event.channelId));
  // Two rooms and three events, one of them held in one of those rooms, make 2 + 2 = 4. An event
  // without a channel matches no room, so it stays counted.
  const count = rooms.length + waiting.length;
  // Skips the room the person is already in. If that is the only room, this is undefined and no
  // button is highlighted, since an event is first only when there are no rooms.
  const firstToJoin = rooms.find(({ channel }) => channel.id !== ownChannelId);
  return (
    <HubCard title="Live now" live={count > 0} count={count} upper index={4} className={styles.card}>
      {count > 0 ? (
        <ul ref={settleMoved} className={styles.rooms}>
          {rooms.map((room) => (
            <LiveRoomCard
              key={room.channel.id}
              room={room}
              eventName={eventIn(room.channel.id)}
              isOwn={room.channel.id === ownChannelId}
              isFirst={room === firstToJoin}
              findPerson={findPerson}
              onOpen={onOpenVoice}
            />
          ))}
          {waiting.map((live, index) => (
            <LiveEventCard
              key={live.event.id}
              live={live}
              isFirst={index === 0 && rooms.length === 0}
              onOpenServer={onOpenServer}
            />
          ))}
        </ul>
      ) : !known ? (
        <HubSkeleton rows={2} />
      ) : (
        <div className={styles.quiet}>
          <HubEmptyState emoji="🌙" text="All quiet. Start a voice room and your friends will see it here.">
            {firstServer && (
              <Button variant="primary" onClick={() => onOpenServer(firstServer.id)}>
                Open {firstServer.name}
              </Button>
            )}
          </HubEmptyState>
        </div>
      )}
    </HubCard>
  );
}
