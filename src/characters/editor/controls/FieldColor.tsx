import type { Appearance } from '@/core/wire/characters';
import { useLook, useLookEdits } from '../look/lookEdits';
import { ColorChoice } from './ColorChoice';

export type ColorField = Extract<keyof Appearance, `${string}Color` | 'rim'>;

interface FieldColorProps {
  label: string;
  field: ColorField;
  swatches: readonly string[];
}

/** Picks the colour in a field of the look. */
export function FieldColor({ label, field, swatches }: FieldColorProps) {
  const look = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  return (
    <ColorChoice
      label={label}
      value={look[field]}
      swatches={swatches}
      onPick={(color, stroke) => applyLookChange({ [field]: color }, stroke)}
    />
  );
}
