import { useVoiceStore } from '../voiceStore';
import { VoiceSignal } from './VoiceSignal';

/** The signal bars in the header of the voice channel that the person is in. */
export function ChannelHeaderSignal({ channelId }: { channelId: string }) {
  const isThere = useVoiceStore((state) => state.channelId === channelId);
  return isThere && <VoiceSignal />;
}
