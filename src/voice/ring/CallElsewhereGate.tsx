import { useAuthStore } from '@/core/auth/authStore';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { Channel } from '@/core/wire/servers';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';

const CallElsewhereBanner = lazyPanel(() =>
  import('./CallElsewhereBanner').then((module) => module.CallElsewhereBanner),
);

type CallPlace = { home: true; onOpenCall: (conversationId: string) => void } | { conversationId: string };

interface VoicePlace {
  serverId: string;
  channels: Channel[];
}

/** Offers to bring here what the same person has running on another device. */
export function CallElsewhereGate(place: CallPlace | VoicePlace) {
  return 'serverId' in place ? <VoiceElsewhere {...place} /> : <CallElsewhere {...place} />;
}

function CallElsewhere(place: CallPlace) {
  const call = useCallStore(({ status, elsewhere }) => (status === 'idle' ? elsewhere : null));
  if (!call) return null;
  if ('home' in place)
    return <CallElsewhereBanner key={call.conversationId} call={call} onOpenCall={place.onOpenCall} />;
  return place.conversationId === call.conversationId && <CallElsewhereBanner call={call} />;
}

function VoiceElsewhere({ serverId, channels }: VoicePlace) {
  const userId = useAuthStore((state) => state.user?.id);
  const channelId = useVoiceStore(({ channelId: joined, connecting, presence }) => {
    if (joined || connecting || !userId) return undefined;
    return channels.find(({ id, type }) => type === 'Voice' && presence[id]?.includes(userId))?.id;
  });
  const channel = channels.find(({ id }) => id === channelId);
  return channel && <CallElsewhereBanner key={channel.id} voice={{ serverId, channel }} />;
}
