import { useSettingsStore } from '@/core/settings/settingsStore';

/** Elements and audio contexts alike; neither can be steered in every browser. */
interface Sink {
  sinkId?: unknown;
  setSinkId?(deviceId: string): Promise<void>;
}

/** The chosen device while it is unplugged: whatever had been led to it would stay silent. */
export const awayOutput = { id: '' };

/** Leads a player to the chosen output device, or back to the system's own once none is chosen. */
export async function playOnChosenOutput(player: HTMLMediaElement | AudioContext): Promise<void> {
  const sink = player as Sink;
  const { outputDeviceId } = useSettingsStore.getState();
  const id = outputDeviceId === awayOutput.id ? '' : outputDeviceId;
  try {
    if (sink.sinkId !== id) await sink.setSinkId?.(id);
  } catch {
    // Unplugged or not permitted: the sound comes from where the player was.
  }
}
