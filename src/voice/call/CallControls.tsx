import { Ellipsis, EyeOff, MessageSquare } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import { useCallStore } from '../callStore';
import { AudioOutputPicker } from '../controls/AudioOutputPicker';
import { CallToolbar, HangUpButton, ToolGroup } from '../controls/CallToolbar';
import {
  CameraButton,
  DeafenButton,
  FlipCameraButton,
  MuteButton,
  NoScreenButton,
  ScreenButton,
} from '../controls/talkButtons';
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
  const [isMoreOpen, setMoreOpen] = useState(false);
  const { endCall, changeOutputDevice, setCameraQuality, setScreenQuality } = useCallStore.getState();
  const rest = (
    <>
      <VideoQualityPopover btnClass="ib" setCamera={setCameraQuality} setScreen={setScreenQuality} />
      <CallPipButton session="direct" />
      {!isDocked && <ChatButton />}
      <StopWatchingButton onStop={onUnwatched} />
    </>
  );

  if (!isPhone) {
    return (
      <CallToolbar label="Call controls">
        <ToolGroup>
          <MuteButton talk={useCallStore} hint="M" />
          <DeafenButton talk={useCallStore} />
          <CameraButton talk={useCallStore} hint="V" />
          <ScreenButton talk={useCallStore} hint="S" />
          <NoScreenButton onReason={onHint} />
        </ToolGroup>
        <ToolGroup>{rest}</ToolGroup>
        <HangUpButton label="Leave call" onClick={() => void endCall()} />
      </CallToolbar>
    );
  }
  return (
    <CallToolbar label="Call controls">
      {isMoreOpen && (
        <ToolGroup above>
          <DeafenButton talk={useCallStore} />
          <AudioOutputPicker onChange={() => void changeOutputDevice()} />
          {rest}
          <NoScreenButton onReason={onHint} />
        </ToolGroup>
      )}
      <ToolGroup>
        <MuteButton talk={useCallStore} />
        <CameraButton talk={useCallStore} />
        <FlipCameraButton talk={useCallStore} />
        <ScreenButton talk={useCallStore} />
        <IconButton
          label="More controls"
          icon={<Ellipsis />}
          aria-expanded={isMoreOpen}
          onClick={() => setMoreOpen(!isMoreOpen)}
        />
      </ToolGroup>
      <HangUpButton label="Leave call" onClick={() => void endCall()} />
    </CallToolbar>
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
  const isWatching = useCallStore(({ screenStreams, watchedScreenIds }) =>
    Object.values(screenStreams).some(({ id }) => watchedScreenIds.includes(id)),
  );
  if (!isWatching) return null;
  function stop() {
    const { screenStreams, unwatchScreenAudio } = useCallStore.getState();
    for (const { id } of Object.values(screenStreams)) unwatchScreenAudio(id);
    onStop();
  }
  return <IconButton label="Stop watching screen" icon={<EyeOff />} onClick={stop} />;
}
