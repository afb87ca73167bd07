import { type KeyboardEvent, type ReactNode, type RefObject, type SyntheticEvent, useState } from 'react';
import { FormattingToolbar } from './FormattingToolbar';

const SHORTCUTS: Readonly<Record<string, string>> = { b: '**', i: '*', u: '__' };

interface TextFormatting {
  /** Puts `before` ahead of the selection and `after` (by default the same) behind it. */
  wrap: (before: string, after?: string) => void;
  /** True when the key was a formatting shortcut; the caller then does nothing else with it. */
  onFormatKeyDown: (event: KeyboardEvent) => boolean;
  onSelect: (event: SyntheticEvent<HTMLTextAreaElement>) => void;
  onBlur: () => void;
  /** Floats above the nearest positioned ancestor while text is selected. */
  toolbar: ReactNode;
}

/** Helps to write marks in a text field whose value the caller holds. */
export function useTextFormatting(
  input: RefObject<HTMLTextAreaElement | null>,
  value: string,
  setValue: (value: string) => void,
): TextFormatting {
  const [hasSelection, setHasSelection] = useState(false);

  const change = (next: string, selectionStart: number, selectionEnd: number) => {
    setValue(next);
    // The selection can only be placed once the new value is drawn.
    requestAnimationFrame(() => {
      input.current?.focus();
      input.current?.setSelectionRange(selectionStart, selectionEnd);
    });
  };

  const wrap = (before: string, after = before) => {
    if (!input.current) return;
    const start = input.current.selectionStart ?? value.length;
    const end = input.current.selectionEnd ?? value.length;
    change(
      value.slice(0, start) + before + value.slice(start, end) + after + value.slice(end),
      start + before.length,
      end + before.length,
    );
  };

  const quote = () => {
    if (!input.current) return;
    const caret = input.current.selectionStart ?? value.length;
    const lineStart = value.slice(0, caret).lastIndexOf('\n') + 1;
    change(`${value.slice(0, lineStart)}> ${value.slice(lineStart)}`, caret + 2, caret + 2);
  };

  const onFormatKeyDown = (event: KeyboardEvent) => {
    const mark = SHORTCUTS[event.key.toLowerCase()];
    if (!mark || !(event.ctrlKey || event.metaKey) || event.altKey) return false;
    event.preventDefault();
    wrap(mark);
    return true;
  };

  return {
    wrap,
    onFormatKeyDown,
    onSelect: ({ currentTarget }) =>
      setHasSelection(currentTarget.selectionStart !== currentTarget.selectionEnd),
    onBlur: () => setHasSelection(false),
    toolbar: hasSelection ? (
      <FormattingToolbar
        onBold={() => wrap('**')}
        onItalic={() => wrap('*')}
        onUnderline={() => wrap('__')}
        onStrike={() => wrap('~~')}
        onQuote={quote}
        onCode={() => wrap('`')}
        onSpoiler={() => wrap('||')}
      />
    ) : null,
  };
}
