import { useEffect, useRef } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useVoiceTest } from './voiceTest';
import './LevelMeter.css';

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
        fill.current.classList.toggle('open', level >= threshold);
      }),
    [onLevel, threshold],
  );

  return (
    <div className="mic-meter" aria-hidden>
      <i ref={fill} />
      <b style={{ left: `${Math.min(100, Math.round(threshold * 100))}%` }} />
    </div>
  );
}
