import { type CSSProperties, type RefObject, useEffect, useRef } from 'react';
import { canShareScreen } from '@/core/api/platform';
import { useRoomStore } from '@/core/rooms/roomStore';
import { cx } from '@/core/ui/cx';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { keepsKeys } from '@/core/ui/window/keepsKeys';
import type { PersonSummary } from '@/core/wire/people';
import type { Channel } from '@/core/wire/servers';
import { EnableSoundButton } from '../controls/EnableSoundButton';
import { useIsFullscreen } from '../controls/fullscreen';
import { CallHearsToo } from '../controls/OtherTalkLine';
import { useCallShortcuts } from '../controls/useCallShortcuts';
import { useIdleHide } from '../controls/useIdleHide';
import { joinChannel } from '../joinChannel';
import { CallFocusSource } from '../pip/CallFocusSource';
import type { UserMenuTarget } from '../userMenu/UserMenu';
import { useVoiceInviteStore } from '../voiceInviteStore';
import { useVoiceStore } from '../voiceStore';
import { JoinControls, JoinPrompt } from './JoinPrompt';
import { useStage } from './useStage';
import { VoiceApps } from './VoiceApps';
import { VoiceControls } from './VoiceControls';
import { VoiceStage } from './VoiceStage';
import { useVoiceStatus, VoiceStatus } from './VoiceStatus';
import styles from './VoiceView.module.css';

interface VoiceViewProps {
  channel: Channel;
  currentUser: PersonSummary;
  usersById: ReadonlyMap<string, PersonSummary>;
  botIds: ReadonlySet<string>;
  /** Called once the person has left. */
  onLeave: () => void;
  /** Takes over the leaving, for who may have a question to ask first. */
  onRequestLeave?: () => void;
  onInvite: () => void;
  /** Asks for the voice menu of a person. Always the same function. */
  onMenu: (target: UserMenuTarget) => void;
}

/** The view takes the keyboard when its channel is opened, as a conversation's message field does. */
function useFocusOnOpening(view: RefObject<HTMLElement | null>, channelId: string): void {
  useEffect(() => {
    const { invitedTo } = useVoiceInviteStore.getState();
    useVoiceInviteStore.setState({ invitedTo: null });
    const { activeElement } = document;
    // Whoever was led here in the middle of a sentence may still be typing.
    const isUnasked = invitedTo === channelId || view.current?.closest('[data-moved-on]');
    if (!isUnasked && !isTypingTarget(activeElement) && !keepsKeys(activeElement))
      view.current?.focus({ preventScroll: true });
  }, [view, channelId]);
}

/**
 * A voice channel, for people in it and for those who may join. Drawing it never joins: one comes here also by going
 * back, by a notification, and after one's voice has moved to another device.
 */
export function VoiceView(props: VoiceViewProps) {
  const { channel, currentUser, usersById, botIds, onLeave, onRequestLeave, onInvite, onMenu } = props;
  const place = useVoiceStore(({ channelId, connecting }) =>
    channelId !== channel.id ? 'outside' : connecting ? 'entering' : 'inside',
  );
  const stage = useStage({ channelId: channel.id, currentUser, usersById, botIds, onMenu });
  const isFullscreen = useIsFullscreen();
  const isIdle = useIdleHide(stage.large?.kind === 'screen', '[data-tile] :focus-visible');
  const [status, showStatus] = useVoiceStatus();
  const { toggleMute, toggleCamera, toggleScreen } = useVoiceStore.getState();

  // What is typed on the way into the channel's 3D room is for that.
  const entersRoom = useRoomStore(
    ({ autoEnterChannelId, serverRoom, room }) =>
      autoEnterChannelId === channel.id || (serverRoom?.channelId === channel.id && !room),
  );

  const view = useRef<HTMLElement>(null);
  useFocusOnOpening(view, channel.id);
  // Whoever mutes while it still connects must not be heard once it has.
  useCallShortcuts(view, place !== 'outside' && !entersRoom, useVoiceStore.getState, {
    m: toggleMute,
    v: place === 'inside' ? () => void toggleCamera() : undefined,
    s: place === 'inside' && canShareScreen ? () => void toggleScreen() : undefined,
  });

  function leave() {
    if (onRequestLeave) return onRequestLeave();
    void useVoiceStore.getState().leave();
    onLeave();
  }

  const picture = channel.backgroundUrl && `url("${mediaUrl(channel.backgroundUrl)}")`;
  return (
    <section
      ref={view}
      data-voice-view={place}
      data-closable
      tabIndex={-1}
      className={cx(
        styles.view,
        picture && styles.pictured,
        // Once another device has taken the talk over, the rest of the page is in reach again.
        isFullscreen && place !== 'outside' && styles.full,
        isIdle && 'cv-idle',
      )}
      style={picture ? ({ '--picture': picture } as CSSProperties) : undefined}
      aria-label={`Voice channel ${channel.name}`}
    >
      <VoiceStatus text={status}>
        {place === 'inside' && <CallHearsToo />}
        <EnableSoundButton show={place === 'inside'} />
      </VoiceStatus>
      {place === 'outside' ? (
        <JoinPrompt name={channel.name} topic={channel.topic} />
      ) : (
        <>
          <CallFocusSource
            session="voice"
            stream={(stage.large?.peerId && !stage.large.watchable && stage.large.stream) || null}
          />
          <VoiceStage stage={stage} usersById={usersById} onInvite={onInvite} />
          <VoiceApps channelId={channel.id} bots={stage.bots} onMenu={onMenu} />
        </>
      )}
      {place === 'inside' ? (
        <VoiceControls
          onStopWatching={stage.isWatching ? stage.stopWatching : undefined}
          onInvite={onInvite}
          onLeave={leave}
          onReason={showStatus}
        />
      ) : (
        <JoinControls
          isConnecting={place === 'entering'}
          onJoin={() => joinChannel(channel)}
          onInvite={onInvite}
        />
      )}
    </section>
  );
}
