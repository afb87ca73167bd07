/*
 * Shows a button that opens a slider over it, and writes each move of the slider straight into the
 * settings store, from which the shown percentage is read back.
 */
import { Volume2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { IconButton } from '@/core/ui/IconButton';
import { Popover } from '@/core/ui/Popover';
import { Slider } from '@/core/ui/Slider';
import styles from './SoundboardPanel.module.css';

/** How loud the clips are on this device. */
export function SoundVolumeButton() {
  // A share of 1, so 0.55 is shown as 55%. It is rounded because 0.55 * 100 gives
  // 55.00000000000001.
  const volume = useSettingsStore((state) => state.soundboardVolume);
  // The popover takes its place from this button.
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton
        ref={button}
        label="Soundboard volume"
        icon={<Volume2 />}
        pressed={open}
        onClick={() => setOpen(!open)}
      />
      {open && (
        <Popover
          anchor={button}
          label="Soundboard volume"
          side="top"
          align="end"
          className={styles.volume}
          onClose={() => setOpen(false)}
        >
          <p>Soundboard Volume — {Math.round(volume * 100)}%</p>
          <Slider
            label="Soundboard volume"
            max={1}
            step={0.05}
            value={volume}
            onChange={(soundboardVolume) => useSettingsStore.getState().update({ soundboardVolume })}
          />
        </Popover>
      )}
    </>
  );
}
