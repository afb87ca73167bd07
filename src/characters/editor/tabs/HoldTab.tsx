/*
 * Offers the held items as cards and, once something is held, a colour for it.
 */
import { putOn } from '@/characters/appearance/firstColours';
import { HELD_ITEMS } from '@/core/characters/extraOptions';
import { ChangeGrid } from '../cards/ChangeGrid';
import { FieldColor } from '../controls/FieldColor';
import { OptionGroup, TabNote } from '../controls/OptionGroup';
import { ITEM_COLOR_SWATCHES } from '../controls/swatches';
import { useLook, useLookEdits } from '../look/lookEdits';

export function HoldTab() {
  const look = useLook();
  // Goes into `putOn` for each card, so that the change a card makes can take this colour into
  // account.
  const ownColour = useLookEdits((state) => state.ownColours.heldColor);
  // A place in `HELD_ITEMS`. At 0 nothing is held and the colour group stays away.
  const { heldItem } = look;
  return (
    <>
      <ChangeGrid
        label="Held item"
        options={HELD_ITEMS.map((label, place) => ({
          label,
          change: putOn(look, 'held', place, ownColour),
          selected: place === heldItem,
        }))}
      />
      {heldItem !== 0 && (
        <OptionGroup title="Colour">
          <FieldColor label="held colour" field="heldColor" swatches={ITEM_COLOR_SWATCHES} />
        </OptionGroup>
      )}
      <TabNote>Books and phones are read, mugs sipped, plushies hugged while you stand or sit.</TabNote>
    </>
  );
}
