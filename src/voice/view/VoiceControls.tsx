/*
 * Fills the shared talk toolbar with what a voice channel offers. The tools for a wide layout and
 * those for a phone are handed over together, along with whether the phone layout applies. The
 * state shown comes from the voice store and the browser's full screen, while inviting, leaving
 * and the end of watching are left to the caller.
 */
import { EyeOff, Maximize, Minimize, UserPlus } from 'lucide-react';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { AudioOutputPicker } from '../controls/AudioOutputPicker';
import { ToolGroup } from '../controls/CallToolbar';
import { CALL_PHONE_LAYOUT } from '../controls/callPhoneLayout';
import { toggleFullscreen, useIsFullscreen } from '../controls/fullscreen';
import { TalkToolbar } from '../controls/TalkToolbar';
import { DeafenButton } from '../controls/talkButtons';
import { VideoQualityPopover } from '../controls/VideoQualityPopover';
import { worstLink } from '../controls/worstLink';
import { VoiceSignal } from '../dock/VoiceSignal';
import { CallPipButton } from '../pip/CallPipButton';
import { SoundboardButton } from '../soundboard/SoundboardButton';
import { useVoiceStore } from '../voiceStore';

/**
 * The caller decides through onStopWatching whether the button for it exists at all: without the
 * callback it is not rendered.
 */
interface VoiceControlsProps {
  /** Missing while nobody's screen is watched. */
  onStopWatching?: () => void;
  onInvite: () => void;
  onLeave: () => void;
  /** Told why something cannot be done here. */
  onReason: (reason: string) => void;
}

export function VoiceControls({ onStopWatching, onInvite, onLeave, onReason }: VoiceControlsProps) {
  // Follows the media query, so turning the device or resizing the window can change the layout
  // during a talk.
  const isPhone = useMediaQuery(CALL_PHONE_LAYOUT);
  const isFullscreen = useIsFullscreen();
  // Reduced to a boolean inside the selector: peers change often, for instance whenever somebody
  // speaks, but the toolbar has to render again only when the first link appears or the last one
  // goes. Without a link the signal is left out.
  const hasLink = useVoiceStore(({ peers }) => worstLink(peers) !== undefined);
  // Taken from the store without subscribing, since these are only called and never shown.
  const { setCameraQuality, setScreenQuality, changeOutputDevice } = useVoiceStore.getState();
  return (
    <TalkToolbar
      label="Voice controls"
      talk={useVoiceStore}
      isPhone={isPhone}
      tools={
        <>
          <SoundboardButton />
          <VideoQualityPopover btnClass="ib" setCamera={setCameraQuality} setScreen={setScreenQuality} />
          <CallPipButton session="voice" />
          <IconButton label="Invite friends to voice" icon={<UserPlus />} onClick={onInvite} />
          {onStopWatching && (
            <IconButton label="Stop watching screen" icon={<EyeOff />} onClick={onStopWatching} />
          )}
        </>
      }
      phoneTools={
        <>
          <AudioOutputPicker onChange={() => void changeOutputDevice()} />
          {hasLink && <VoiceSignal className="up" />}
          <DeafenButton talk={useVoiceStore} />
        </>
      }
      hangUpLabel="Disconnect"
      onHangUp={onLeave}
      onReason={onReason}
    >
      <ToolGroup>
        <IconButton
          label={isFullscreen ? 'Exit full screen' : 'Full screen'}
          icon={isFullscreen ? <Minimize /> : <Maximize />}
          // The whole page, over which the view spreads: menus and dialogs stand beside it.
          onClick={() => toggleFullscreen(document.documentElement)}
        />
      </ToolGroup>
    </TalkToolbar>
  );
}
