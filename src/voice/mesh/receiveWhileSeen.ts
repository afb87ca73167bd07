import { followTrackInView } from '../trackInView';

/** Who only glances elsewhere costs the sender no new start. */
const PAUSE_AFTER_MS = 3000;

/**
 * Asks the sender to pause a video for as long as nobody here sees it. Turning the track off is not enough: it would
 * still be sent, and decoded for nobody.
 */
export function receiveWhileSeen(track: MediaStreamTrack, transceiver: RTCRtpTransceiver): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  followTrackInView(track, (isSeen) => {
    clearTimeout(timer);
    if (isSeen) receive(transceiver, true);
    else timer = setTimeout(() => receive(transceiver, false), PAUSE_AFTER_MS);
  });
}

function receive(transceiver: RTCRtpTransceiver, wanted: boolean): void {
  const sends = transceiver.direction.startsWith('send');
  const direction = wanted ? (sends ? 'sendrecv' : 'recvonly') : sends ? 'sendonly' : 'inactive';
  try {
    if (transceiver.direction !== direction) transceiver.direction = direction;
  } catch {
    // Its connection has ended.
  }
}
