/*
 * Shows a row of ready colours beside a picker for a free one, and keeps no state of its own. Both
 * controls report through the same `onPick`, and the stored `value` that comes back as a prop
 * decides which of them looks chosen. A colour outside the list marks the picker instead of a
 * swatch.
 */
import { Check } from 'lucide-react';
import { readableOn } from '@/core/settings/appearance';
import { ChoiceGroup } from './ChoiceGroup';
import { ColorPicker } from './ColorPicker';
import styles from './controls.module.css';

const FURNITURE_COLORS = [
  '#8a4b3c',
  '#7a4a5a',
  '#5f6e4a',
  '#3d4f6b',
  '#c58b4e',
  '#d9c7a3',
  '#2f4858',
  '#3a2a20',
];

interface SwatchesProps {
  /** Names the group. */
  label: string;
  /** Begins the name of each colour; the label when left out. */
  prefix?: string;
  customLabel: string;
  customTip?: string;
  colors?: readonly string[];
  /** Empty for none. */
  value: string;
  /** What is in use without a choice. */
  fallback?: string;
  onPick: (color: string) => void;
}

/** Ready colours, and any other. */
export function Swatches(props: SwatchesProps) {
  const {
    label,
    prefix = label,
    customLabel,
    customTip = 'Custom colour',
    value,
    fallback = '',
    onPick,
  } = props;
  const { colors = FURNITURE_COLORS } = props;
  // Ready colours are compared as written, so a list passed in must be lower case; a stored
  // '#8A4B3C' then still marks '#8a4b3c'.
  const chosen = value.toLowerCase();
  return (
    <div className={styles.swatches}>
      <ChoiceGroup
        label={label}
        className={styles.ready}
        value={chosen}
        onChoose={onPick}
        choices={colors.map((color) => ({
          value: color,
          label: color === chosen && <Check className="s" aria-hidden />,
          name: `${prefix} ${color}`,
          style: { background: color, color: readableOn(color) },
        }))}
      />
      <ColorPicker
        label={customLabel}
        title={customTip}
        value={value || fallback}
        isOn={!colors.includes(chosen)}
        onPick={onPick}
      />
    </div>
  );
}
