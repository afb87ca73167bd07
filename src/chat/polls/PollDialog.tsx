/*
 * Holds a working copy of a poll in state and submits it as one `PollContent`. When a new `poll`
 * object comes in while the dialog is open, it is merged into that copy during render, with `seen`
 * as the common ancestor of both sides. Saving first awaits `renew`, whose news may pass through
 * that merge, and then sends what `newest` holds by then. The dialog closes after success and
 * stays open with an error after a failure.
 */
import { Plus, X } from 'lucide-react';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { isComposingText } from '@/chat/messages/isComposingText';
import { failureText } from '@/core/api/failureText';
import { useLastWordsInWindow } from '@/core/notifications/useLastWords';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { IconButton } from '@/core/ui/IconButton';
import { SwitchLine } from '@/core/ui/SwitchLine';
import type { PollOptionEdit } from '@/core/wire/messages';
import styles from './PollDialog.module.css';

const MAX_POLL_OPTIONS = 10;
/**
 * It sets how many fields there are at the start, how many filled options a submit needs, and
 * below which number no field can be removed.
 */
const MIN_POLL_OPTIONS = 2;
const MAX_QUESTION_LENGTH = 300;
const MAX_OPTION_LENGTH = 150;

export interface PollContent {
  question: string;
  allowAdd: boolean;
  options: PollOptionEdit[];
}

export interface PollDialogProps {
  title: string;
  note: string;
  submitLabel: string;
  /** What changes in it later is taken in, except where something else has been written. */
  poll: PollContent;
  /** Something beside what is changed here is not saved yet, such as the poll at the start. */
  unsaved?: boolean;
  /** Awaited before anything is sent. */
  renew?: () => Promise<void> | undefined;
  /**
   * Gets the question as typed, but the options already trimmed and without the empty ones.
   */
  onWrite?: (content: PollContent) => void;
  /** The dialog stays open with the error when this rejects. */
  onSubmit: (content: PollContent) => unknown;
  onClose: () => void;
  children?: ReactNode;
}

interface OptionField extends PollOptionEdit {
  /**
   * Several new options can have the id null at once, so React tells the fields apart by this
   * instead.
   */
  key: number;
}

let lastKey = 0;
const field = ({ id, text }: PollOptionEdit): OptionField => ({ id, text, key: ++lastKey });
const emptyField = () => field({ id: null, text: '' });

/**
 * Pads with empty fields up to the minimum: no options give two empty fields, one option gives
 * itself and one empty field, three stay three.
 */
function startingFields(options: PollOptionEdit[]): OptionField[] {
  const fields = options.map(field);
  while (fields.length < MIN_POLL_OPTIONS) fields.push(emptyField());
  return fields;
}

