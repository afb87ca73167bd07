/*
 * Ties a colour control to one field of the edited look: the value shown comes from the working
 * look, and a pick goes back through `pickColour` with its stroke, so that a drag is undone as one
 * step.
 */
import { type ColorField, useLook, useLookEdits } from '../look/lookEdits';
import { ColorChoice } from './ColorChoice';

interface FieldColorProps {
  label: string;
  field: ColorField;
  swatches: readonly string[];
}

/** Picks the colour in a field of the look. */
export function FieldColor({ label, field, swatches }: FieldColorProps) {
  const look = useLook();
  const pickColour = useLookEdits((state) => state.pickColour);
  return (
    <ColorChoice
      label={label}
      value={look[field]}
      swatches={swatches}
      onPick={(color, stroke) => pickColour(field, color, stroke)}
    />
  );
}
