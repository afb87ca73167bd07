import { type ReactNode, useId, useRef, useState } from 'react';
import { Button } from './Button';
import { Dialog, DialogActions } from './Dialog';
import { ErrorNote } from './ErrorNote';
import { useAction } from './hooks/useAction';

const MAX_TEXT_LENGTH = 64;

interface PromptDialogProps {
  title: string;
  note?: ReactNode;
  placeholder: string;
  submitLabel: string;
  /**
   * Gets the text as typed. A returned promise keeps the dialog open and busy; when it is rejected, its reason is
   * shown and the text stays. Closing after success is the caller's part.
   */
  onSubmit: (text: string) => unknown;
  onClose: () => void;
  initialText?: string;
  /** Null lifts the limit. */
  maxLength?: number | null;
  /** Further choices, shown above the text field. */
  children?: ReactNode;
}

/** Asks for one line of text. */
export function PromptDialog(props: PromptDialogProps) {
  const { title, note, placeholder, submitLabel, onSubmit, onClose, children } = props;
  const field = useRef<HTMLInputElement>(null);
  const errorId = useId();
  const [text, setText] = useState(props.initialText ?? '');
  const { busy, error, run } = useAction();

  async function submit() {
    const isDone = await run(() => onSubmit(text), 'Something went wrong. Please try again.');
    if (!isDone) field.current?.focus();
  }

  return (
    <Dialog
      title={title}
      note={note}
      mark="prompt-overlay"
      onClose={onClose}
      busy={busy}
      unsaved={text.trim() !== '' && text !== (props.initialText ?? '')}
      initialFocus={field}
    >
      <form
        className="stack"
        onSubmit={(event) => {
          event.preventDefault();
          // A form inside a form is only possible in React's tree, where the event would go on to the outer one.
          event.stopPropagation();
          void submit();
        }}
      >
        {children && <div inert={busy}>{children}</div>}
        <span className={error ? 'input bad' : 'input'}>
          <input
            ref={field}
            value={text}
            onChange={(event) => setText(event.target.value)}
            maxLength={props.maxLength === null ? undefined : (props.maxLength ?? MAX_TEXT_LENGTH)}
            placeholder={placeholder}
            aria-label={placeholder}
            aria-invalid={error ? true : undefined}
            aria-describedby={error ? errorId : undefined}
            readOnly={busy}
            autoComplete="off"
          />
        </span>
        {error && <ErrorNote id={errorId}>{error}</ErrorNote>}
        <DialogActions>
          <Button variant="quiet" onClick={onClose} disabled={busy}>
            Cancel
          </Button>
          <Button variant="primary" type="submit" busy={busy}>
            {submitLabel}
          </Button>
        </DialogActions>
      </form>
    </Dialog>
  );
}
