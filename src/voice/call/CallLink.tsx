/*
 * Shows how good the connection to the call's first peer is, and nothing while there is no peer. A
 * peer without figures yet counts as one bar and as connecting.
 */
import { useCallStore } from '../callStore';
import { ConnectionQualityIndicator } from '../controls/ConnectionQualityIndicator';

/** How well the other person is reached. */
export function CallLink() {
  const hasPeer = useCallStore(({ peers }) => Object.keys(peers).length > 0);
  const bars = useCallStore(({ peers }) => Object.values(peers)[0]?.bars ?? 1);
  const link = useCallStore(({ peers }) => Object.values(peers)[0]?.link ?? 'connecting');
  if (!hasPeer) return null;
  const { linkStats, diagnostics } = useCallStore.getState();
  return (
    <ConnectionQualityIndicator bars={bars} state={link} getStats={linkStats} getDiagnostics={diagnostics} />
  );
}
