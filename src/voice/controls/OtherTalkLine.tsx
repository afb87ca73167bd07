import { Mic, MicOff } from 'lucide-react';
import { useStore } from 'zustand';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';
import styles from './OtherTalkLine.module.css';
import type { TalkStoreApi } from './talkButtons';

/** In a call: the voice channel that hears the person as well. */
export function ChannelHearsToo() {
  const name = useVoiceStore((state) => (state.channelId && !state.connecting ? state.channelName : null));
  return name && <OtherTalkLine name={name} talk={useVoiceStore} />;
}

/** In a voice channel: whoever hears the person in a call as well. */
export function CallHearsToo() {
  const name = useCallStore(({ status, peers, other }) =>
    status === 'active' && Object.keys(peers).length > 0 ? other?.displayName : null,
  );
  return name && <OtherTalkLine name={name} talk={useCallStore} />;
}

/** Nothing is muted by itself when somebody is in two talks at once. The button here mutes only the one named. */
function OtherTalkLine({ name, talk }: { name: string; talk: TalkStoreApi }) {
  const muted = useStore(talk, (state) => state.muted);
  // The buttons beside it say that camera and screen are off, which they are in the talk in view alone.
  const isSeen = useStore(talk, ({ cameraOn, screenOn }) => cameraOn || screenOn);
  const text = muted
    ? `${name} ${isSeen ? 'sees you, but ' : ''}doesn’t hear you`
    : `${name} ${isSeen ? 'sees and ' : ''}hears you too`;
  return (
    <div className={cx('sudden', styles.line)} role="status">
      {muted ? <MicOff className="s" aria-hidden /> : <Mic className="s" aria-hidden />}
      <span className="cut">{text}</span>
      <Button
        size="s"
        aria-label={`${muted ? 'Unmute' : 'Mute'} in ${name}`}
        onClick={() => talk.getState().toggleMute()}
      >
        {muted ? 'Unmute' : 'Mute'}
      </Button>
    </div>
  );
}
