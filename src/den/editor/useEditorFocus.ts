import { type RefObject, useEffect } from 'react';

/** Keeps the keyboard with the editor: anywhere else its keys would walk about the room. */
export function useEditorFocus(root: RefObject<HTMLElement | null>, isLocked: boolean) {
  useEffect(() => root.current?.focus({ preventScroll: true }), [root]);

  // Controls that are locked lose the focus to the page.
  useEffect(() => {
    const editor = root.current;
    if (isLocked && editor?.contains(document.activeElement)) editor.focus({ preventScroll: true });
  }, [root, isLocked]);
}
