/*
 * Lists the audio outputs the browser reports and lets one be picked. The hook refreshes the list
 * on mount and at each device change; the component compares it with the stored id, and a pick
 * goes to the settings store before onChange runs.
 */
import { Volume2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { cx } from '@/core/ui/cx';
import { SelectBox } from '@/core/ui/SelectBox';
import styles from './AudioOutputPicker.module.css';

const canChoose = () =>
  'setSinkId' in HTMLMediaElement.prototype && !!navigator.mediaDevices?.enumerateDevices;

interface AudioOutputPickerProps {
  /** Called after the choice is stored, to move what is playing to the device. */
  onChange: () => void;
  className?: string;
}

/** Chooses where a call is heard; nothing where there is no choice. */
export function AudioOutputPicker({ onChange, className }: AudioOutputPickerProps) {
  const outputs = useAudioOutputs();
  const stored = useSettingsStore((state) => state.outputDeviceId);
  // Also the fallback value below: a stored device that is unplugged shows as the first output,
  // while the stored id stays unchanged.
  const [first] = outputs;
  if (!first || outputs.length < 2) return null;
  return (
    <span className={cx(styles.picker, className)}>
      <Volume2 aria-hidden />
      <SelectBox
        label="Audio output"
        title="Audio output"
        options={outputs}
        value={outputs.some(([id]) => id === stored) ? stored : first[0]}
        onChange={(outputDeviceId) => {
          useSettingsStore.getState().update({ outputDeviceId });
          onChange();
        }}
      />
    </span>
  );
}

function useAudioOutputs() {
  const [outputs, setOutputs] = useState<readonly (readonly [id: string, label: string])[]>([]);
  useEffect(() => {
    if (!canChoose()) return;
    // Enumeration may finish after unmount; this flag then keeps its result from being set.
    let wanted = true;
    async function list() {
      const devices = await navigator.mediaDevices.enumerateDevices().catch(() => null);
      if (!devices || !wanted) return;
      // Entries with an empty deviceId are dropped, as they could not be told apart as options.
      const found = devices.filter(({ kind, deviceId }) => kind === 'audiooutput' && deviceId);
      // An unlabelled device is named by its place in the filtered list, so the second becomes
      // "Output 2".
      setOutputs(found.map(({ deviceId, label }, index) => [deviceId, label || `Output ${index + 1}`]));
    }
    void list();
    navigator.mediaDevices.addEventListener('devicechange', list);
    return () => {
      wanted = false;
      navigator.mediaDevices.removeEventListener('devicechange', list);
    };
  }, []);
  return outputs;
}
