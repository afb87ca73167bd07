/*
 * Offers the choices for classic figures: the body, whole outfits, and single parts from different
 * outfits. A part is stored as a place in the model list of the current body, so an outfit is
 * simply the same place in all four part fields. The third outfit, for instance, sets head, top,
 * bottom and shoes to 2.
 */
import { BASE_MODELS } from '@/core/characters/figureOptions';
import { ChangeGrid } from '../cards/ChangeGrid';
import { FieldChoice } from '../controls/FieldChoice';
import { OptionGroup } from '../controls/OptionGroup';
import { useLook } from '../look/lookEdits';
import styles from './rows.module.css';

const CLASSIC_PART_ROWS = [
  { field: 'head', label: 'Hair & face' },
  { field: 'top', label: 'Top' },
  { field: 'bottom', label: 'Bottoms' },
  { field: 'shoes', label: 'Shoes' },
] as const;

/** Classic figures wear whole outfits, or parts of several. */
export function ClassicParts() {
  // The same number means another model on another body, and reordering a list would change what
  // looks already saved show. `useLook` throws while there is no look, so this must be rendered
  // only after one is loaded.
  const models = BASE_MODELS[useLook().body];
  return (
    <>
      <OptionGroup title="Body">
        <ChangeGrid
          label="Body"
          options={[
            { label: 'Masculine', change: { body: 'masculine' } },
            { label: 'Feminine', change: { body: 'feminine' } },
          ]}
        />
      </OptionGroup>
      <OptionGroup title="Complete outfits">
        <ChangeGrid
          label="Complete outfits"
          options={models.map(({ label }, place) => ({
            label: `${label} outfit`,
            change: { head: place, top: place, bottom: place, shoes: place },
          }))}
        />
      </OptionGroup>
      <OptionGroup title="Mix & match">
        {CLASSIC_PART_ROWS.map(({ field, label }) => (
          <div key={field} className={styles.row}>
            <span>{label}</span>
            <FieldChoice label={label} field={field} options={models.map((model) => model.label)} tryOn />
          </div>
        ))}
      </OptionGroup>
    </>
  );
}
