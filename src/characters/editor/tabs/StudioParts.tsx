/*
 * Offers the parts a studio figure is put together from: a base body, then hair, clothes and
 * shoes.
 */
import { PART_OPTION_LABELS } from '@/core/characters/figureOptions';
import { ChangeGrid } from '../cards/ChangeGrid';
import { OptionGroup, TabNote } from '../controls/OptionGroup';

/**
 * `field` picks the labels in `PART_OPTION_LABELS` and is also the key written into the look. The
 * hairstyle is therefore stored as `head`, and it is the one part whose cards are portraits.
 */
const STUDIO_PARTS = [
  { field: 'head', title: 'Hairstyle' },
  { field: 'top', title: 'Shirt & jacket' },
  { field: 'bottom', title: 'Pants & skirt' },
  { field: 'shoes', title: 'Footwear' },
] as const;

/**
 * A part is stored as its place in the list of labels: the third top becomes `{ top: 2 }`.
 * Reordering the labels would change what stored looks wear.
 */
export function StudioParts() {
  return (
    <>
      <OptionGroup title="Anime base">
        <ChangeGrid
          label="Anime base"
          options={[
            { label: 'Masculine anime', change: { body: 'masculine' } },
            { label: 'Feminine anime', change: { body: 'feminine' } },
          ]}
        />
      </OptionGroup>
      {STUDIO_PARTS.map(({ field, title }) => (
        <OptionGroup key={field} title={title}>
          <ChangeGrid
            label={title}
            portrait={field === 'head'}
            options={PART_OPTION_LABELS[field].map((label, place) => ({ label, change: { [field]: place } }))}
          />
        </OptionGroup>
      ))}
      <TabNote>
        Adult-proportioned anime bases. Mix outfits, then use Colours and Body shape to make it yours.
      </TabNote>
    </>
  );
}
