/*
 * Puts saved outfits and look codes together in one tab.
 */
import { TabNote } from '../controls/OptionGroup';
import { LookCodes } from '../wardrobe/LookCodes';
import { SavedOutfits } from '../wardrobe/SavedOutfits';

export function WardrobeTab() {
  return (
    <>
      <SavedOutfits />
      <LookCodes />
      <TabNote>Outfits stay on this device. Look codes work anywhere.</TabNote>
    </>
  );
}
