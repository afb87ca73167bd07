import type { KeyboardEvent, RefObject } from 'react';
import { HEIGHT_OFFSET_RANGES } from '@/core/den/itemOptions';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { letterOf } from '@/core/ui/window/letterOf';
import { hasListAbove } from '@/visit/visitStore';
import type { DenEditorState } from './denEditorStore';
import type { NudgeAxis } from './edits/items';
import { useDenEditorStore } from './useDenEditor';

/** What one sets without writing: there, the browser would undo what was last written elsewhere. */
const SET_BY_HAND = 'select, [type="range"], [type="color"], [type="file"]';

type Nudge = [axis: NudgeAxis, direction: -1 | 1];

const ON_FLOOR: Readonly<Record<string, Nudge>> = {
  ArrowLeft: ['x', -1],
  ArrowRight: ['x', 1],
  ArrowUp: ['z', -1],
  ArrowDown: ['z', 1],
};
const ON_WALL: typeof ON_FLOOR = {
  ArrowLeft: ['wall', -1],
  ArrowRight: ['wall', 1],
  ArrowUp: ['height', 1],
  ArrowDown: ['height', -1],
};

const itemOf = ({ den, selection }: DenEditorState) =>
  selection?.kind === 'item' ? den.items[selection.index] : undefined;

/** What Ctrl or Cmd do with a key. */
function command(event: KeyboardEvent, editor: DenEditorState): (() => void) | undefined {
  const key = letterOf(event);
  if (key === 'z') return event.shiftKey ? editor.redo : editor.undo;
  if (key === 'y') return editor.redo;
  return key === 'd' && itemOf(editor) ? editor.duplicate : undefined;
}

/** The keys of the whole editor. */
export function useEditorKeys(root: RefObject<HTMLElement | null>, isLocked: boolean) {
  const store = useDenEditorStore();

  return (event: KeyboardEvent<HTMLElement>) => {
    const { key, target } = event;
    if (isLocked) return event.stopPropagation();
    if (event.defaultPrevented) return;
    // It closes the list that is open over the room: whoever writes here goes on, as outside a field Backspace deletes.
    if (key === 'Escape' && hasListAbove()) return;

    const isCommand = (event.ctrlKey || event.metaKey) && !event.altKey;
    const isText = isTypingTarget(target) && !(isCommand && (target as HTMLElement).matches(SET_BY_HAND));
    if (isText) {
      // It would go on to close the Den.
      if (key !== 'Escape') return;
      event.stopPropagation();
      return root.current?.focus();
    }

    const editor = store.getState();
    if (isCommand) {
      const run = command(event, editor);
      if (run) event.preventDefault();
      return run?.();
    }

    const item = itemOf(editor);
    const isOnButton = target instanceof Element && !!target.closest('button, summary, [role="tab"]');
    const nudge = item && !isOnButton && (HEIGHT_OFFSET_RANGES[item.type] ? ON_WALL : ON_FLOOR)[key];
    if (nudge) {
      event.preventDefault();
      editor.nudge(...nudge);
    } else if (letterOf(event) === 'r') {
      event.preventDefault();
      editor.rotate();
    } else if (key === 'Delete' || key === 'Backspace') editor.deleteSelected();
    else if (key === 'Escape' && editor.deselect()) event.stopPropagation();
    // Without a pointer the piece starts in the middle, to be moved by the arrows.
    else if (key === 'Enter' && !isOnButton && editor.placing) editor.pressFloor({ x: 0, z: 0 });
  };
}
