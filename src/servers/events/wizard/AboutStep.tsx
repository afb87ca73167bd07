/*
 * Renders the wizard step for an event's topic, start, frequency, description and cover. It holds
 * no copy of the draft: each field shows a value from `draft` and reports a change through `edit`
 * as a patch with just that key. The cover takes a longer way: a chosen file goes to the crop
 * window, the cropped image is uploaded, and only the resulting url enters the draft. The upload's
 * progress, error and retry come in from outside as `upload`; the file being cropped is the one
 * thing kept here.
 */
import { ImagePlus, X } from 'lucide-react';
import { useEffect, useId, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { CROP_PRESETS } from '@/core/crop/cropPresets';
import { ImageCropDialog } from '@/core/crop/ImageCropDialog';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field, TextArea } from '@/core/ui/Field';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { IconButton } from '@/core/ui/IconButton';
import { mediaUrl } from '@/core/ui/mediaUrl';
import { SelectBox } from '@/core/ui/SelectBox';
import { HALF_HOUR_OPTIONS, timeOption } from '../eventTimes';
import type { StepProps } from './EventWizard';
import styles from './EventWizard.module.css';
import { FREQUENCIES } from './eventDraft';
import { RequiredLabel } from './RequiredLabel';

/** The choices of a day; an event that starts at another time keeps it until one of them is chosen. */
function startTimes(time: string): (readonly [string, string])[] {
  // An empty time counts as listed, because there is nothing to keep and no label could be made
  // from it.
  const isListed = !time || HALF_HOUR_OPTIONS.some(({ value }) => value === time);
  // A time such as 19:45 is added to a copy, since the half hours are shared by the whole module.
  const options = isListed ? HALF_HOUR_OPTIONS : [...HALF_HOUR_OPTIONS, timeOption(time)];
  // Sorting moves the added time from the end to its place: 19:45 lands between 19:30 and 20:00.
  // Comparing text is enough because hours and minutes have two digits each. `map` has already
  // made a new array, so sorting in place leaves the shared one alone.
  return options
    .map(({ value, label }) => [value, label] as const)
    .sort(([one], [other]) => one.localeCompare(other));
}

export function AboutStep({ draft, edit, upload }: StepProps) {
  // Prefix for the ids that tie the two select boxes to their labels, unique to each mounted step.
  const id = useId();
  // Wraps the topic field so that its input can be found from outside `Field`.
  const topic = useRef<HTMLDivElement>(null);
  // Runs on mount only. Without the empty list, each keystroke's render would pull the focus back
  // to the topic from the other fields.
  useEffect(() => topic.current?.querySelector('input')?.focus(), []);

  return (
    <>
      <h2>What's your event about?</h2>
      <p className={styles.lead}>Fill out the details of your event.</p>
      <div className="stack">
        <div ref={topic}>
          <Field
            label={<RequiredLabel>Event Topic</RequiredLabel>}
            maxLength={100}
            autoComplete="off"
            placeholder="What's your event?"
            value={draft.name}
            onChange={({ target }) => edit({ name: target.value })}
          />
        </div>
        <div className={styles.three}>
          <Field
            label={<RequiredLabel>Start Date</RequiredLabel>}
            type="date"
            // Without it, years take six digits: one too many would put the event off for good.
            max="9999-12-31"
            value={draft.date}
            onChange={({ target }) => edit({ date: target.value })}
          />
          <div className="field">
            <label htmlFor={`${id}-time`}>
              <RequiredLabel>Start Time</RequiredLabel>
            </label>
            <SelectBox
              id={`${id}-time`}
              options={startTimes(draft.time)}
              value={draft.time}
              onChange={(time) => edit({ time })}
            />
          </div>
          <div className="field">
            <label htmlFor={`${id}-frequency`}>
              <RequiredLabel>Event Frequency</RequiredLabel>
            </label>
            <SelectBox
              id={`${id}-frequency`}
              options={FREQUENCIES}
              value={draft.frequency}
              onChange={(frequency) => edit({ frequency })}
            />
          </div>
        </div>
        <TextArea
          label="Description"
          maxLength={1000}
          placeholder="Tell people a little more about your event. New lines and links are supported."
          value={draft.description}
          onChange={({ target }) => edit({ description: target.value })}
        />
        <CoverChoice
          url={draft.coverImageUrl}
          upload={upload}
          onChange={(coverImageUrl) => edit({ coverImageUrl })}
        />
      </div>
    </>
  );
}

interface CoverChoiceProps extends Pick<StepProps, 'upload'> {
  /**
   * Null while there is no cover; the remove button passes null to `onChange` as well.
   */
  url: string | null;
  onChange: (url: string | null) => void;
}

function CoverChoice({ url, upload: { busy, error, run, retry }, onChange }: CoverChoiceProps) {
  // Set from the choice of a file until its crop is confirmed or cancelled; the crop window is
  // open for just that long.
  const [file, setFile] = useState<File>();
  const chooser = useFileChooser('image/*', setFile);
  return (
    <div className="field">
      <span>Cover Image</span>
      <div className={styles.cover}>
        {url && (
          <span className={styles.picture}>
            <img src={mediaUrl(url)} alt="Cover" />
            <IconButton label="Remove" size="s" icon={<X className="s" />} onClick={() => onChange(null)} />
          </span>
        )}
        <div>
          {chooser.input}
          {/* Not switched off: it gets the focus back from the picture's window just as the upload begins. */}
          <Button aria-disabled={busy} onClick={() => busy || chooser.open()}>
            <ImagePlus className="s" aria-hidden />
            {busy ? 'Uploading…' : url ? 'Change Cover Image' : 'Upload Cover Image'}
          </Button>
          <small>We recommend an image that’s at least 800px wide and 320px tall.</small>
        </div>
      </div>
      {error && (
        <ErrorNote className={styles.error} onRetry={retry}>
          {error}
        </ErrorNote>
      )}
      {file && (
        <ImageCropDialog
          {...CROP_PRESETS.eventCover}
          file={file}
          onCancel={() => setFile(undefined)}
          onConfirm={(cropped) => {
            // Closes the crop window before the upload starts. The upload needs only `cropped`, so
            // the chosen file can go.
            setFile(undefined);
            // `onChange` runs inside the upload, after the url has arrived, so a failed upload
            // leaves the earlier cover in the draft.
            void run(
              async () => onChange((await api.upload(cropped)).url),
              () => 'Cover image upload failed.',
            );
          }}
        />
      )}
    </div>
  );
}
