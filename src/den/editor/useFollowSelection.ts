import { type RefObject, useEffect } from 'react';
import { useDenEditorStore } from './useDenEditor';

/** Brings the properties of what is selected into view, and keeps the editor's keys working when it goes. */
export function useFollowSelection(root: RefObject<HTMLElement | null>, side: RefObject<HTMLElement | null>) {
  const store = useDenEditorStore();

  useEffect(
    () =>
      store.subscribe((now, before) => {
        if (now.selection === before.selection && now.selectedWindow === before.selectedWindow) return;
        // While placing, the catalogue stays where it is for the next piece.
        const isNew = now.selection && now.selection !== before.selection;
        if (isNew && !now.placing && side.current) side.current.scrollTop = 0;
        requestAnimationFrame(() => {
          // The focus is lost with the button that deleted what it belonged to.
          if (document.activeElement === document.body) root.current?.focus({ preventScroll: true });
        });
      }),
    [store, root, side],
  );
}
