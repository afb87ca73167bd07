/*
 * Offers a row of fixed colours and a native picker, and marks the one that matches `value`. It
 * keeps no state: a choice goes to `onChange`, and the mark moves once the caller passes the new
 * value back.
 */
import { Check, Palette } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';

/**
 * Compared as exact strings, so a stored '#3BA55D' would not match its swatch.
 */
const COLOR_SWATCHES = ['#6d5cff', '#3ba55d', '#e23b3b', '#e2a23b', '#a23be2', '#3bc9e2', '#e23b9a'] as const;

/**
 * The cast is needed because CSSProperties does not know custom properties such as `--c`.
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
  /**
   * Gets a hex colour from a swatch or the picker, not the empty string; clearing the colour is
   * left to the caller.
   */
  onChange: (color: string) => void;
}

/** Seven ready colours, and a picker for any other. */
export function ColorSwatches({ label, customLabel, value, fallback = value, onChange }: ColorSwatchesProps) {
  // Marks the picker: '#123456' gives true, while '#3ba55d' (a swatch) and the empty string give
  // false.
  const ownColor = value !== '' && !COLOR_SWATCHES.some((color) => color === value);
  return (
    <div className="settings-swatches">
      {COLOR_SWATCHES.map((color) => (
        <button
          key={color}
          type="button"
          className={cx(color === value && 'on')}
          style={colorStyle(color)}
          aria-label={`${label} ${color}`}
          aria-pressed={color === value}
          onClick={() => onChange(color)}
        >
          {color === value && <Check className="s" aria-hidden />}
        </button>
      ))}
      <label className={cx('settings-pick', ownColor && 'on')} style={colorStyle(value || fallback)}>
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
