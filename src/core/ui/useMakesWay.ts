import { type RefObject, useEffect } from 'react';
import { useOpenWindow } from './leaveWindows';

/**
 * For what floats over the page and holds nothing that could be lost: it closes for whatever begins below it. On phones,
 * it would lie over the controls of a call.
 */
export function useMakesWay(close: () => void, layer?: RefObject<HTMLElement | null>): void {
  useOpenWindow({ isUnsaved: () => false, ask: () => undefined, close });

  // A press outside closes it by its click, which goes unheard if it opens a window: that comes first, and covers it.
  useEffect(() => {
    const isCovered = () => layer?.current?.style.pointerEvents === 'none';
    const onClick = ({ target }: MouseEvent) => {
      // What was opened from within comes after it in the page.
      const order = layer?.current?.compareDocumentPosition(target as Node) ?? 0;
      if (order & Node.DOCUMENT_POSITION_PRECEDING && !isCovered()) setTimeout(() => isCovered() && close());
    };
    document.addEventListener('click', onClick, true);
    return () => document.removeEventListener('click', onClick, true);
  });
}
