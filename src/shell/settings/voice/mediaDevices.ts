export interface DeviceLists {
  inputs: readonly (readonly [id: string, label: string])[];
  outputs: readonly (readonly [id: string, label: string])[];
}

export const SYSTEM_DEVICES: DeviceLists = {
  inputs: [['', 'System default']],
  outputs: [['', 'System default']],
};

/** The microphones and speakers to choose from; only the system's own when the browser tells nothing. */
export async function listDevices(): Promise<DeviceLists> {
  try {
    const devices = await navigator.mediaDevices.enumerateDevices();
    const named = (kind: MediaDeviceKind, fallback: string) =>
      devices
        // Before the microphone has been allowed, devices come without an id and cannot be chosen.
        .filter((device) => device.kind === kind && device.deviceId)
        .map(({ deviceId, label }) => [deviceId, label || fallback] as const);
    return {
      inputs: [...SYSTEM_DEVICES.inputs, ...named('audioinput', 'Microphone')],
      outputs: [...SYSTEM_DEVICES.outputs, ...named('audiooutput', 'Speakers')],
    };
  } catch {
    return SYSTEM_DEVICES;
  }
}
