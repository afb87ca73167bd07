import { useState } from 'react';
import { lazyScreen } from '@/core/ui/lazyPanel';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';

const CallPipHost = lazyScreen(() => import('./CallPipHost').then((module) => module.CallPipHost));

/** From the first talk on, the host stays: a floating window may outlive its talk. */
export function CallPipGate() {
  const isInCall = useCallStore((state) => state.status === 'active');
  const isInVoice = useVoiceStore((state) => !!state.channelId);
  const [isWanted, setWanted] = useState(false);
  if (!isWanted && (isInCall || isInVoice)) setWanted(true);
  return isWanted && <CallPipHost />;
}
