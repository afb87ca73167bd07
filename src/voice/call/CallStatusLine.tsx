import type { CallState } from '../callState';
import { useCallStore } from '../callStore';
import { useDelayedFlag } from '../controls/useDelayedFlag';
import styles from './CallMain.module.css';

/** A reconnect is often over sooner. */
const GONE_AFTER_MS = 2500;

type Told = Pick<CallState, 'connecting' | 'otherLeft' | 'peerSeen' | 'peers'>;

/** What keeps two people from hearing each other; nothing while they do. */
export function callStatusText(call: Told, isPeerGone: boolean, name: string): string | null {
  const [peer] = Object.values(call.peers);
  if (call.connecting) return 'Connecting…';
  if (call.otherLeft) return `${name} left the call`;
  if (isPeerGone || peer?.link === 'reconnecting') return `Reconnecting to ${name}…`;
  if (peer) return (peer.link ?? 'connecting') === 'connecting' ? 'Connecting…' : null;
  return call.peerSeen ? null : 'Ringing…';
}

export function CallStatusLine({ name }: { name: string }) {
  const isMissing = useCallStore(
    ({ peerSeen, otherLeft, connecting, peers }) =>
      peerSeen && !otherLeft && !connecting && Object.keys(peers).length === 0,
  );
  const isPeerGone = useDelayedFlag(isMissing, GONE_AFTER_MS);
  const text = useCallStore((state) => callStatusText(state, isPeerGone, name));
  return (
    // There before its first text, or screen readers would not tell of that.
    <p role="status">
      {text && (
        <>
          {text.endsWith('…') && <i className={styles.spin} />}
          {text}
        </>
      )}
    </p>
  );
}
