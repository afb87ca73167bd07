import { useSettingsStore } from '@/core/settings/settingsStore';
import { awayOutput } from '@/core/sounds/chosenOutput';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';

/** Lets the system's own device play while the chosen one is unplugged, and the chosen one again once it is back. */
async function followOutput(): Promise<void> {
  const { outputDeviceId } = useSettingsStore.getState();
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  // Without permission, the browser names none.
  const outputs = devices.filter(({ kind, deviceId }) => kind === 'audiooutput' && deviceId);
  const isAway = outputs.length > 0 && !outputs.some(({ deviceId }) => deviceId === outputDeviceId);
  awayOutput.id = isAway ? outputDeviceId : '';
  void useVoiceStore.getState().changeOutputDevice();
  void useCallStore.getState().changeOutputDevice();
}

// Missing on insecure pages.
navigator.mediaDevices?.addEventListener('devicechange', followOutput);
