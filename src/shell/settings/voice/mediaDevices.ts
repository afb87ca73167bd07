import { windowStore } from '@/core/ui/settings/windowStore';

type Choices = readonly (readonly [id: string, label: string])[];

interface MediaDevices {
  inputs: Choices;
  outputs: Choices;
  list(): Promise<void>;
}

const SYSTEM_DEFAULT = ['', 'System default'] as const;

/** The microphones and speakers to choose from, as they were when the settings window opened. */
export const useMediaDevices = windowStore<MediaDevices>((set) => ({
  inputs: [SYSTEM_DEFAULT],
  outputs: [SYSTEM_DEFAULT],

  async list() {
    // Absent on insecure pages, and refused by some policies: the system's own devices remain.
    const devices = (await navigator.mediaDevices?.enumerateDevices().catch(() => [])) ?? [];
    const choices = (kind: MediaDeviceKind, fallback: string): Choices => [
      SYSTEM_DEFAULT,
      ...devices
        // Before the microphone has been allowed, devices come without an id and cannot be chosen.
        .filter((device) => device.kind === kind && device.deviceId)
        .map(({ deviceId, label }) => [deviceId, label || fallback] as const),
    ];
    set({ inputs: choices('audioinput', 'Microphone'), outputs: choices('audiooutput', 'Speakers') });
  },
}));
