/*
 * Draws the colour controls of the look being edited: three sliders that grade the whole figure,
 * the rim glow, and colours for single parts where the figure family has them. Values are read
 * from the shared look and sent back as small changes through `applyLookChange`, so the tab holds
 * no state of its own. Which groups appear depends on the family and on the current values, and is
 * worked out again on each render.
 */
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { BodySlider } from '../controls/BodySlider';
import { FieldColor } from '../controls/FieldColor';
import { OptionGroup } from '../controls/OptionGroup';
import {
  EYE_COLOR_SWATCHES,
  FANTASY_HAIR_SWATCHES,
  PART_COLOR_ROWS,
  PART_COLOR_SWATCHES,
  RIM_COLOR_SWATCHES,
} from '../controls/swatches';
import { useLook, useLookEdits } from '../look/lookEdits';
import styles from './rows.module.css';

/**
 * `limit` counts on both sides of zero, so hue runs from -180 to 180 and the other two from -100
 * to 100. `field` has to be a key of the look, because the slider reads its value and writes its
 * change under that name.
 */
const GRADE_SLIDERS = [
  { field: 'hue', label: 'Hue', limit: 180, unit: '°' },
  { field: 'sat', label: 'Saturation', limit: 100, unit: '%' },
  { field: 'bright', label: 'Brightness', limit: 100, unit: '%' },
] as const;

export function ColoursTab() {
  const look = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  // Studio figures get the part colours, extra hair swatches and the eye colour; classic ones get
  // the part colours alone. Other families get neither.
  const isStudio = look.family === 'studio';
  return (
    <>
      {GRADE_SLIDERS.map(({ field, label, limit, unit }) => (
        <BodySlider
          key={field}
          label={label}
          value={look[field]}
          min={-limit}
          max={limit}
          unit={unit}
          onChange={(value, stroke) => applyLookChange({ [field]: value }, stroke)}
        />
      ))}
      {(look.hue !== 0 || look.sat !== 0 || look.bright !== 0) && (
        <Button
          size="s"
          className={styles.reset}
          onClick={() => applyLookChange({ hue: 0, sat: 0, bright: 0 })}
        >
          Reset colour grade
        </Button>
      )}
      <OptionGroup title="Rim glow">
        <div className={styles.chips}>
          <Chip on={look.rim === ''} onClick={() => applyLookChange({ rim: '' })}>
            No rim glow
          </Chip>
          <FieldColor label="Rim glow" field="rim" swatches={RIM_COLOR_SWATCHES} />
        </div>
      </OptionGroup>
      {(isStudio || look.family === 'classic') &&
        PART_COLOR_ROWS.map(({ field, label }) => (
          <OptionGroup key={field} title={label}>
            <FieldColor
              label={label}
              field={field}
              swatches={[
                ...PART_COLOR_SWATCHES[field],
                ...(isStudio && field === 'hairColor' ? FANTASY_HAIR_SWATCHES : []),
              ]}
            />
          </OptionGroup>
        ))}
      {isStudio && (
        <OptionGroup title="Eyes">
          <FieldColor label="Eye colour" field="eyeColor" swatches={EYE_COLOR_SWATCHES} />
        </OptionGroup>
      )}
    </>
  );
}
