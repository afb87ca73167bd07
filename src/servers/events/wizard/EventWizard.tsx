import { Check } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useLastWords } from '@/core/notifications/useLastWords';
import { useServersStore } from '@/core/servers/serversStore';
import { ownChanges } from '@/core/state/ownChanges';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { useKeptText } from '@/core/state/useKeptText';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { type Action, useAction } from '@/core/ui/hooks/useAction';
import { useMinute } from '@/core/ui/hooks/useMinute';
import { WindowBody, WindowDialog, WindowFoot } from '@/core/ui/window/WindowDialog';
import type { EventPlan, ServerEvent } from '@/core/wire/events';
import { useEventsStore } from '../eventsStore';
import { AboutStep } from './AboutStep';
import styles from './EventWizard.module.css';
import { draftOf, type EventDraft, PROBLEMS, planOf, type VoiceChannel } from './eventDraft';
import { ReviewStep } from './ReviewStep';
import { WhereStep } from './WhereStep';

const STEPS = [
  { name: 'Location', Content: WhereStep },
  { name: 'Event Info', Content: AboutStep },
  { name: 'Review', Content: ReviewStep },
] as const;
const LAST_STEP = STEPS.length - 1;

export interface StepProps {
  draft: EventDraft;
  voiceChannels: VoiceChannel[];
  edit: (fields: Partial<EventDraft>) => void;
  /** The cover's upload, which goes on while other steps are shown. */
  upload: Action;
}

/** What outlives the page. */
interface Kept extends Partial<EventDraft> {
  /** The event to which these changes were made; others may have changed it since. */
  before?: ServerEvent;
}

interface EventWizardProps {
  serverId: string;
  /** The event to edit; a new one without it. */
  event?: ServerEvent;
  voiceChannels: VoiceChannel[];
  onClose: () => void;
  onSaved: (event: ServerEvent) => void;
}

/** Plans an event in three steps. */
export function EventWizard({ serverId, event, voiceChannels, ...props }: EventWizardProps) {
  const [first] = useState(() => draftOf(event, voiceChannels));
  const [kept, keep] = useKeptText(event ? `event ${event.id}` : `new event ${serverId}`);
  const [{ before = event, ...edits }] = useState<Kept>(() => JSON.parse(kept || '{}'));
  const [draft, setDraft] = useState<EventDraft>(() => (kept ? { ...first, ...edits } : first));
  /** As it was when the person began to change it, or was told that others have. */
  const known = useRef(before);
  useEffect(() => {
    // Others may change the rest of an event until somebody goes on with it.
    const changes = event ? ownChanges(draft, first) : draft;
    if (draft !== first) keep(JSON.stringify({ ...changes, before: known.current }));
  }, [event, draft, first, keep]);
  useLastWords({
    title: 'Your event can’t be saved any more',
    words: draft === first ? '' : `${draft.name}\n${draft.description}`.trim(),
    isLost: () => !useServersStore.getState().servers.some(({ id }) => id === serverId),
  });
  const [step, setStep] = useState(0);
  const { busy, error, setError, run } = useAction();
  const upload = useAction();
  // The start may pass while the last step is on screen.
  useMinute();

  const problem = PROBLEMS[step]?.(draft, voiceChannels) ?? null;
  // An event must not lose its cover unnoticed, so the last look tells of an upload that failed meanwhile.
  const shownError = step === LAST_STEP ? problem || error || upload.error : error;
  const { Content } = STEPS[step] ?? STEPS[0];

  function onClose() {
    keep('');
    props.onClose();
  }
  function onSaved(saved: ServerEvent) {
    keep('');
    props.onSaved(saved);
  }

  function goTo(next: number) {
    setError(null);
    setStep(next);
  }

  function changesIn(plan: EventPlan) {
    const before = { ...planOf(first, voiceChannels), channelId: first.channelId || null };
    return ownChanges(plan, before, ['locationType', 'channelId', 'externalLocation']);
  }

  function proceed() {
    // Time has passed since the last look, and a channel chosen earlier may be gone.
    const from = step < LAST_STEP ? step : 0;
    const found = PROBLEMS.slice(from, step + 1).map((check) => check(draft, voiceChannels));
    const wrong = found.findIndex(Boolean);
    if (wrong >= 0) {
      // To where it can be put right.
      setStep(from + wrong);
      setError(found[wrong] ?? null);
    } else if (step < LAST_STEP) goTo(step + 1);
    else {
      const plan = planOf(draft, voiceChannels);
      const changes = changesIn(plan);
      const check = (now: ServerEvent) => {
        const before = known.current ?? now;
        known.current = now;
        refuseOvertaken<EventPlan>(changes, before, now);
      };
      const { create, update } = useEventsStore.getState();
      void run(
        async () => onSaved(await (event ? update(event.id, changes, check) : create(serverId, plan))),
        'Something went wrong.',
      );
    }
  }

  const saveLabel = event ? 'Save Event' : 'Create Event';
  return (
    <WindowDialog
      title={event ? 'Edit event' : 'Create event'}
      mark="ev-overlay"
      widthPx={560}
      busy={busy}
      unsaved={
        // Its cover may be the only change, and still on its way.
        upload.busy ||
        Object.entries(draft).some(([field, value]) => value !== first[field as keyof EventDraft])
      }
      onClose={onClose}
    >
      <form
        className={styles.wizard}
        noValidate
        onSubmit={(submit) => {
          submit.preventDefault();
          submit.stopPropagation();
          proceed();
        }}
      >
        <ol className={styles.steps}>
          {STEPS.map(({ name }, index) => (
            <li
              key={name}
              className={cx(index === step && styles.current, index < step && styles.done)}
              aria-current={index === step ? 'step' : undefined}
            >
              <i>{index < step ? <Check className="s" aria-hidden /> : index + 1}</i>
              {name}
            </li>
          ))}
        </ol>
        <WindowBody className={styles.body}>
          <Content
            draft={draft}
            voiceChannels={voiceChannels}
            upload={upload}
            edit={(fields) => setDraft((last) => ({ ...last, ...fields }))}
          />
          {shownError && (
            <ErrorNote
              className={styles.error}
              onRetry={shownError === upload.error ? upload.retry : undefined}
            >
              {shownError}
            </ErrorNote>
          )}
        </WindowBody>
        <WindowFoot>
          {step > 0 && (
            <Button variant="quiet" disabled={busy} onClick={() => goTo(step - 1)}>
              Back
            </Button>
          )}
          <span className="grow" />
          <Button variant="quiet" disabled={busy} onClick={onClose}>
            Cancel
          </Button>
          <Button variant="primary" type="submit" disabled={busy || (upload.busy && step === LAST_STEP)}>
            {step < LAST_STEP ? 'Next' : busy ? 'Saving…' : saveLabel}
          </Button>
        </WindowFoot>
      </form>
    </WindowDialog>
  );
}
