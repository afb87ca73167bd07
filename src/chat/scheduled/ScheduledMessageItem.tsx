import { Clock, TriangleAlert } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { placeTarget } from '@/chat/composer/tellElsewhere';
import { isComposingText } from '@/chat/messages/isComposingText';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { showOnPage } from '@/core/notifications/pageNotices';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import type { ScheduledMessage, ScheduleTarget } from '@/core/wire/messages';
import { MAX_MESSAGE_LENGTH } from '@/core/wire/messages';
import styles from './ScheduledMessageItem.module.css';
import { scheduledEdits } from './scheduledEdits';
import { formatScheduledTime } from './scheduleTimes';

const NAME_LENGTH = 40;

interface ScheduledMessageItemProps {
  target: ScheduleTarget;
  item: ScheduledMessage;
  /** Done once the item is the newest. */
  onChanged: () => Promise<void>;
  onTakeBack?: (content: string) => void;
  onEditing?: (editing: boolean) => void;
  onEdited?: () => void;
}

export function ScheduledMessageItem(props: ScheduledMessageItemProps) {
  const { target, item, onChanged, onTakeBack, onEditing, onEdited } = props;
  const [kept] = useState(() => scheduledEdits.in(target).find(({ message }) => message.id === item.id));
  const [draft, setDraft] = useState(kept?.text ?? null);
  /** What it says as far as whoever changes it knows. */
  const known = useRef(kept?.message.content);
  const [saving, setSaving] = useState(false);
  const [removing, setRemoving] = useState(false);
  const [error, setError] = useState<string>();
  const isTaken = useRef(false);
  const isOpen = useIsOpen();
  const time = formatScheduledTime(item.sendAt);
  const name = item.content.slice(0, NAME_LENGTH);

  const write = (text: string | null) => {
    setDraft(text);
    scheduledEdits.set(target, item, text === null || text === item.content ? '' : text);
  };
  const edit = (text: string | null) => {
    known.current = item.content;
    write(text);
    setError(undefined);
    onEditing?.(text !== null);
  };
  useEffect(() => {
    if (draft !== null) onEditing?.(true);
  }, []);

  /** It will be posted as it is, and whoever has gone elsewhere can't see it here. */
  const tellElsewhere = (title: string, body: string) =>
    isOpen() || showOnPage({ title, body, target: placeTarget(target) });

  const save = async () => {
    // Enter pressed twice would also answer what the first press is about to ask.
    if (saving) return;
    const text = draft?.trim();
    if (!text) return setError('Write something, or cancel the message.');
    setSaving(true);
    try {
      const now = (await api.scheduled(target)).find(({ id }) => id === item.id);
      if (!now && onTakeBack) {
        // Posted in the middle of the change, which can still be sent after it.
        edit(null);
        onTakeBack(text);
        onChanged();
        return tellElsewhere(
          'Your scheduled message was sent unchanged',
          'The change is in the message field.',
        );
      }
      if (now && now.content !== known.current && now.content !== text) {
        known.current = now.content;
        onChanged();
        throw new Error('It has been changed elsewhere. Save again to replace that, or cancel to see it.');
      }
      await api.editScheduled(item.id, text);
      // Whoever has left meanwhile and comes back has nothing more to save.
      scheduledEdits.set(target, item, '');
      // Changed again before that, it would begin with the old words, and seem to be changed elsewhere.
      await onChanged();
      edit(null);
    } catch (reason) {
      const text = failureText(reason, 'Could not save the change. Try again.');
      setError(text);
      tellElsewhere('Your scheduled message was not changed', text);
    } finally {
      setSaving(false);
    }
  };

  // A message that could not be removed is still there after the reload.
  const remove = () => {
    setRemoving(true);
    setError(undefined);
    return api
      .unschedule(item.id)
      .catch((reason) => {
        const text = failureText(reason, 'Could not remove the message. Try again.');
        setRemoving(false);
        setError(text);
        tellElsewhere('Your scheduled message was not removed', text);
      })
      .then(onChanged);
  };

  const takeBack = () => {
    // Pressed again where it could not be removed, it is in the composer already.
    if (!isTaken.current) onTakeBack?.(item.content);
    isTaken.current = true;
    void remove();
  };

  if (draft !== null) {
    return (
      // By that, `returnToEdit` finds the way back here.
      <div className={styles.item} data-mid={`scheduled ${item.id}`}>
        <Clock className="s" aria-hidden />
        <EditField
          label={`Edit scheduled message for ${time}`}
          text={draft}
          isNew={draft === item.content}
          saving={saving}
          onChange={write}
          onSave={save}
          onCancel={() => edit(null)}
          onGone={onEdited}
        />
        <Button size="s" variant="primary" busy={saving} onClick={save}>
          Save
        </Button>
        <Button size="s" variant="quiet" disabled={saving} onClick={() => edit(null)}>
          Cancel
        </Button>
        {error && <ItemError text={error} />}
      </div>
    );
  }
  return (
    <div className={cx(styles.item, item.error && styles.failed)}>
      {item.error ? <TriangleAlert className="s" aria-hidden /> : <Clock className="s" aria-hidden />}
      <span className="cut grow" title={item.content} role={item.error ? 'alert' : undefined}>
        {item.error ? `Not sent: ${item.error}` : `Scheduled for ${time}:`} “{item.content}”
      </span>
      {!item.error && (
        <Button
          size="s"
          variant="quiet"
          aria-label={`Edit scheduled message: ${name}`}
          disabled={removing}
          onClick={() => edit(item.content)}
        >
          Edit
        </Button>
      )}
      {item.error && onTakeBack && (
        <Button size="s" busy={removing} onClick={takeBack}>
          Take text back
        </Button>
      )}
      <Button
        size="s"
        variant="quiet"
        aria-label={`Cancel scheduled message: ${name}`}
        busy={removing}
        onClick={remove}
      >
        Cancel
      </Button>
      {error && <ItemError text={error} />}
    </div>
  );
}

const ItemError = ({ text }: { text: string }) => (
  <small className={styles.error} role="alert">
    {text}
  </small>
);

interface EditFieldProps {
  label: string;
  text: string;
  /** It was asked for just now, and not come back to. */
  isNew: boolean;
  /** What is typed meanwhile would be lost with the field, and the change can't be taken back by Escape. */
  saving: boolean;
  onChange: (text: string) => void;
  onSave: () => void;
  onCancel: () => void;
  onGone?: () => void;
}

function EditField({ label, text, isNew, saving, onChange, onSave, onCancel, onGone }: EditFieldProps) {
  const field = useRef<HTMLTextAreaElement>(null);
  useEffect(() => {
    field.current?.setSelectionRange(MAX_MESSAGE_LENGTH, MAX_MESSAGE_LENGTH);
    if (isNew) field.current?.focus();
  }, []);
  useEffect(() => onGone, []);
  return (
    <span className="input tall grow">
      <textarea
        ref={field}
        rows={1}
        value={text}
        readOnly={saving}
        maxLength={MAX_MESSAGE_LENGTH}
        aria-label={label}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={(event) => {
          if (isComposingText(event)) return;
          if (event.key === 'Enter' && !event.shiftKey) onSave();
          else if (event.key === 'Escape') saving || onCancel();
          else return;
          event.preventDefault();
          event.stopPropagation();
        }}
      />
    </span>
  );
}
