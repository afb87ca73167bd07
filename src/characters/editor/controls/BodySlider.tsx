/*
 * Pairs a slider with its value as text, and passes each new value on with the stroke current at
 * that moment.
 */
import { useId } from 'react';
import { Slider } from '@/core/ui/Slider';
import type { Stroke } from '../look/lookHistory';
import styles from './BodySlider.module.css';
import { useStroke } from './useStroke';

interface BodySliderProps {
  label: string;
  value: number;
  min: number;
  max: number;
  unit: string;
  onChange: (value: number, stroke: Stroke) => void;
}

export function BodySlider({ label, value, min, max, unit, onChange }: BodySliderProps) {
  const id = useId();
  const stroke = useStroke();
  // The plus sign appears only where the range goes below zero: with a minimum of -10 and unit
  // '%', 5 reads '+5%', but with a minimum of 0 it reads '5%'.
  const text = `${min < 0 && value > 0 ? '+' : ''}${value}${unit}`;
  return (
    <div className={styles.row}>
      <label htmlFor={id}>{label}</label>
      <output htmlFor={id}>{text}</output>
      <Slider
        id={id}
        ref={stroke.watchEnd}
        label={label}
        value={value}
        min={min}
        max={max}
        aria-valuetext={text}
        onChange={(next) => onChange(next, stroke.current())}
      />
    </div>
  );
}
