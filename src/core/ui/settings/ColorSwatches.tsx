/*
 * Offers a choice of colours as a row of toggle buttons, with the browser's own colour input at
 * the end. It keeps no state: the marked choice follows from `value`, and each pick goes to
 * `onChange`, so the caller must hand the new value back.
 */
import { Check, Palette } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '../cx';
import styles from './ColorSwatches.module.css';

export const COLOR_SWATCHES: readonly string[] = [
  '#6d5cff',
  '#3ba55d',
  '#e23b3b',
  '#e2a23b',
  '#a23be2',
  '#3bc9e2',
  '#e23b9a',
];

/**
 * The cast is needed because `CSSProperties` knows no custom properties such as `--c`.
 */
const colorStyle = (color: string) => ({ '--c': color }) as CSSProperties;

interface ColorSwatchesProps {
  /** Begins the name of each swatch. */
  label: string;
  customLabel: string;
  /** Empty for no colour. */
  value: string;
  /** What the picker shows while there is no colour. */
  fallback?: string;
  colors?: readonly string[];
  onChange: (color: string) => void;
  className?: string;
}

/** Ready colours, and a picker for any other. */
export function ColorSwatches(props: ColorSwatchesProps) {
  const { label, customLabel, value, fallback = value, colors = COLOR_SWATCHES, onChange, className } = props;
  // Compared letter by letter: '#3ba55d' marks its swatch, while '#3BA55D' would mark the picker.
  // With '' neither is marked, and the picker only shows `fallback`.
  const ownColor = value !== '' && !colors.includes(value);
  return (
    <div className={cx(styles.swatches, className)}>
      {colors.map((color) => (
        <button
          key={color}
          type="button"
          className={cx(color === value && styles.on)}
          style={colorStyle(color)}
          aria-label={`${label} ${color}`}
          aria-pressed={color === value}
          onClick={() => onChange(color)}
        >
          {color === value && <Check className="s" aria-hidden />}
        </button>
      ))}
      <label className={cx(styles.pick, ownColor && styles.on)} style={colorStyle(value || fallback)}>
        <Palette className="s" aria-hidden />
        <input
          type="color"
          aria-label={customLabel}
          value={value || fallback}
          onChange={(event) => onChange(event.target.value)}
        />
      </label>
    </div>
  );
}
