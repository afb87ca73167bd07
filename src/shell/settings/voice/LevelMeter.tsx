import { useEffect, useRef } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import styles from './LevelMeter.module.css';
import { useVoiceTest } from './voiceTest';

/** How loud the microphone is, against the line that sound has to cross. */
export function LevelMeter() {
  const threshold = useSettingsStore((state) => state.micGateThreshold);
  const onLevel = useVoiceTest((state) => state.onLevel);
  const fill = useRef<HTMLElement>(null);

  // Sixty levels a second go straight to the element.
  useEffect(
    () =>
      onLevel((level) => {
        if (!fill.current) return;
        fill.current.style.width = `${Math.round(level * 100)}%`;
        fill.current.toggleAttribute('data-open', level >= threshold);
      }),
    [onLevel, threshold],
  );

  return (
    <div className={styles.meter} aria-hidden>
      <i ref={fill} />
      <b style={{ left: `${Math.min(100, Math.round(threshold * 100))}%` }} />
    </div>
  );
}
