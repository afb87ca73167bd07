/*
 * Draws a slider for each body measure in `BODY_SLIDERS`, which supplies field, range, unit and
 * initial value. A further measure needs an entry there and no change here.
 */
import { BODY_SLIDERS } from '@/core/characters/figureOptions';
import { Button } from '@/core/ui/Button';
import { BodySlider } from '../controls/BodySlider';
import { OptionGroup, TabNote } from '../controls/OptionGroup';
import { useLook, useLookEdits } from '../look/lookEdits';

export function ShapeTab() {
  const look = useLook();
  // A slider passes its stroke along with the value. The reset sends the initial values of all
  // sliders as one change, rather than one change per field.
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  return (
    <OptionGroup title="Proportions">
      <TabNote>
        Clothes follow your shape. Adjustments stay within fitted limits; all outfits remain clothed.
      </TabNote>
      {BODY_SLIDERS.map(({ field, label, min, max, unit }) => (
        <BodySlider
          key={field}
          label={label}
          value={look[field]}
          min={min}
          max={max}
          unit={unit}
          onChange={(value, stroke) => applyLookChange({ [field]: value }, stroke)}
        />
      ))}
      <Button
        size="s"
        onClick={() =>
          applyLookChange(Object.fromEntries(BODY_SLIDERS.map(({ field, initial }) => [field, initial])))
        }
      >
        Reset proportions
      </Button>
    </OptionGroup>
  );
}
