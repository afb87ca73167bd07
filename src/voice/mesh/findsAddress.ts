/** A device without any network has nothing to find. */
const LONGEST_SEARCH_MS = 20_000;

/**
 * Whether the browser finds an address of this device for a fresh connection. It does so at once, unless the machine is
 * busy; and then whatever was asked for earlier is found first.
 */
export function findsAddress(pc: RTCPeerConnection): Promise<boolean> {
  return new Promise((resolve) => {
    const end = (isFound: boolean) => {
      clearTimeout(timer);
      pc.onicecandidate = null;
      pc.close();
      resolve(isFound);
    };
    const timer = setTimeout(end, LONGEST_SEARCH_MS, false);
    pc.onicecandidate = ({ candidate }) => end(!!candidate?.candidate);
    pc.createDataChannel('');
    pc.setLocalDescription().catch(() => end(false));
  });
}
