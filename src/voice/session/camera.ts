import { type CameraFacing, cameraConstraints } from '../capture/videoConstraints';
import type { LocalTalk } from './localTalk';

const REFUSED = 'Velmora cannot use your camera. Allow camera access in your browser or device settings.';
const FAILED = 'Could not start your camera. It may be in use by another app.';

type Camera = CameraFacing | 'off';

export type CameraControl = ReturnType<typeof createCamera>;

/** The person's own camera. Clicks only say what is wanted; one loop gets there, however long devices take. */
export function createCamera(talk: LocalTalk) {
  /** One object for the whole stay, so that its announced id holds through every change of camera. */
  const stream = new MediaStream();
  let wanted: Camera = 'off';
  /** The person has turned it on or off in this talk. */
  let isChosen = false;
  /** `none` while the old camera is off already and the next one not yet on. */
  let reached: Camera | 'none' = 'off';
  let underway: Promise<void> | undefined;

  function reachWanted(): Promise<void> {
    underway ??= work().finally(() => {
      underway = undefined;
    });
    return underway;
  }

  async function work(): Promise<void> {
    while (wanted !== reached && !talk.isOver()) {
      if (wanted === 'off') turnOff();
      else await turnOn(wanted);
    }
  }

  async function turnOn(facing: CameraFacing): Promise<void> {
    const { cameraOn, cameraFacing } = talk.store.getState();
    const isFlip = cameraOn && facing !== cameraFacing;
    if (cameraOn) {
      // Most phones open only one camera at a time.
      dropTracks();
      reached = 'none';
    }
    let track: MediaStreamTrack | undefined;
    try {
      track = await captureCamera(isFlip ? { exact: facing } : facing);
    } catch (error) {
      if (talk.isOver() || wanted !== facing) return;
      if (!cameraOn)
        talk.notice(error instanceof DOMException && error.name === 'NotAllowedError' ? REFUSED : FAILED);
      wanted = isFlip ? cameraFacing : 'off';
      return;
    }
    if (!track || talk.isOver() || wanted !== facing) {
      track?.stop();
      return;
    }
    install(track, facing);
  }

  function install(track: MediaStreamTrack, facing: CameraFacing): void {
    track.contentHint = 'motion';
    track.onended = () => {
      wanted = 'off';
      void reachWanted();
    };
    stream.addTrack(track);
    reached = facing;
    talk.mesh.setTrack('camera', track, stream);
    talk.store.setState({ cameraOn: true, cameraFacing: facing, selfVideo: stream });
    talk.announceVideo();
  }

  function turnOff(): void {
    dropTracks();
    reached = 'off';
    talk.mesh.setTrack('camera', null);
    talk.store.setState({ cameraOn: false, selfVideo: null });
    talk.announceVideo();
  }

  function dropTracks(): void {
    for (const track of stream.getTracks()) {
      track.onended = null;
      track.stop();
      stream.removeTrack(track);
    }
  }

  return {
    streamId: stream.id,
    toggle(): Promise<void> {
      isChosen = true;
      wanted = wanted === 'off' ? talk.store.getState().cameraFacing : 'off';
      return reachWanted();
    },
    /** As a video call begins. Whoever has chosen on the way in keeps it so. */
    async begin(): Promise<void> {
      if (!isChosen) await this.toggle();
    },
    async flip(): Promise<void> {
      const current = wanted === 'off' ? talk.store.getState().cameraFacing : wanted;
      const other = current === 'user' ? 'environment' : 'user';
      if (wanted === 'off') {
        talk.store.setState({ cameraFacing: other });
        return;
      }
      wanted = other;
      await reachWanted();
    },
    /** Applies the quality that the settings now ask for. */
    async retune(): Promise<void> {
      await stream
        .getVideoTracks()[0]
        ?.applyConstraints(cameraConstraints())
        .catch(() => undefined);
      talk.mesh.retune();
    },
    end: dropTracks,
  };
}

async function captureCamera(facing: ConstrainDOMString): Promise<MediaStreamTrack | undefined> {
  const captured = await navigator.mediaDevices.getUserMedia({ video: cameraConstraints(facing) });
  return captured.getVideoTracks()[0];
}
