/*
 * Chooses the figure family and leads on to the look tab, except for classic figures.
 */
import { FIGURE_FAMILIES } from '@/core/characters/figureOptions';
import { ChangeGrid } from '../cards/ChangeGrid';
import { useLook } from '../look/lookEdits';
import { useTabState } from './tabState';

export function StyleTab() {
  // A look number counts within its own family, so another family starts at 0, while picking the
  // current one again keeps its look.
  const { family, look } = useLook();
  const selectTab = useTabState((state) => state.selectTab);
  return (
    <ChangeGrid
      label="Character style"
      options={FIGURE_FAMILIES.map(({ id, label, note }) => ({
        label,
        note,
        change: { family: id, look: id === family ? look : 0 },
      }))}
      onPick={({ change }) => change.family !== 'classic' && selectTab('look')}
    />
  );
}
