/*
 * Asks where the event takes place and, depending on the answer, for a voice channel or a written
 * location. It holds no state: what is shown comes from `draft`, and each choice or keystroke goes
 * back through `edit` as a partial change that the wizard merges.
 */
import { Check, type LucideIcon, MapPin, Volume2 } from 'lucide-react';
import { cx } from '@/core/ui/cx';
import { Field } from '@/core/ui/Field';
import type { EventPlan } from '@/core/wire/events';
import type { StepProps } from './EventWizard';
import styles from './EventWizard.module.css';
import { channelOf } from './eventDraft';
import { RequiredLabel } from './RequiredLabel';

/**
 * `type` goes into the draft as it is, while `name` is also the radio's `aria-label`, which keeps
 * the hint out of its accessible name.
 */
const PLACES: { type: EventPlan['locationType']; name: string; hint: string; Icon: LucideIcon }[] = [
  {
    type: 'Voice',
    name: 'Voice Channel',
    hint: 'Hang out with voice, video, Screen Share and Go Live.',
    Icon: Volume2,
  },
  {
    type: 'External',
    name: 'Somewhere Else',
    hint: 'Text channel, external link or in-person location.',
    Icon: MapPin,
  },
];

/**
 * Changing the place edits `locationType` alone. The channel and the written location both stay in
 * the draft, so switching back finds them again; `planOf` drops the one that doesn't apply.
 */
export function WhereStep({ draft, voiceChannels, edit }: StepProps) {
  return (
    <>
      <h2>Where is your event?</h2>
      <p className={styles.lead}>So no one gets lost on where to go.</p>
      <div className={styles.picks} role="radiogroup" aria-label="Where is your event?">
        {PLACES.map(({ type, name, hint, Icon }) => (
          <label key={type} className={cx(styles.pick, draft.locationType === type && styles.chosen)}>
            <Icon aria-hidden />
            <span>
              <b>{name}</b>
              <small>{hint}</small>
            </span>
            <input
              type="radio"
              name="place"
              aria-label={name}
              checked={draft.locationType === type}
              onChange={() => edit({ locationType: type })}
            />
          </label>
        ))}
      </div>
      {draft.locationType === 'Voice' ? (
        <ChannelChoice draft={draft} voiceChannels={voiceChannels} edit={edit} />
      ) : (
        <Field
          label={<RequiredLabel>Enter a location</RequiredLabel>}
          maxLength={256}
          autoComplete="off"
          placeholder="Add a location, link or something."
          value={draft.externalLocation}
          onChange={({ target }) => edit({ externalLocation: target.value })}
        />
      )}
    </>
  );
}

/**
 * Offers the channels as they are now, or a note when there are none, in which case this step can
 * only be left by picking the other place.
 */
function ChannelChoice({ draft, voiceChannels, edit }: Omit<StepProps, 'upload'>) {
  // Looked up in the current list rather than taken from the draft: with 'attic' chosen and only
  // 'cellar' left this is undefined, and no radio is checked.
  const chosen = channelOf(draft, voiceChannels);
  return (
    <div className="field">
      <span>
        <RequiredLabel>Select a channel</RequiredLabel>
      </span>
      {voiceChannels.length === 0 ? (
        <p className="note">
          This server has no voice channels yet. Create one first, or pick “Somewhere Else”.
        </p>
      ) : (
        <div className={styles.channels} role="radiogroup" aria-label="Select a channel">
          {voiceChannels.map(({ id, name }) => (
            <label key={id} className={cx('ch', id === chosen?.id && styles.chosen)}>
              <Volume2 aria-hidden />
              <span className="cut grow">{name}</span>
              <input
                type="radio"
                name="channel"
                className="sr"
                checked={id === chosen?.id}
                onChange={() => edit({ channelId: id })}
              />
              <Check className="s" aria-hidden />
            </label>
          ))}
        </div>
      )}
    </div>
  );
}
