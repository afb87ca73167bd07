/*
 * Unplugs and replugs a pretended headset and checks which device a playing voice moves to. The
 * pretended devices must be in place before `followOutput` is imported, because that module
 * attaches its `devicechange` listener while it loads.
 */
import { expect, it, vi } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { playOnChosenOutput } from '@/core/sounds/chosenOutput';
import { useVoiceStore } from '../voiceStore';

it('plays on the system’s own device while the chosen headset is unplugged', async () => {
  const outputs = (...ids: string[]) => ids.map((deviceId) => ({ kind: 'audiooutput', deviceId }));
  const enumerateDevices = vi.fn(async () => outputs('default', 'headset'));
  const mediaDevices = Object.assign(new EventTarget(), { enumerateDevices });
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { mediaDevices }));
  await import('./followOutput');

  const voice = Object.assign(new Audio(), {
    sinkId: '',
    setSinkId: async (id: string) => void Object.assign(voice, { sinkId: id }),
  });
  useSettingsStore.setState({ outputDeviceId: 'headset' });
  await playOnChosenOutput(voice);
  // Stands in for the store's own action, so that what the listener calls ends at this one
  // element.
  useVoiceStore.setState({ changeOutputDevice: () => playOnChosenOutput(voice) });
  for (const [present, heardOn] of [
    [['default'], ''],
    [['default', 'headset'], 'headset'],
  ] as const) {
    // The list changes before the event, as the listener asks for the devices anew each time.
    enumerateDevices.mockResolvedValue(outputs(...present));
    mediaDevices.dispatchEvent(new Event('devicechange'));
    await vi.waitFor(() => expect(voice.sinkId).toBe(heardOn));
  }
});
