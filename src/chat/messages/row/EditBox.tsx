import { useEffect, useRef } from 'react';
import { useAutoGrowTextarea } from '@/chat/text/useAutoGrowTextarea';
import { cx } from '@/core/ui/cx';
import { isBeingWritten } from '@/core/ui/focusReturn';
import { isTextField } from '@/core/ui/keepFocus';
import { isOwnDoing } from '@/core/ui/settleMoved';
import { isComposingText } from '../isComposingText';
import { type MessageEdit, newEdits } from '../useMessageEdits';
import styles from './EditBox.module.css';

/** Whoever has waited for a change to be saved has answered its refusal by then. */
const NOTICED_MS = 10_000;

interface EditBoxProps {
  edit: MessageEdit;
  onChange: (text: string) => void;
  onSave: () => void;
  onCancel: () => void;
}

/** The text of a message while its author changes it. */
export function EditBox({ edit, onChange, onSave, onCancel }: EditBoxProps) {
  const input = useRef<HTMLTextAreaElement>(null);
  useAutoGrowTextarea(input, edit.text);
  useEffect(() => {
    if (!newEdits.has(edit)) return;
    // A call's chat shows the same one over the conversation, and has its turn as well.
    queueMicrotask(() => newEdits.delete(edit));
    const { current } = input;
    // A refused one may also come back while its writer has gone on.
    const isRefused = edit.error !== undefined;
    const { activeElement } = document;
    const isTaken = isTextField(activeElement) && !!(activeElement as HTMLInputElement).value;
    if (isRefused ? isTaken && isBeingWritten(activeElement) : isTaken) return;
    // Another Enter is meant for a refused one, and would send what is half written below. After a while, letters may
    // come instead, and belong to the next message.
    if (isRefused && !isOwnDoing()) {
      if (!isTaken || activeElement?.closest('[data-layer]')) return;
      const backAt = performance.now();
      const waiting = new AbortController();
      const leadBack = (event: Event) => {
        // Also after a click, as into the message: the next Enter sends that.
        waiting.abort();
        const isEnter = (event as KeyboardEvent).key === 'Enter' && event.target === activeElement;
        if (!isEnter || performance.now() - backAt > NOTICED_MS) return;
        event.preventDefault();
        event.stopPropagation();
        current?.focus();
      };
      for (const type of ['keydown', 'pointerdown'])
        addEventListener(type, leadBack, { capture: true, signal: waiting.signal });
      return () => waiting.abort();
    }
    // A menu that closes gives the focus back first, be it to a half-written message.
    const frame = requestAnimationFrame(() => {
      current?.focus({ preventScroll: true });
      current?.setSelectionRange(current.value.length, current.value.length);
    });
    return () => cancelAnimationFrame(frame);
  }, [edit]);

  return (
    // Whoever scrolls up and opens somebody's profile there writes on here afterwards.
    <div className={cx('in-use', styles.box)}>
      <textarea
        ref={input}
        className="input"
        dir="auto"
        rows={1}
        aria-label="Edit message"
        value={edit.text}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={(event) => {
          if (isComposingText(event)) return;
          if (event.key === 'Escape') {
            event.stopPropagation();
            onCancel();
          }
          if (event.key !== 'Enter' || event.shiftKey) return;
          event.preventDefault();
          onSave();
        }}
      />
      {edit.error && (
        <p className={styles.error} role="alert">
          {edit.error}
        </p>
      )}
      <small>
        enter to save •{' '}
        <button type="button" onClick={onCancel}>
          esc to cancel
        </button>
      </small>
    </div>
  );
}
