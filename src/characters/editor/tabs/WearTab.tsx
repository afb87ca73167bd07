/*
 * Chooses what is worn on head, face and back, one slot at a time. The slot comes from the tab
 * state, and the item and colour fields of the look are found through its name. An item is a place
 * in the list of its slot, with 0 for none.
 */
import { putOn } from '@/characters/appearance/firstColours';
import { ACCESSORIES_BY_SLOT } from '@/core/characters/extraOptions';
import { Segmented } from '@/core/ui/Segmented';
import { ChangeGrid } from '../cards/ChangeGrid';
import { FieldColor } from '../controls/FieldColor';
import { OptionGroup } from '../controls/OptionGroup';
import { ITEM_COLOR_SWATCHES } from '../controls/swatches';
import { useLook, useLookEdits } from '../look/lookEdits';
import { useTabState } from './tabState';

/**
 * The slot names are parts of field names: `head` leads to `headItem` and `headColor`. A new slot
 * needs both fields in the look. A dot after the label marks slots in which something is worn.
 */
const WEAR_SLOTS = [
  { slot: 'head', label: 'Head' },
  { slot: 'face', label: 'Face' },
  { slot: 'back', label: 'Back & neck' },
] as const;

export function WearTab() {
  const look = useLook();
  const ownColours = useLookEdits((state) => state.ownColours);
  // It is also the key of the grid, so another slot gets a new grid instead of taking over the
  // state of the last one.
  const slot = useTabState((state) => state.slot);
  const selectSlot = useTabState((state) => state.selectSlot);
  return (
    <>
      <Segmented
        label="Wearable slot"
        fill
        options={WEAR_SLOTS.map(({ slot: value, label }) => ({
          value,
          label: look[`${value}Item`] ? `${label} •` : label,
        }))}
        value={slot}
        onChange={selectSlot}
      />
      <ChangeGrid
        key={slot}
        label={WEAR_SLOTS.find((entry) => entry.slot === slot)?.label ?? ''}
        portrait={slot !== 'back'}
        options={ACCESSORIES_BY_SLOT[slot].map((label, place) => ({
          label,
          change: putOn(look, slot, place, ownColours[`${slot}Color`]),
          selected: look[`${slot}Item`] === place,
        }))}
      />
      {look[`${slot}Item`] !== 0 && (
        <OptionGroup title="Colour">
          <FieldColor label={`${slot} colour`} field={`${slot}Color`} swatches={ITEM_COLOR_SWATCHES} />
        </OptionGroup>
      )}
    </>
  );
}
