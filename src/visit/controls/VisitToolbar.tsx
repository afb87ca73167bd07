/*
 * Draws the bar of room controls: tablet, leaving the room, voice, television, memories, sounds,
 * emotes and hanging up. The buttons take their state from the room, voice and visit stores and
 * hand a press to a store, the scene or a callback from the props. Closing the room and leaving
 * the call are two different things here: the first calls `onClose` alone, the second ends the
 * call as well, unless `onRequestLeave` takes it over.
 */
import {
  Box,
  HeadphoneOff,
  Headphones,
  Images,
  Mic,
  MicOff,
  Phone,
  ScreenShare,
  Tablet,
  Trees,
  Tv,
  Video,
} from 'lucide-react';
import { canShareScreen } from '@/core/api/platform';
import { useRoomStore } from '@/core/rooms/roomStore';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { useVoiceStore } from '@/voice/voiceStore';
import type { VisitProps } from '../Visit';
import { closeMemories, openMemories, useVisitStore } from '../visitStore';
import { EmoteControl } from './EmoteControl';
import glass from './glass.module.css';
import styles from './VisitToolbar.module.css';

export function VisitToolbar({ onClose, onRequestLeave, den }: VisitProps) {
  function leaveVoice() {
    // Whoever passes `onRequestLeave` decides about all of it: neither the call nor the room is
    // ended here then.
    if (onRequestLeave) return onRequestLeave();
    // Not waited for, so the room closes at once and not when the call has ended.
    void useVoiceStore.getState().leave();
    onClose();
  }
  // The memories button needs a Den that is not being furnished. It passes -1 to `onBoard`, which
  // stands for no board, because it opens the memories without one having been pressed.
  return (
    <nav
      className={cx('lounge-ui lounge-toolbar on-picture', glass.pod, glass.fades, styles.toolbar)}
      aria-label="Room controls"
    >
      <TabletButton />
      <IconButton
        icon={<Box />}
        label="Leave 3D room"
        title="Leave the 3D room (stay in voice)"
        pressed
        onClick={onClose}
      />
      <hr />
      <VoiceButtons />
      <TvButton />
      {den && !den.decorating && <MemoriesButton onOpen={() => den.onBoard?.(-1)} />}
      <SoundsButton />
      <hr />
      <EmoteControl />
      <hr />
      <IconButton
        icon={<Phone />}
        label="Disconnect from voice"
        className={cx('lounge-leave-call', styles.leave)}
        onClick={leaveVoice}
      />
    </nav>
  );
}

function TabletButton() {
  const news = useRoomStore((state) => state.news);
  // With 3 notifications the tooltip ends in `(3 notifications)`; with 0 there is neither that
  // ending nor a badge.
  const title = 'Open personal tablet (Q): servers, messages and settings';
  return (
    <IconButton
      icon={<Tablet />}
      label="Open personal tablet"
      title={news ? `${title} (${news} notifications)` : title}
      data-room-tablet-launcher=""
      onClick={() => useRoomStore.getState().openTablet()}
    >
      {news > 0 && (
        <span role="img" aria-label={`${news} notifications`} className={styles.news}>
          <Badge count={news} className="lounge-tablet-badge" />
        </span>
      )}
    </IconButton>
  );
}

function VoiceButtons() {
  const muted = useVoiceStore((state) => state.muted);
  const deafened = useVoiceStore((state) => state.deafened);
  const cameraOn = useVoiceStore((state) => state.cameraOn);
  const screenOn = useVoiceStore((state) => state.screenOn);
  // The actions are read without subscribing; the four values above are what draws the buttons
  // anew.
  const voice = useVoiceStore.getState();
  // Each label says what the next press does, while the icon of microphone and headphones shows
  // how things are now. Where the platform cannot share a screen, that button is left out.
  return (
    <>
      <IconButton
        icon={muted ? <MicOff /> : <Mic />}
        label={muted ? 'Unmute microphone' : 'Mute microphone'}
        danger={muted}
        aria-pressed={muted}
        onClick={voice.toggleMute}
      />
      <IconButton
        icon={deafened ? <HeadphoneOff /> : <Headphones />}
        label={deafened ? 'Undeafen' : 'Deafen'}
        danger={deafened}
        aria-pressed={deafened}
        onClick={voice.toggleDeafen}
      />
      <hr />
      <IconButton
        icon={<Video />}
        label={cameraOn ? 'Turn camera off' : 'Turn camera on'}
        title={cameraOn ? 'Turn camera off' : 'Turn camera on (shown above your avatar)'}
        data-testid="room-camera-toggle"
        pressed={cameraOn}
        data-once
        onClick={() => void voice.toggleCamera()}
      />
      {canShareScreen && (
        <IconButton
          icon={<ScreenShare />}
          label={screenOn ? 'Stop sharing screen' : 'Share your screen'}
          pressed={screenOn}
          onClick={() => void voice.toggleScreen()}
        />
      )}
    </>
  );
}

function TvButton() {
  const scene = useVisitStore((state) => state.scene);
  const tvFocused = useVisitStore((state) => state.tvFocused);
  return (
    <IconButton
      icon={<Tv />}
      label="Focus room TV"
      pressed={tvFocused}
      onClick={() => scene?.setScreenFocus(!tvFocused)}
    />
  );
}

function MemoriesButton({ onOpen }: { onOpen: () => void }) {
  const { isOpen } = useVisitStore((state) => state.memories);
  function toggle() {
    // Closing leaves `onOpen` alone, so the Den hears of it when the memories open and not when
    // they close.
    if (isOpen) return closeMemories();
    // The Den is told first that no board is looked at, and the memories open after that.
    onOpen();
    openMemories();
  }
  return (
    <IconButton
      icon={<Images />}
      label="Photo memories"
      title="Photo memories and guestbook"
      data-testid="room-memories"
      pressed={isOpen}
      onClick={toggle}
    />
  );
}

function SoundsButton() {
  const soundsOn = useVisitStore((state) => state.soundsOn);
  // The switch lives in the visit store, so the sounds and this button go by the same value.
  return (
    <IconButton
      icon={<Trees />}
      label="Toggle ambient room sounds"
      title={soundsOn ? 'Mute ambient room sounds' : 'Unmute ambient room sounds'}
      pressed={soundsOn}
      onClick={() => useVisitStore.setState({ soundsOn: !soundsOn })}
    />
  );
}
