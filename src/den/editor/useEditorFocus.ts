import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useLastFocus } from '@/visit/useLastFocus';

/** Keeps the keyboard with the editor: anywhere else its keys would walk about the room. */
export function useEditorFocus(root: RefObject<HTMLElement | null>, isLocked: boolean) {
  const isCovered = useRoomStore((state) => state.tabletOpen);

  // A closed tablet leaves the focus to the page, or with what was last written on it; a question that opened meanwhile
  // keeps its own. Whoever was writing here goes on: outside the field, Backspace deletes.
  const lastFocus = useLastFocus(root);
  useEffect(() => {
    const editor = root.current;
    if (isCovered || editor?.contains(document.activeElement)) return;
    lastFocus.current?.focus({ preventScroll: true });
    if (!editor?.contains(document.activeElement)) editor?.focus({ preventScroll: true });
  }, [root, lastFocus, isCovered]);

  // Controls that are locked lose the focus to the page. Whoever writes goes on afterwards: here, Backspace deletes.
  const left = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const editor = root.current;
    const { activeElement: active } = document;
    if (isLocked && active instanceof HTMLElement && editor?.contains(active)) {
      left.current = active;
      editor.focus({ preventScroll: true });
    } else if (!isLocked) {
      if (active === editor) left.current?.focus({ preventScroll: true });
      left.current = null;
    }
  }, [root, isLocked]);
}
