/*
 * Stands in for the docks until there is something to show. Each wrapper reads one condition from
 * its store and draws the lazily loaded panel only while that holds.
 */
import { lazyPanel } from '@/core/ui/lazyPanel';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';
import type { VoiceDockProps } from './VoiceDock';

// The docks' code comes with the first voice channel or call, so that nobody waits for it who only reads.

const VoiceDockPanel = lazyPanel(() => import('./VoiceDock').then((module) => module.VoiceDock));
const DirectCallDockPanel = lazyPanel(() =>
  import('./DirectCallDock').then((module) => module.DirectCallDock),
);
const ChannelHeaderSignalPanel = lazyPanel(() =>
  import('./ChannelHeaderSignal').then((module) => module.ChannelHeaderSignal),
);

export function VoiceDock(props: VoiceDockProps) {
  // A notice alone is enough, as the dock also tells why somebody could not get in. As a boolean,
  // the result stays the same when one channel follows another.
  const wanted = useVoiceStore(({ channelId, notice }) => !!(channelId || notice));
  return wanted && <VoiceDockPanel {...props} />;
}

export function DirectCallDock() {
  const wanted = useCallStore(({ status }) => status === 'active');
  return wanted && <DirectCallDockPanel />;
}

export function ChannelHeaderSignal({ channelId }: { channelId: string }) {
  const wanted = useVoiceStore((state) => state.channelId === channelId);
  return wanted && <ChannelHeaderSignalPanel channelId={channelId} />;
}
