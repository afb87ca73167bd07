import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';
import type { TrackKind } from '@/voice/mesh/meshOptions';
import { cameraHeight, screenHeight } from './videoConstraints';

/** Bits per second, shared among all peers: each gets its own copy of the picture. */
const CAMERA_BUDGET = 4_000_000;
const SCREEN_BUDGET = 12_000_000;
const CAMERA_FLOOR = 400_000;
const SCREEN_FLOOR = 1_200_000;

/** At 30 frames a second. */
const CAMERA_TARGETS = { '480': 1_000_000, '720': 2_500_000, '1080': 4_000_000 };
/** At 60 frames a second. */
const SCREEN_TARGETS = { '720': 5_000_000, '1080': 12_000_000, '1440': 18_000_000, source: 25_000_000 };

/** The least bits per second with which a picture of that height still looks good, from the highest down. */
type HeightSteps = readonly (readonly [bitrate: number, height: number])[];
const CAMERA_STEPS: HeightSteps = [
  [3_000_000, 1080],
  [1_500_000, 720],
  [700_000, 540],
];
const SCREEN_STEPS: HeightSteps = [
  [6_000_000, 1440],
  [4_000_000, 1080],
  [2_200_000, 720],
  [1_200_000, 540],
];
const LEAST_HEIGHT = 360;

const share = (target: number, budget: number, floor: number, peers: number) =>
  Math.round(Math.max(floor, Math.min(target, budget / Math.max(1, peers))));

export function cameraBitrate(
  { cameraResolution, cameraFps }: Pick<UserSettings, 'cameraResolution' | 'cameraFps'>,
  peers: number,
): number {
  return share((cameraFps / 30) * CAMERA_TARGETS[cameraResolution], CAMERA_BUDGET, CAMERA_FLOOR, peers);
}

export function screenBitrate(
  { screenResolution, screenFps }: Pick<UserSettings, 'screenResolution' | 'screenFps'>,
  peers: number,
): number {
  return share((screenFps / 60) * SCREEN_TARGETS[screenResolution], SCREEN_BUDGET, SCREEN_FLOOR, peers);
}

/** By how much to scale a picture down that has too few bits for its height. */
function downscale(height: number, bitrate: number, steps: HeightSteps): number {
  const [, allowed] = steps.find(([least]) => bitrate >= least) ?? [0, LEAST_HEIGHT];
  return Math.max(1, height / allowed);
}

/** Fits what a peer is sent to the settings and to the number of peers that share the line. */
export async function tuneSender(kind: TrackKind, sender: RTCRtpSender, peers: number): Promise<void> {
  try {
    const parameters: RTCRtpSendParameters & { degradationPreference?: string } = sender.getParameters();
    if (!parameters.encodings?.length) parameters.encodings = [{}];
    const [encoding] = parameters.encodings;
    const { degradationPreference, ...limits } = tuning(kind, sender.track?.getSettings().height, peers);
    Object.assign(encoding ?? {}, limits);
    if (degradationPreference) parameters.degradationPreference = degradationPreference;
    await sender.setParameters(parameters);
  } catch {
    // The connection is closing, or the browser knows no such limits: it keeps sending as before.
  }
}

interface Tuning extends RTCRtpEncodingParameters {
  degradationPreference?: 'maintain-framerate' | 'maintain-resolution' | 'balanced';
}

function tuning(kind: TrackKind, trackHeight: number | undefined, peers: number): Tuning {
  const settings = useSettingsStore.getState();
  switch (kind) {
    case 'mic':
      return { maxBitrate: 64_000, priority: 'high', networkPriority: 'high' };
    case 'screenAudio':
      return { maxBitrate: 256_000 };
    case 'camera': {
      const maxBitrate = cameraBitrate(settings, peers);
      return {
        maxBitrate,
        maxFramerate: settings.cameraFps,
        scaleResolutionDownBy: downscale(trackHeight || cameraHeight(), maxBitrate, CAMERA_STEPS),
        degradationPreference: 'maintain-framerate',
      };
    }
    case 'screen': {
      const maxBitrate = screenBitrate(settings, peers);
      const nominal = screenHeight();
      // A small window has fewer lines than the settings allow.
      const height = Math.min(nominal ?? Number.POSITIVE_INFINITY, trackHeight || (nominal ?? 1080));
      return {
        maxBitrate,
        maxFramerate: settings.screenFps,
        scaleResolutionDownBy: downscale(height, maxBitrate, SCREEN_STEPS),
        priority: 'high',
        networkPriority: 'high',
        degradationPreference: settings.screenFps >= 60 ? 'balanced' : 'maintain-resolution',
      };
    }
  }
}
