import type { ReactNode } from 'react';
import { BRIGHTNESS_RANGE } from '@/core/den/itemOptions';
import { SelectBox } from '@/core/ui/SelectBox';
import { Slider } from '@/core/ui/Slider';
import { ColorPicker } from './ColorPicker';
import styles from './controls.module.css';

/** One thing about the room or a piece: what it is at the left, its value at the right. */
export const Line = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className={styles.line}>
    <span>{label}</span>
    {children}
  </div>
);

interface ColorLineProps {
  label: string;
  /** For screen readers; the label when left out. */
  name?: string;
  value: string;
  onPick: (color: string) => void;
}

export const ColorLine = ({ label, name = label, value, onPick }: ColorLineProps) => (
  <Line label={label}>
    <ColorPicker label={name} value={value} onPick={onPick} />
  </Line>
);

interface ChoiceLineProps {
  label: string;
  name?: string;
  /** The first one is the usual one. */
  choices: Readonly<Record<string, { label: string }>>;
  value: string | null | undefined;
  /** Gets null for the usual one, unless that is stored too. */
  onChoose: (value: string | null) => void;
  storesUsual?: boolean;
}

export function ChoiceLine(props: ChoiceLineProps) {
  const { label, name = label, choices, value, onChoose, storesUsual } = props;
  const options = Object.entries(choices).map(([key, choice]) => [key, choice.label] as const);
  const usual = options[0]?.[0] ?? '';
  return (
    <Line label={label}>
      <SelectBox
        label={name}
        options={options}
        value={value ?? usual}
        onChange={(chosen) => onChoose(chosen === usual && !storesUsual ? null : chosen)}
      />
    </Line>
  );
}

interface BrightnessProps {
  label: string;
  value: number | null | undefined;
  /** Gets null for the usual brightness. */
  onChange: (brightness: number | null) => void;
}

export function Brightness({ label, value, onChange }: BrightnessProps) {
  const brightness = value ?? 1;
  return (
    <div>
      Brightness <b className="num">{Math.round(brightness * 100)}%</b>
      <Slider
        label={label}
        {...BRIGHTNESS_RANGE}
        step={0.1}
        value={brightness}
        // Sums of tenths miss the whole number by a little.
        onChange={(moved) => onChange(Math.abs(moved - 1) < 0.001 ? null : moved)}
      />
    </div>
  );
}
