/*
 * Shows a colour as a swatch around the browser's own colour input and passes each pick to the
 * caller, which holds the value.
 */
import { cx } from '@/core/ui/cx';
import styles from './controls.module.css';

interface ColorPickerProps {
  label: string;
  title?: string;
  value: string;
  /** Marks it as the colour in use among others. */
  isOn?: boolean;
  onPick: (color: string) => void;
}

/**
 * A colour input keeps its value in lower case, so the given one is lowered to match.
 */
export const ColorPicker = ({ label, title, value, isOn, onPick }: ColorPickerProps) => (
  <span className={cx(styles.picker, isOn && styles.on)} style={{ background: value }} title={title}>
    <input
      type="color"
      aria-label={label}
      value={value.toLowerCase()}
      onChange={({ target }) => onPick(target.value)}
    />
  </span>
);
