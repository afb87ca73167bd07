/*
 * Picks the panel for the current selection and renders nothing when there is none, or when the
 * selected item, wall or lamp is not there to edit. Selection and layout are read from the store
 * separately, so an index is looked up anew in the layout on each render.
 */
import { denPendant } from '@/core/den/denParts';
import { denAtRest } from '../denEditorStore';
import { useDenEditor } from '../useDenEditor';
import { ItemPanel } from './ItemPanel';
import { LampPanel } from './LampPanel';
import { TvPanel } from './TvPanel';
import { WallPanel } from './WallPanel';

/** The properties of whatever is selected. */
export function SelectionPanel() {
  const den = useDenEditor(denAtRest);
  const selection = useDenEditor((state) => state.selection);
  switch (selection?.kind) {
    case 'item': {
      const item = den.items[selection.index];
      // Open crop editors and chosen slots belong to one piece.
      return (
        item && <ItemPanel key={`${selection.index} ${item.type}`} item={item} index={selection.index} />
      );
    }
    case 'wall': {
      const wall = den.walls?.[selection.index];
      // `walls` may be absent, and an index past its end gives undefined, which renders nothing.
      return wall && <WallPanel den={den} wall={wall} index={selection.index} />;
    }
    case 'tv':
      return <TvPanel den={den} />;
    case 'lamp':
      return !denPendant(den).hidden && <LampPanel den={den} />;
    default:
      return null;
  }
}