/** The form behind a new poll and behind changes to one. */
export function PollDialog(props: PollDialogProps) {
  const { title, note, submitLabel, poll, unsaved, renew, onWrite, onSubmit, children } = props;
  const questionField = useRef<HTMLInputElement>(null);
  const [question, setQuestion] = useState(poll.question);
  const [allowAdd, setAllowAdd] = useState(poll.allowAdd);
  const [fields, setFields] = useState(() => startingFields(poll.options));
  // The version of the poll that the fields were last merged with. It tells a text altered here
  // from one altered elsewhere.
  const [seen, setSeen] = useState(poll);
  const [addedKey, setAddedKey] = useState<number>();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string>();

  // What changes elsewhere while the dialog is open would otherwise be undone by saving.
  if (poll !== seen) {
    // Set while rendering, so React renders again at once with the merged state. Without this line
    // the condition would hold each time and the rendering would never end.
    setSeen(poll);
    // An untouched question follows the new one, an altered one stays. If it was "Lunch?" and is
    // now "Dinner?" elsewhere, a field still reading "Lunch?" changes, while "Lunch today?" is
    // kept.
    if (question === seen.question) setQuestion(poll.question);
    if (allowAdd === seen.allowAdd) setAllowAdd(poll.allowAdd);
    const before = new Map(seen.options.map(({ id, text }) => [id, text]));
    const now = new Map(poll.options.map(({ id, text }) => [id, text]));
    // An option whose field was removed here is in `before` already, so it does not count as
    // arrived and is not brought back.
    const arrived = poll.options.filter(({ id }) => !before.has(id));
    // Drops a field when its option is gone elsewhere and its text was not altered here. New
    // fields have no entry in `before`, so they stay, even empty ones.
    const left = fields.filter(({ id, text }) => now.has(id) || text !== before.get(id));
    const kept = left.map((one) => {
      if (one.text === before.get(one.id)) return { ...one, text: now.get(one.id) ?? one.text };
      // Perhaps saved before, by a press whose answer was lost with the line.
      const same = one.id === null ? arrived.findIndex(({ text }) => text === one.text.trim()) : -1;
      // Taking the match out of `arrived` keeps it from being appended again below, and from being
      // claimed by a second field with the same text. A new field "Tea" that meets an arrived
      // "Tea" takes over its id and keeps its own key, so the input is not mounted anew.
      return same < 0 ? one : { ...one, id: arrived.splice(same, 1)[0]?.id ?? null };
    });
    setFields([...kept, ...arrived.map(field)]);
  }

  const options = fields.map(({ id, text }) => ({ id, text: text.trim() })).filter(({ text }) => text !== '');
  // Without a dependency list this runs after each render, so a change that the parent makes
  // beside the form, such as another poll length, is passed on too.
  useEffect(() => onWrite?.({ question, allowAdd, options }));
  // Equal lengths are not enough: with one option removed and another added, the new one finds no
  // partner by its id and counts as a change.
  const isChanged =
    question !== poll.question ||
    allowAdd !== poll.allowAdd ||
    options.length !== poll.options.length ||
    options.some(({ id, text }) => text !== poll.options.find((one) => one.id === id)?.text.trim());
  const known = [poll.question, ...poll.options.map(({ text }) => text)];
  const written = [question.trim(), ...options.map(({ text }) => text)];
  const outcome = useRef<Promise<void>>(undefined);
  const close = useLastWordsInWindow(props.onClose, {
    title: 'Your changes to the poll were not saved',
    // What `onWrite` gets outlives the dialog.
    words: onWrite ? '' : written.filter((text) => text && !known.includes(text)).join('\n'),
    outcome: outcome.current,
  });
  // `submit` goes on after an await with the values of the render in which it was pressed. Through
  // this ref it reads those of the latest one, with whatever `renew` has brought.
  const newest = useRef<PollContent>(poll);
  useLayoutEffect(() => {
    newest.current = { question: question.trim(), allowAdd, options };
  });
  const complete = question.trim() !== '' && options.length >= MIN_POLL_OPTIONS;
  const canAdd = fields.length < MAX_POLL_OPTIONS;

  const add = () => {
    const added = emptyField();
    setFields([...fields, added]);
    // Marks the one field that takes the focus when it appears; those from the start or from a
    // merge do not.
    setAddedKey(added.key);
  };

  const submit = async () => {
    setBusy(true);
    setError(undefined);
    try {
      // All options are sent, also those that others have added while the line was lost.
      const news = renew?.();
      // When this rejects, the catch below shows the error and nothing has been sent.
      if (news) await news;
      await onSubmit(newest.current);
      close();
    } catch (reason) {
      setError(failureText(reason, 'The poll could not be saved. Try again.'));
      // Reset after a failure alone. After a success the form stays locked while it closes, so it
      // can't be sent twice.
      setBusy(false);
    }
  };

  return (
    <Dialog
      title={title}
      note={note}
      mark="poll-modal-backdrop"
      closeLabel="Close"
      busy={busy}
      unsaved={unsaved || isChanged}
      initialFocus={questionField}
      onClose={close}
    >
      <fieldset className={cx('stack', styles.form)} disabled={busy}>
        <Field
          ref={questionField}
          label="Question"
          value={question}
          maxLength={MAX_QUESTION_LENGTH}
          autoComplete="off"
          onChange={(event) => setQuestion(event.target.value)}
        />
        <div className={styles.options}>
          {fields.map(({ key, text }, index) => (
            <span className="input" key={key}>
              <input
                ref={key === addedKey ? focusOnce : undefined}
                value={text}
                maxLength={MAX_OPTION_LENGTH}
                placeholder={`Option ${index + 1}`}
                aria-label={`Option ${index + 1}`}
                autoComplete="off"
                onChange={(event) =>
                  setFields(
                    fields.map((one) => (one.key === key ? { ...one, text: event.target.value } : one)),
                  )
                }
                onKeyDown={(event) => {
                  const isLast = index === fields.length - 1;
                  // Enter adds a field only from the last one, when that has text and there is
                  // room for another. Otherwise the key keeps its usual effect, as when it
                  // confirms a word in an input method.
                  if (event.key !== 'Enter' || isComposingText(event) || !isLast || !text.trim() || !canAdd)
                    return;
                  event.preventDefault();
                  add();
                }}
              />
              {fields.length > MIN_POLL_OPTIONS && (
                <IconButton
                  size="s"
                  label="Remove option"
                  icon={<X className="s" />}
                  onClick={() => setFields(fields.filter((one) => one.key !== key))}
                />
              )}
            </span>
          ))}
          {canAdd && (
            <button type="button" className={cx('textlink accent', styles.add)} onClick={add}>
              <Plus className="s" aria-hidden />
              Add option
            </button>
          )}
        </div>
        {children}
        <SwitchLine label="Anyone can add options" on={allowAdd} onChange={setAllowAdd}>
          <span className={cx('grow', styles.label)}>Anyone can add options</span>
        </SwitchLine>
        {error && <ErrorNote>{error}</ErrorNote>}
      </fieldset>
      <DialogActions>
        <Button variant="quiet" disabled={busy} onClick={close}>
          Cancel
        </Button>
        <Button
          variant="primary"
          disabled={!complete}
          busy={busy}
          onClick={() => {
            // `submit` runs up to its first await before this is assigned, but the render that its
            // `setBusy` asks for comes after the handler, and so passes the new promise to
            // `useLastWordsInWindow`.
            outcome.current = submit();
          }}
        >
          {submitLabel}
        </Button>
      </DialogActions>
    </Dialog>
  );
}

/** A stable function, so that React calls it only when the field appears. */
const focusOnce = (input: HTMLInputElement | null) => input?.focus();
