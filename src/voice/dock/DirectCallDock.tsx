/*
 * Shows the direct call in the dock while it is active, and nothing otherwise. The call store
 * supplies the other person, their link and the buttons' actions, while `callStateLabel` turns the
 * same state into the status line.
 */
import type { PersonSummary } from '@/core/wire/people';
import type { CallState } from '../callState';
import { useCallStore } from '../callStore';
import { ConnectionQualityIndicator } from '../controls/ConnectionQualityIndicator';
import { CameraButton, ScreenButton } from '../controls/talkButtons';
import { VideoQualityPopover } from '../controls/VideoQualityPopover';
import { CallPipButton } from '../pip/CallPipButton';
import { Dock, DockStatus, DockTools } from './Dock';
import { talkStateLabel } from './talkStateLabel';

/** The running direct call. */
export function DirectCallDock() {
  const other = useCallStore(({ status, other }) => (status === 'active' ? other : null));
  return other && <CallDock other={other} />;
}

function CallDock({ other }: { other: PersonSummary }) {
  // Undefined until a peer is there; the link then counts as connecting, which marks the dock as
  // in trouble, with one bar.
  const peer = useCallStore(({ peers }) => Object.values(peers)[0]);
  const state = useCallStore(callStateLabel);
  // Peers leave oneself out: one peer makes 2 heads, none makes 1.
  const heads = useCallStore(({ peers }) => Object.keys(peers).length + 1);
  // Read without subscribing, as only functions are taken from it.
  const { setDocked, endCall, linkStats, diagnostics, setCameraQuality, setScreenQuality } =
    useCallStore.getState();
  const link = peer?.link ?? 'connecting';
  return (
    <Dock label="Direct call" trouble={link !== 'connected'}>
      <DockStatus
        talk={useCallStore}
        signal={
          <ConnectionQualityIndicator
            bars={peer?.bars ?? 1}
            state={link}
            getStats={linkStats}
            getDiagnostics={diagnostics}
            className="up"
          />
        }
        state={state}
        place={other.displayName}
        heads={heads}
        openLabel="Open direct call"
        onOpen={() => setDocked(false)}
        leaveLabel="Leave direct call"
        onLeave={() => void endCall()}
      />
      <DockTools>
        <CameraButton talk={useCallStore} />
        <ScreenButton talk={useCallStore} />
        <VideoQualityPopover btnClass="ib" setCamera={setCameraQuality} setScreen={setScreenQuality} />
        <CallPipButton session="direct" />
      </DockTools>
    </Dock>
  );
}

/**
 * The order decides: `connecting` wins even over a peer that is there, and a peer's link over
 * `otherLeft`. Without a peer, `otherLeft` comes before `peerSeen`, so somebody who was seen and
 * went gives "Sam left", not "Waiting for peer". "Ringing" remains when none of these holds.
 */
export function callStateLabel(call: CallState): string {
  const [peer] = Object.values(call.peers);
  if (call.connecting) return 'Connecting';
  if (peer) return talkStateLabel(peer.link ?? 'connecting', call);
  if (call.otherLeft) return `${call.other?.displayName} left`;
  return call.peerSeen ? 'Waiting for peer' : 'Ringing';
}
