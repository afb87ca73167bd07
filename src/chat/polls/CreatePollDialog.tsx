import { useId, useState } from 'react';
import { type Sending, sendingNow } from '@/core/messages/assuredDelivery';
import { store } from '@/core/state/keptTexts';
import { Chip } from '@/core/ui/Chip';
import { cx } from '@/core/ui/cx';
import styles from './CreatePollDialog.module.css';
import { type PollContent, PollDialog } from './PollDialog';

const POLL_DURATIONS: readonly { label: string; minutes: number | null }[] = [
  { label: 'No limit', minutes: null },
  { label: '1 hour', minutes: 60 },
  { label: '6 hours', minutes: 360 },
  { label: '12 hours', minutes: 720 },
  { label: '1 day', minutes: 1440 },
  { label: '3 days', minutes: 4320 },
  { label: '1 week', minutes: 10_080 },
];

export interface NewPoll extends PollContent {
  minutes: number | null;
  /** Once it has been sent; it may have arrived although the page was reloaded before the answer came. */
  sending?: Sending;
}
const NEW_POLL: NewPoll = { question: '', allowAdd: false, options: [], minutes: null };

export interface CreatePollDialogProps {
  /** A channel's name, or a person's after an at sign. */
  channelName: string;
  /** Outlives the dialog where that goes with its view, as when a call ends beside which it stood. */
  written: { current: NewPoll | null };
  /** The dialog stays open with the error when this rejects. */
  onCreate: (
    question: string,
    options: string[],
    allowAdd: boolean,
    durationMinutes: number | null,
  ) => Promise<void>;
  onClose: () => void;
}

export function CreatePollDialog({ channelName, written, onCreate, onClose }: CreatePollDialogProps) {
  const lengthId = useId();
  const [begun] = useState(written.current ?? NEW_POLL);
  const [minutes, setMinutes] = useState(begun.minutes);

  return (
    <PollDialog
      title="Create a poll"
      note={`Posting to ${channelName.startsWith('@') ? '' : '#'}${channelName}`}
      submitLabel="Create poll"
      poll={begun}
      unsaved={begun.question !== '' || begun.options.length > 0 || minutes !== NEW_POLL.minutes}
      onWrite={(content) => {
        written.current = { ...written.current, ...content, minutes };
      }}
      onSubmit={({ question, options, allowAdd }) => {
        if (written.current) written.current.sending = sendingNow();
        return onCreate(
          question,
          options.map(({ text }) => text),
          allowAdd,
          minutes,
        );
      }}
      onClose={() => {
        written.current = null;
        // A copy of this tab, or the page after a crash, would offer it once more.
        store();
        onClose();
      }}
    >
      <fieldset className={cx('field', styles.length)} aria-labelledby={lengthId}>
        <span id={lengthId}>Poll length</span>
        <div className="wrap">
          {POLL_DURATIONS.map((duration) => (
            <Chip
              key={duration.label}
              on={duration.minutes === minutes}
              onClick={() => setMinutes(duration.minutes)}
            >
              {duration.label}
            </Chip>
          ))}
        </div>
      </fieldset>
    </PollDialog>
  );
}
