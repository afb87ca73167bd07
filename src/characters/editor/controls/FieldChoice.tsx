import type { ReactNode } from 'react';
import { Segmented } from '@/core/ui/Segmented';
import type { Appearance } from '@/core/wire/characters';
import { useLook, useLookEdits } from '../look/lookEdits';
import styles from './FieldChoice.module.css';

type NumberField = {
  [Field in keyof Appearance]: Appearance[Field] extends number ? Field : never;
}[keyof Appearance];

interface FieldChoiceProps {
  label: string;
  field: NumberField;
  /** The field takes the place of the chosen one. */
  options: readonly ReactNode[];
  onPick?: (place: number) => void;
  /** Shows the look with an option while it is pointed at. */
  tryOn?: boolean;
}

/** Picks one entry of a table for a field of the look. */
export function FieldChoice({ label, field, options, onPick, tryOn }: FieldChoiceProps) {
  const look = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  const tryLook = useLookEdits((state) => state.tryOn);
  return (
    <Segmented
      label={label}
      className={styles.choice}
      options={options.map((option, value) => ({ label: option, value }))}
      value={look[field]}
      onChange={(place) => {
        applyLookChange({ [field]: place });
        onPick?.(place);
      }}
      onPoint={tryOn ? (place) => tryLook(place === null ? null : { ...look, [field]: place }) : undefined}
    />
  );
}
