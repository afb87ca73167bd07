import { ConnectionQualityIndicator } from '../controls/ConnectionQualityIndicator';
import { useVoiceStore } from '../voiceStore';
import { useVoiceLink } from './useVoiceLink';

/** The signal bars of the voice channel that the person is in. */
export function VoiceSignal({ className }: { className?: string }) {
  const { peerId, state, bars } = useVoiceLink();
  const { linkStats, diagnostics } = useVoiceStore.getState();
  return (
    <ConnectionQualityIndicator
      bars={bars}
      state={state}
      getStats={() => (peerId ? linkStats(peerId) : null)}
      getDiagnostics={diagnostics}
      className={className}
    />
  );
}
