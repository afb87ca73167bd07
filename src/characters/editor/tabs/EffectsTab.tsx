/*
 * Lets somebody choose an aura, its colour and a footstep trail. The choices are places in the
 * option lists, with 0 for none, and they live in the shared look; only the pose goes to the
 * preview stage.
 */
import { AURAS, TRAILS } from '@/core/characters/extraOptions';
import { FieldChoice } from '../controls/FieldChoice';
import { FieldColor } from '../controls/FieldColor';
import { OptionGroup, TabNote } from '../controls/OptionGroup';
import { AURA_COLOR_SWATCHES } from '../controls/swatches';
import { useLook } from '../look/lookEdits';
import { usePreviewStage } from '../stage/previewStage';

/** Nobody chooses the colour of rain. */
const COLOURLESS_AURAS = [0, AURAS.indexOf('Rain cloud')];

export function EffectsTab() {
  // The aura is a place in `AURAS`, compared here with places too. The rain is found by its label,
  // so renaming that label without changing the search would bring its colour group back.
  const { aura } = useLook();
  // Picking a trail makes the preview walk, since footsteps need a walking figure. Picking 0
  // leaves the pose as it is.
  const setPose = usePreviewStage((state) => state.setPose);
  return (
    <>
      <OptionGroup title="Aura">
        <FieldChoice label="Aura" field="aura" options={AURAS} />
      </OptionGroup>
      {!COLOURLESS_AURAS.includes(aura) && (
        <OptionGroup title="Aura colour">
          <FieldColor label="aura colour" field="auraColor" swatches={AURA_COLOR_SWATCHES} />
        </OptionGroup>
      )}
      <OptionGroup title="Footstep trail">
        <FieldChoice
          label="Footstep trail"
          field="trail"
          options={TRAILS}
          onPick={(trail) => trail !== 0 && setPose('walk')}
        />
      </OptionGroup>
      <TabNote>Everyone in the room sees your aura and trail.</TabNote>
    </>
  );
}
