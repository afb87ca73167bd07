import { worstLink } from '../controls/worstLink';
import type { LinkState } from '../mesh/linkHealth';
import { useVoiceStore } from '../voiceStore';

/** The weakest link of the voice channel, or how the channel itself does while there is nobody else to judge by. */
export function useVoiceLink(): { peerId: string | undefined; state: LinkState; bars: number } {
  const peerId = useVoiceStore(({ peers }) => worstLink(peers));
  const connecting = useVoiceStore((state) => state.connecting);
  const link = useVoiceStore(({ peers }) => (peerId ? peers[peerId]?.link : undefined));
  const bars = useVoiceStore(({ peers }) => (peerId ? peers[peerId]?.bars : undefined));
  return {
    peerId,
    state: link ?? (connecting ? 'connecting' : 'connected'),
    bars: bars ?? (peerId || connecting ? 1 : 4),
  };
}
