/*
 * Fills the shared talk toolbar with what a call between two people offers. State and actions come
 * from the call store, while hints and the end of watching go up to the parent through callbacks.
 * The smaller buttons subscribe to the store themselves, so that a change there need not render
 * the whole bar.
 */
import { EyeOff, MessageSquare } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import { useCallStore } from '../callStore';
import { AudioOutputPicker } from '../controls/AudioOutputPicker';
import { TalkToolbar } from '../controls/TalkToolbar';
import { DeafenButton } from '../controls/talkButtons';
import { VideoQualityPopover } from '../controls/VideoQualityPopover';
import { CallPipButton } from '../pip/CallPipButton';

interface CallControlsProps {
  isPhone: boolean;
  isDocked: boolean;
  /** Tells the person something for a moment. */
  onHint: (text: string) => void;
  /** No screen is watched any more. */
  onUnwatched: () => void;
}

export function CallControls({ isPhone, isDocked, onHint, onUnwatched }: CallControlsProps) {
  // Read without subscribing: these are actions, and the bar has no need to render when the state
  // around them changes.
  const { endCall, changeOutputDevice, setCameraQuality, setScreenQuality } = useCallStore.getState();
  return (
    <TalkToolbar
      label="Call controls"
      talk={useCallStore}
      isPhone={isPhone}
      tools={
        <>
          <VideoQualityPopover btnClass="ib" setCamera={setCameraQuality} setScreen={setScreenQuality} />
          <CallPipButton session="direct" />
          {!isDocked && <ChatButton />}
          <StopWatchingButton onStop={onUnwatched} />
        </>
      }
      phoneTools={
        <>
          <DeafenButton talk={useCallStore} />
          <AudioOutputPicker onChange={() => void changeOutputDevice()} />
        </>
      }
      hangUpLabel="Leave call"
      onHangUp={() => void endCall()}
      onReason={onHint}
    />
  );
}

function ChatButton() {
  const isShown = useCallStore((state) => state.showChat);
  return (
    <IconButton
      label="Toggle chat"
      icon={<MessageSquare />}
      pressed={isShown}
      onClick={useCallStore.getState().toggleChat}
    />
  );
}

function StopWatchingButton({ onStop }: { onStop: () => void }) {
  // The selector gives a plain boolean, so this renders only when the answer changes. With a
  // stream `a` and the watched ids `['a']` it is true; with `['b']`, the id of a stream that is
  // gone, it is false.
  const isWatching = useCallStore(({ screenStreams, watchedScreenIds }) =>
    Object.values(screenStreams).some(({ id }) => watchedScreenIds.includes(id)),
  );
  if (!isWatching) return null;
  function stop() {
    // Read at the click, so that streams which came or went since the last render are counted
    // rightly.
    const { screenStreams, unwatchScreenAudio } = useCallStore.getState();
    for (const { id } of Object.values(screenStreams)) unwatchScreenAudio(id);
    onStop();
  }
  return <IconButton label="Stop watching screen" icon={<EyeOff />} onClick={stop} />;
}
