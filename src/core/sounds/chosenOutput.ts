import { useSettingsStore } from '@/core/settings/settingsStore';

/** Elements and audio contexts alike; neither can be steered in every browser. */
interface Sink {
  sinkId?: unknown;
  setSinkId?(deviceId: string): Promise<void>;
}

/** Leads a player to the chosen output device, or back to the system's own once none is chosen. */
export async function playOnChosenOutput(player: HTMLMediaElement | AudioContext): Promise<void> {
  const sink = player as Sink;
  const { outputDeviceId } = useSettingsStore.getState();
  if (!sink.setSinkId || sink.sinkId === outputDeviceId) return;
  try {
    await sink.setSinkId(outputDeviceId);
  } catch {
    // Unplugged or not permitted: the sound comes from where the player was.
  }
}
