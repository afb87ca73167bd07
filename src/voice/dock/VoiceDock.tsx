/*
 * Draws the dock for the voice channel that the person is in, or just a notice when there is none.
 * The outer component reads the channel from the voice store and hands it down, so the inner one
 * can count on having it. There the link, the talk state and the number of heads are worked out
 * from the same store and passed to the dock's parts. Leaving goes through one function, which
 * either hands the question over or ends the talk itself.
 */
import { useAuthStore } from '@/core/auth/authStore';
import type { PersonSummary } from '@/core/wire/people';
import { EnterRoomButton } from '../controls/EnterRoomButton';
import { NowPlayingBar } from '../controls/NowPlayingBar';
import { CameraButton, ScreenButton } from '../controls/talkButtons';
import { useKeybindHint, withKeyHint } from '../controls/withKeyHint';
import { CallPipButton } from '../pip/CallPipButton';
import { isBot } from '../session/isBot';
import { SoundboardButton } from '../soundboard/SoundboardButton';
import { useVoiceStore } from '../voiceStore';
import { Dock, DockNotice, DockStatus, DockTools } from './Dock';
import { talkStateLabel } from './talkStateLabel';
import { useVoiceLink } from './useVoiceLink';
import { VoiceSignal } from './VoiceSignal';

export interface VoiceDockProps {
  onOpen: (channelId: string) => void;
  /** Called once the person has left. */
  onLeave?: () => void;
  /** Takes over the leaving, for who may have a question to ask first. */
  onRequestLeave?: () => void;
  visitorId?: string;
  usersById?: ReadonlyMap<string, PersonSummary>;
}

/**
 * One shared empty map, so that the default for `usersById` is the same object at each render.
 */
const NOBODY: ReadonlyMap<string, PersonSummary> = new Map();

/** The voice channel that the person is in. */
export function VoiceDock(props: VoiceDockProps) {
  const channelId = useVoiceStore((state) => state.channelId);
  const notice = useVoiceStore((state) => state.notice);
  // A channel comes before a notice: while there is one, the notice is shown inside its dock.
  if (channelId) return <ChannelDock {...props} channelId={channelId} notice={notice} />;
  // Whoever could not get in reads why.
  return notice && <DockNotice text={notice} />;
}

function ChannelDock(props: VoiceDockProps & { channelId: string; notice: string | null }) {
  const { channelId, notice, onOpen, onLeave, onRequestLeave, usersById = NOBODY } = props;
  const { state: link } = useVoiceLink();
  const channelName = useVoiceStore((state) => state.channelName) ?? 'Voice';
  const roomTheme = useVoiceStore((state) => state.roomTheme);
  const state = useVoiceStore((talk) => talkStateLabel(link, talk));
  // An empty or missing presence list falls back to the peers plus the person. Bots among the
  // peers are taken off either count: without a list, three peers of whom one is a bot give 3 + 1
  // - 1 = 3.
  const heads = useVoiceStore(({ presence, peers }) => {
    const bots = Object.keys(peers).filter(isBot).length;
    return (presence[channelId]?.length || Object.keys(peers).length + 1) - bots;
  });
  const signedInId = useAuthStore((auth) => auth.user?.id);
  // A visitor's id wins over the signed-in one. With neither, the button for entering the room is
  // not drawn.
  const userId = props.visitorId ?? signedInId;
  const disconnectKeys = useKeybindHint('disconnect');

  function leave() {
    // Whoever takes over the question takes over everything: neither the store's `leave` nor
    // `onLeave` is called from here then.
    if (onRequestLeave) {
      onRequestLeave();
      return;
    }
    // The leaving is started but not awaited, so `onLeave` runs before its promise has settled.
    void useVoiceStore.getState().leave();
    onLeave?.();
  }

  return (
    <Dock label="Voice" trouble={link !== 'connected'}>
      <DockStatus
        talk={useVoiceStore}
        signal={<VoiceSignal className="up" />}
        state={state}
        place={channelName}
        heads={heads}
        openLabel="Open voice channel"
        onOpen={() => onOpen(channelId)}
        leaveLabel={withKeyHint('Disconnect', disconnectKeys)}
        onLeave={leave}
      />
      {notice && <DockNotice text={notice} />}
      <DockTools>
        <CameraButton talk={useVoiceStore} hint={useKeybindHint('toggleCamera')} />
        <ScreenButton talk={useVoiceStore} hint={useKeybindHint('toggleScreen')} />
        <SoundboardButton />
        <CallPipButton session="voice" />
        {userId && (
          <EnterRoomButton
            key={channelId}
            buttonClass="ib"
            channelId={channelId}
            channelName={channelName}
            roomTheme={roomTheme}
            userId={userId}
            usersById={usersById}
            onRequestLeave={onRequestLeave}
          />
        )}
      </DockTools>
      <NowPlayingBar channelId={channelId} />
    </Dock>
  );
}
