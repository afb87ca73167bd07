import { useStaysOpen } from '@/core/ui/leaveWindows';
import { TabNote } from '../controls/OptionGroup';
import { LookCodes } from '../wardrobe/LookCodes';
import { SavedOutfits } from '../wardrobe/SavedOutfits';
import { useWardrobe } from '../wardrobe/wardrobeState';

export function WardrobeTab() {
  useStaysOpen(useWardrobe(({ name, code }) => name !== '' || code !== ''));
  return (
    <>
      <SavedOutfits />
      <LookCodes />
      <TabNote>Outfits stay on this device. Look codes work anywhere.</TabNote>
    </>
  );
}
