/*
 * Picks the panel for the figure family: parts to combine for classic and studio, finished looks
 * to choose from for the others.
 */
import { STYLIZED_LOOKS } from '@/core/characters/figureOptions';
import { ChangeGrid } from '../cards/ChangeGrid';
import { TabNote } from '../controls/OptionGroup';
import { useLook } from '../look/lookEdits';
import { ClassicParts } from './ClassicParts';
import { StudioParts } from './StudioParts';

export function LookTab() {
  const { family } = useLook();
  // Both early returns also narrow the type: what remains of `family` can index `STYLIZED_LOOKS`.
  if (family === 'classic') return <ClassicParts />;
  if (family === 'studio') return <StudioParts />;
  return (
    <>
      <ChangeGrid
        label="Look"
        portrait
        options={STYLIZED_LOOKS[family].map(({ label }, look) => ({ label, change: { look } }))}
      />
      <TabNote>Colours are part of the artwork.</TabNote>
    </>
  );
}
