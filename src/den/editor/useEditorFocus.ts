import { type RefObject, useEffect } from 'react';
import { useRoomStore } from '@/core/rooms/roomStore';

/** Keeps the keyboard with the editor: anywhere else its keys would walk about the room. */
export function useEditorFocus(root: RefObject<HTMLElement | null>, isLocked: boolean) {
  const isCovered = useRoomStore((state) => state.tabletOpen);

  // A closed tablet leaves the focus to the page; a question that opened meanwhile keeps its own.
  useEffect(() => {
    if (!isCovered && !root.current?.contains(document.activeElement))
      root.current?.focus({ preventScroll: true });
  }, [root, isCovered]);

  // Controls that are locked lose the focus to the page.
  useEffect(() => {
    const editor = root.current;
    if (isLocked && editor?.contains(document.activeElement)) editor.focus({ preventScroll: true });
  }, [root, isLocked]);
}
