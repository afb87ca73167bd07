import { type KeyboardEvent, type ReactNode, type RefObject, type SyntheticEvent, useState } from 'react';
import { FormattingToolbar } from './FormattingToolbar';
import { replaceInField } from './replaceInField';

const SHORTCUTS: Readonly<Record<string, string>> = { b: '**', i: '*', u: '__' };

interface TextFormatting {
  /** True when the key was a formatting shortcut; the caller then does nothing else with it. */
  onFormatKeyDown: (event: KeyboardEvent) => boolean;
  onSelect: (event: SyntheticEvent<HTMLTextAreaElement>) => void;
  onBlur: () => void;
  /** Floats above the nearest positioned ancestor while text is selected. */
  toolbar: ReactNode;
}

/** Whether a text ends with a mark. Three asterisks are a bold and an italic one, two are no italic one. */
function endsWithMark(text: string, mark: string): boolean {
  const run = /\*+$/.exec(text)?.[0].length ?? 0;
  if (mark === '*') return run === 1 || run >= 3;
  return text.endsWith(mark);
}

const reversed = (text: string) => [...text].reverse().join('');

/** Puts marks around the selection, or takes them away again. */
function toggleMark(field: HTMLTextAreaElement, mark: string): void {
  const { value, selectionStart: start, selectionEnd: end } = field;
  const selected = value.slice(start, end);
  const isMarked =
    endsWithMark(value.slice(0, start), mark) && endsWithMark(reversed(value.slice(end)), mark);
  if (isMarked) {
    replaceInField(field, start - mark.length, end + mark.length, selected);
    field.setSelectionRange(start - mark.length, end - mark.length);
  } else {
    replaceInField(field, start, end, mark + selected + mark);
    field.setSelectionRange(start + mark.length, end + mark.length);
  }
}

function quoteLine(field: HTMLTextAreaElement): void {
  const caret = field.selectionStart;
  const lineStart = field.value.slice(0, caret).lastIndexOf('\n') + 1;
  replaceInField(field, lineStart, lineStart, '> ');
  field.setSelectionRange(caret + 2, caret + 2);
}

/** Helps to write marks in a text field. */
export function useTextFormatting(input: RefObject<HTMLTextAreaElement | null>): TextFormatting {
  const [hasSelection, setHasSelection] = useState(false);

  const mark = (text: string) => () => input.current && toggleMark(input.current, text);

  const onFormatKeyDown = (event: KeyboardEvent) => {
    const text = SHORTCUTS[event.key.toLowerCase()];
    if (!text || !(event.ctrlKey || event.metaKey) || event.altKey) return false;
    event.preventDefault();
    mark(text)();
    return true;
  };

  return {
    onFormatKeyDown,
    onSelect: ({ currentTarget }) =>
      setHasSelection(currentTarget.selectionStart !== currentTarget.selectionEnd),
    onBlur: () => setHasSelection(false),
    toolbar: hasSelection ? (
      <FormattingToolbar
        onBold={mark('**')}
        onItalic={mark('*')}
        onUnderline={mark('__')}
        onStrike={mark('~~')}
        onQuote={() => input.current && quoteLine(input.current)}
        onCode={mark('`')}
        onSpoiler={mark('||')}
      />
    ) : null,
  };
}
