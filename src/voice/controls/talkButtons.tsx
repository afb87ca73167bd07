import {
  HeadphoneOff,
  Headphones,
  Mic,
  MicOff,
  MonitorOff,
  MonitorUp,
  SwitchCamera,
  Video,
} from 'lucide-react';
import { type StoreApi, useStore } from 'zustand';
import { canShareScreen, getScreenShareSupport } from '@/core/api/platform';
import { IconButton } from '@/core/ui/IconButton';
import { isSecondClick } from '@/core/ui/secondPress';
import type { TalkActions, TalkState } from '../session/talkState';
import { withKeyHint } from './withKeyHint';

// The buttons that voice channels and direct calls share, wherever they stand.

/** `useVoiceStore` or `useCallStore`. */
export type TalkStoreApi = Pick<
  StoreApi<TalkState & TalkActions>,
  'getState' | 'getInitialState' | 'subscribe'
>;

interface TalkButtonProps {
  talk: TalkStoreApi;
  /** The key that does the same, shown with the text. */
  hint?: string;
}

export function MuteButton({ talk, hint }: TalkButtonProps) {
  const muted = useStore(talk, (state) => state.muted);
  return (
    <IconButton
      label={withKeyHint(muted ? 'Unmute' : 'Mute', hint)}
      icon={muted ? <MicOff /> : <Mic />}
      danger={muted}
      aria-pressed={muted}
      onClick={() => talk.getState().toggleMute()}
    />
  );
}

export function DeafenButton({ talk, hint }: TalkButtonProps) {
  const deafened = useStore(talk, (state) => state.deafened);
  return (
    <IconButton
      label={withKeyHint(deafened ? 'Undeafen' : 'Deafen', hint)}
      icon={deafened ? <HeadphoneOff /> : <Headphones />}
      danger={deafened}
      aria-pressed={deafened}
      onClick={() => talk.getState().toggleDeafen()}
    />
  );
}

export function CameraButton({ talk, hint }: TalkButtonProps) {
  const on = useStore(talk, (state) => state.cameraOn);
  return (
    <IconButton
      label={withKeyHint(on ? 'Stop camera' : 'Start camera', hint)}
      icon={<Video />}
      pressed={on}
      // Cameras take a moment, in which it still says the same.
      data-once
      onClick={() => void talk.getState().toggleCamera()}
    />
  );
}

/** Only while the camera is on. */
export function FlipCameraButton({ talk }: TalkButtonProps) {
  const on = useStore(talk, (state) => state.cameraOn);
  if (!on) return null;
  return (
    <IconButton
      label="Flip camera"
      icon={<SwitchCamera />}
      data-once
      // It comes up where "Start camera" was, and would show the room instead of the face.
      onClick={() => isSecondClick() || void talk.getState().flipCamera()}
    />
  );
}

/** Only where screens can be shared; elsewhere `NoScreenButton` may tell why not. */
export function ScreenButton({ talk, hint }: TalkButtonProps) {
  const on = useStore(talk, (state) => state.screenOn);
  if (!canShareScreen) return null;
  return (
    <IconButton
      label={withKeyHint(on ? 'Stop sharing' : 'Share screen', hint)}
      icon={<MonitorUp />}
      pressed={on}
      onClick={() => void talk.getState().toggleScreen()}
    />
  );
}

/** Stands in for `ScreenButton` where screens cannot be shared, and gives the reason when pressed. */
export function NoScreenButton({ onReason }: { onReason: (reason: string) => void }) {
  const support = getScreenShareSupport();
  if (support.ok) return null;
  return (
    <IconButton
      label="Screen sharing is not available here"
      icon={<MonitorOff />}
      style={{ opacity: 0.5 }}
      onClick={() => onReason(support.reason)}
    />
  );
}
