import { type RefObject, useEffect } from 'react';
import { useDenEditorStore } from './useDenEditor';

/** Brings the properties of what is selected into view, and keeps the editor's keys working when controls go. */
export function useFollowSelection(root: RefObject<HTMLElement | null>, side: RefObject<HTMLElement | null>) {
  const store = useDenEditorStore();

  useEffect(
    () =>
      store.subscribe((now, before) => {
        const isOther = now.selection !== before.selection;
        // While placing, the catalogue stays where it is for the next piece.
        if (isOther && now.selection && !now.placing && side.current && root.current) {
          side.current.scrollTop = 0;
          // In a small window all of the editor scrolls, and the list of pieces lies below their properties.
          const above = root.current.getBoundingClientRect().top - side.current.getBoundingClientRect().top;
          if (above > 0) root.current.scrollTop -= above;
        }
        // Each of these takes controls away that may have had the focus.
        const hasChanged = (['selection', 'selectedWindow', 'placing', 'wallTool'] as const).some(
          (part) => now[part] !== before[part],
        );
        if (!hasChanged) return;
        requestAnimationFrame(() => {
          if (document.activeElement === document.body) root.current?.focus({ preventScroll: true });
        });
      }),
    [store, root, side],
  );
}
