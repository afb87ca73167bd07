/*
 * Draws a seek slider from the times its parent passes in, and writes a chosen position to the
 * media element itself, keeping no state of its own.
 */
import type { CSSProperties, RefObject } from 'react';
import { Slider } from '@/core/ui/Slider';

interface SeekSliderProps {
  media: RefObject<HTMLMediaElement | null>;
  currentTime: number;
  duration: number;
  percent: number;
}

export function SeekSlider({ media, currentTime, duration, percent }: SeekSliderProps) {
  return (
    <Slider
      label="Seek"
      max={duration}
      step="any"
      value={currentTime}
      style={{ '--p': `${percent}%` } as CSSProperties}
      onChange={(seconds) => {
        if (media.current) media.current.currentTime = seconds;
      }}
    />
  );
}
