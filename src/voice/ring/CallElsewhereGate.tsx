/*
 * Decides from the stores whether a banner is due in a given place, and for what. A server with
 * its channels looks for a voice session, while the home page or a conversation looks for a direct
 * call. A game that the person has left is worked out first: at home it stands beside the call, in
 * a server it takes the place of voice, and in a conversation it is not shown.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { useOwnGameStore } from '@/core/rooms/ownGameStore';
import { roomsAvailable, useRoomStore } from '@/core/rooms/roomStore';
import { useVisitPresence } from '@/core/rooms/visitPresence';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { OwnGame } from '@/core/wire/rooms';
import type { Channel } from '@/core/wire/servers';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';

/**
 * The import sits inside the function, so loading this module does not load the banner with it.
 */
const CallElsewhereBanner = lazyPanel(() =>
  import('./CallElsewhereBanner').then((module) => module.CallElsewhereBanner),
);

/**
 * The shapes are told apart by which key is present, so a place that has 'home' is treated as home
 * whatever else it carries.
 */
type CallPlace = { home: true; onOpenCall: (conversationId: string) => void } | { conversationId: string };

interface VoicePlace {
  serverId: string;
  channels: Channel[];
}

/** Offers to bring here what the same person has running on another device, or has left by accident. */
export function CallElsewhereGate(place: CallPlace | VoicePlace) {
  const game = useLeftGame();
  if (!('serverId' in place)) {
    return (
      <>
        {'home' in place && game && <CallElsewhereBanner game={game} />}
        <CallElsewhere {...place} />
      </>
    );
  }
  // The way back into the game leads through its voice channel.
  return game ? <CallElsewhereBanner game={game} /> : <VoiceElsewhere {...place} />;
}

/** The person's running table game, unless they are in its room. */
function useLeftGame(): OwnGame | null {
  const userId = useAuthStore((state) => state.user?.id);
  const game = useOwnGameStore((state) => state.game);
  // With neither a room nor a game both ids are undefined and this is true, which does no harm:
  // the result is null in either case.
  const isHere = useRoomStore(({ room }) => room?.id === game?.roomId);
  // Presence can also name the person in the game's room while this device has not opened it. Then
  // the game has not been left.
  const isThere = useVisitPresence(
    ({ byChannel }) => !!userId && !!byChannel[game?.roomId ?? '']?.has(userId),
  );
  return roomsAvailable && !isHere && !isThere ? game : null;
}

function CallElsewhere(place: CallPlace) {
  // While a call rings or runs here the status is not 'idle', and a call elsewhere is not offered.
  const call = useCallStore(({ status, elsewhere }) => (status === 'idle' ? elsewhere : null));
  if (!call) return null;
  // The key gives another call a fresh banner, so "Joining..." cannot carry over from the former
  // one.
  if ('home' in place)
    return <CallElsewhereBanner key={call.conversationId} call={call} onOpenCall={place.onOpenCall} />;
  return place.conversationId === call.conversationId && <CallElsewhereBanner call={call} />;
}

function VoiceElsewhere({ serverId, channels }: VoicePlace) {
  const userId = useAuthStore((state) => state.user?.id);
  // Returns an id and not a channel, so presence changes that leave the id alone cause no render.
  // Someone who is joined or connecting here gets no offer, because the presence found could be
  // their own from this device.
  const channelId = useVoiceStore(({ channelId: joined, connecting, presence }) => {
    if (joined || connecting || !userId) return undefined;
    return channels.find(({ id, type }) => type === 'Voice' && presence[id]?.includes(userId))?.id;
  });
  const channel = channels.find(({ id }) => id === channelId);
  return channel && <CallElsewhereBanner key={channel.id} voice={{ serverId, channel }} />;
}
