import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';

export type CameraFacing = 'user' | 'environment';

const CAMERA_HEIGHTS = { '480': 480, '720': 720, '1080': 1080 } satisfies Record<
  UserSettings['cameraResolution'],
  number
>;
const SCREEN_HEIGHTS = { '720': 720, '1080': 1080, '1440': 1440, source: null } satisfies Record<
  UserSettings['screenResolution'],
  number | null
>;

export const cameraHeight = () => CAMERA_HEIGHTS[useSettingsStore.getState().cameraResolution];
/** Null where the screen is sent as it is. */
export const screenHeight = () => SCREEN_HEIGHTS[useSettingsStore.getState().screenResolution];

const widthOf = (height: number) => Math.round((height * 16) / 9);

/** The camera as the settings have it. */
export function cameraConstraints(facingMode?: ConstrainDOMString): MediaTrackConstraints {
  const height = cameraHeight();
  const { cameraFps } = useSettingsStore.getState();
  return {
    width: { ideal: widthOf(height) },
    height: { ideal: height },
    frameRate: { ideal: cameraFps, max: cameraFps },
    ...(facingMode && { facingMode }),
  };
}

/** The shared screen as the settings have it. */
export function screenConstraints(): MediaTrackConstraints {
  const height = screenHeight();
  const { screenFps } = useSettingsStore.getState();
  const frameRate = { ideal: screenFps, max: screenFps };
  if (!height) return { frameRate };
  const width = widthOf(height);
  return { frameRate, width: { ideal: width, max: width }, height: { ideal: height, max: height } };
}

/** Whether encoders should favour smooth motion or sharp text. */
export const screenContentHint = () => (useSettingsStore.getState().screenFps >= 60 ? 'motion' : 'detail');
