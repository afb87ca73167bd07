import { useSettingsStore } from '@/core/settings/settingsStore';

/** The microphone as the settings have it. Rejects when none can be captured. */
export async function captureMicrophone(): Promise<MediaStream> {
  const { inputDeviceId, noiseSuppression } = useSettingsStore.getState();
  const audio: MediaTrackConstraints = {
    echoCancellation: true,
    autoGainControl: true,
    noiseSuppression,
    channelCount: { ideal: 1 },
  };
  if (inputDeviceId) {
    try {
      return await navigator.mediaDevices.getUserMedia({
        audio: { ...audio, deviceId: { exact: inputDeviceId } },
      });
    } catch {
      // The chosen microphone may be unplugged or taken; the system's own still lets people speak.
    }
  }
  return navigator.mediaDevices.getUserMedia({ audio });
}
