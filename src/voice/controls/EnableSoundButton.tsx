/*
 * Subscribes to whether remote audio is blocked and shows the button only while it is and the
 * caller allows it. The press itself calls retryBlockedAudio, since browsers tie playback to a
 * user gesture.
 */
import { Volume2 } from 'lucide-react';
import { useSyncExternalStore } from 'react';
import { Button } from '@/core/ui/Button';
import { isAudioBlocked, onAudioBlocked, retryBlockedAudio } from '../audio/remoteAudio';

/** Offers the press without which the browser keeps a call silent. */
export function EnableSoundButton({ show }: { show: boolean }) {
  const isBlocked = useSyncExternalStore(onAudioBlocked, isAudioBlocked);
  if (!show || !isBlocked) return null;
  return (
    <Button variant="primary" size="s" onClick={retryBlockedAudio}>
      <Volume2 aria-hidden /> Tap to turn on sound
    </Button>
  );
}
