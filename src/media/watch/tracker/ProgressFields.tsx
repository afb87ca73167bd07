/*
 * Shows the fields for status, rating, genres, notes and, for series entered by hand, the last
 * season and episode. Values come from `entry` and each edit leaves at once as a partial change
 * through `onChange`, so the parent holds the draft. The one thing kept here is the genre text as
 * typed, because the entry holds genres as a list of names. An entry without a `tmdbId` counts as
 * entered by hand, and only such an entry gets genre and episode fields.
 */
import { useId, useState } from 'react';
import { Field, TextArea } from '@/core/ui/Field';
import { SelectBox } from '@/core/ui/SelectBox';
import type { BodyOf } from '@/core/wire/endpoints';
import type { WatchEntry } from '@/core/wire/watch';
import { splitGenres, WATCH_STATUSES } from '../watchTerms';
import styles from './ProgressFields.module.css';

/**
 * Ten genres of 50 characters with nine commas between them: 10 × 50 + 9 = 509.
 */
const MAX_GENRES_LENGTH = 509;
/**
 * 0 exists in this list alone. An entry without a rating holds null, and the select box below
 * translates both ways.
 */
const RATINGS = [
  [0, 'Not rated'],
  ...Array.from({ length: 10 }, (_, index) => [index + 1, `${index + 1}/10`] as const),
] as const;

interface ProgressFieldsProps {
  entry: WatchEntry;
  onChange: (change: Partial<Pick<WatchEntry, keyof BodyOf<'updateWatchEntry'>>>) => void;
}

/** What a person says of a title themselves. */
export function ProgressFields({ entry, onChange }: ProgressFieldsProps) {
  const { kind, tmdbId, status, rating, notes } = entry;
  const [statusId, ratingId] = [useId(), useId()];
  // As typed: turned into names and back, a comma could neither be typed nor deleted. Another device may change them.
  const [typed, setTyped] = useState('');
  const names = entry.genres?.join(', ') ?? '';
  // Typed text is shown as long as it means the same names as the entry. "Horror, " still means
  // Horror, so the comma stays; if another device adds a genre, the two differ and the entry's
  // names are shown.
  const genres = splitGenres(typed).join(', ') === names ? typed : names;
  const isManual = tmdbId === null;

  // 0 is shown as an empty field with a placeholder, so that nobody has to delete it before
  // typing. An emptied field goes back to the entry as 0.
  const number = (field: 'season' | 'episode', label: string, max: number) => (
    <Field
      label={label}
      type="number"
      min={0}
      max={max}
      value={entry[field] || ''}
      placeholder="0"
      onChange={(event) => onChange({ [field]: Number(event.target.value) || 0 })}
    />
  );

  return (
    <fieldset className={styles.fields}>
      <div className="field">
        <label htmlFor={statusId}>Status</label>
        <SelectBox
          id={statusId}
          options={WATCH_STATUSES}
          value={status}
          onChange={(chosen) => onChange({ status: chosen })}
        />
        {kind === 'tv' && !isManual && (
          <small>
            Changing episodes starts Watching, not whole-show Watched. Choose Watched when you consider the
            show finished.
          </small>
        )}
      </div>
      <div className="field">
        <label htmlFor={ratingId}>Personal rating</label>
        <SelectBox
          id={ratingId}
          options={RATINGS}
          value={rating ?? 0}
          onChange={(chosen) => onChange({ rating: chosen || null })}
        />
      </div>
      {isManual && kind === 'tv' && (
        <>
          {number('season', 'Last watched season', 1000)}
          {number('episode', 'Last watched episode', 10_000)}
        </>
      )}
      {isManual && (
        <Field
          className={styles.whole}
          label="Genres (comma-separated)"
          hint="Up to 10 genres, 50 characters each. Leave empty for Uncategorized."
          maxLength={MAX_GENRES_LENGTH}
          value={genres}
          onChange={(event) => {
            // Both are set in one event, so the next render finds text and names in agreement.
            // Without the first, a comma at the end would vanish as it was typed.
            setTyped(event.target.value);
            onChange({ genres: splitGenres(event.target.value) });
          }}
        />
      )}
      <TextArea
        className={styles.whole}
        label="Private notes"
        maxLength={1000}
        value={notes}
        onChange={(event) => onChange({ notes: event.target.value })}
      />
    </fieldset>
  );
}
