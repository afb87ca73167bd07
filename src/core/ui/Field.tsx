import { TriangleAlert } from 'lucide-react';
import { type ComponentProps, type ReactNode, useId, type WheelEvent } from 'react';
import { cx } from './cx';

interface FieldProps extends ComponentProps<'input'> {
  label: ReactNode;
  error?: string | null;
  hint?: ReactNode;
  /** Stands at the end of the field, such as a button that shows the password. */
  end?: ReactNode;
}

/** Whoever scrolls on past a number does not mean to change it, though it has the focus. */
function scrollPast({ currentTarget: field }: WheelEvent<HTMLInputElement>) {
  field.readOnly = true;
  setTimeout(() => {
    field.readOnly = false;
  });
}

/** A text field with its label above and its error or hint below. */
export function Field({ label, error, hint, end, className, id: givenId, ...input }: FieldProps) {
  const ownId = useId();
  const id = givenId ?? ownId;
  return (
    <div className={cx('field', className)}>
      <label htmlFor={id}>{label}</label>
      <span className={cx('input', error && 'bad')}>
        <input
          onWheel={input.type === 'number' ? scrollPast : undefined}
          {...input}
          id={id}
          {...describe(id, error, hint)}
        />
        {end}
      </span>
      <FieldFoot id={id} error={error} hint={hint} />
    </div>
  );
}

interface TextAreaProps extends ComponentProps<'textarea'> {
  label: ReactNode;
  error?: string | null;
  hint?: ReactNode;
}

/** The same for longer text. */
export function TextArea({ label, error, hint, className, id: givenId, ...area }: TextAreaProps) {
  const ownId = useId();
  const id = givenId ?? ownId;
  return (
    <div className={cx('field', className)}>
      <label htmlFor={id}>{label}</label>
      <span className={cx('input tall', error && 'bad')}>
        <textarea {...area} id={id} {...describe(id, error, hint)} />
      </span>
      <FieldFoot id={id} error={error} hint={hint} />
    </div>
  );
}

function describe(id: string, error: string | null | undefined, hint: ReactNode) {
  return {
    'aria-invalid': error ? true : undefined,
    'aria-describedby': error || hint ? `${id}-foot` : undefined,
  };
}

function FieldFoot({ id, error, hint }: { id: string; error?: string | null; hint?: ReactNode }) {
  if (error) {
    return (
      <small className="err" id={`${id}-foot`} role="alert">
        <TriangleAlert className="s" aria-hidden />
        {error}
      </small>
    );
  }
  return hint ? <small id={`${id}-foot`}>{hint}</small> : null;
}
