/*
 * Puts ready swatches and a native colour input into one radio group, with the chosen value held
 * by the parent. Both report through `onPick`, but only the input sends a stroke, as dragging in
 * its picker can change the colour many times, while a swatch is a single click.
 */
import { Plus } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import type { Stroke } from '../look/lookHistory';
import styles from './ColorChoice.module.css';
import { useStroke } from './useStroke';

interface ColorChoiceProps {
  label: string;
  /** Empty for no colour. */
  value: string;
  /** In lower case. */
  swatches: readonly string[];
  onPick: (color: string, stroke?: Stroke) => void;
}

/**
 * The cast is needed because `CSSProperties` doesn't know custom properties.
 */
const colored = (color: string) => ({ '--c': color }) as CSSProperties;

/** Ready colours, and any other. */
export function ColorChoice({ label, value, swatches, onPick }: ColorChoiceProps) {
  const stroke = useStroke();
  // Swatches are compared exactly, so without this '#FF0000' would miss the swatch '#ff0000' and
  // be marked as custom.
  const chosen = value.toLowerCase();
  // An empty value is not custom: the extra swatch stays transparent, and the input falls back to
  // '#ffffff' because it can't hold an empty colour.
  const isCustom = chosen !== '' && !swatches.includes(chosen);
  return (
    <div className={styles.choice} role="radiogroup" aria-label={label}>
      {swatches.map((color) => (
        // biome-ignore lint/a11y/useSemanticElements: a native radio cannot be styled as a swatch
        <button
          key={color}
          type="button"
          role="radio"
          aria-checked={color === chosen}
          aria-label={`${label} ${color}`}
          className={cx(styles.swatch, color === chosen && styles.on)}
          style={colored(color)}
          onClick={() => onPick(color)}
        />
      ))}
      <label
        className={cx(styles.swatch, styles.custom, isCustom && styles.on)}
        style={colored(isCustom ? value : 'transparent')}
        title="Custom colour"
      >
        <Plus className="s" aria-hidden />
        <input
          ref={stroke.watchEnd}
          type="color"
          aria-label={`${label} custom`}
          value={chosen || '#ffffff'}
          onChange={(event) => onPick(event.target.value, stroke.current())}
        />
      </label>
    </div>
  );
}
