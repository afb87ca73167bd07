/*
 * Edits the mood and the "right now" line and hands the theme song on to ThemeSongFields. The
 * edited record belongs to the parent: each control copies it, replaces its own field and passes
 * the whole through onChange, and the new value comes back as a prop. The only state kept here is
 * whether the emoji picker is open.
 */
import { Smile } from 'lucide-react';
import { useRef, useState } from 'react';
import { ReactionPicker } from '@/core/pickers/ReactionPicker';
import { cx } from '@/core/ui/cx';
import { Segmented } from '@/core/ui/Segmented';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { MoodIcon } from '../MoodIcon';
import { isNamedMood, MOODS } from '../moods';
import { NOW_TYPES } from '../profile/nowLine';
import type { EditableExtras } from '../profile/profileExtras';
import { PickGroup } from './PickGroup';
import styles from './ProfileCustomizationFields.module.css';
import { ThemeSongFields } from './ThemeSongFields';

/**
 * Counted in UTF-16 units by both the input's maxLength and the counter next to it, so the two
 * agree. An emoji such as 😊 takes 2 of the 80.
 */
const NOW_TEXT_MAX = 80;

interface ProfileCustomizationFieldsProps {
  value: EditableExtras;
  /** Receives the whole new record. */
  onChange: (value: EditableExtras) => void;
}

/** What someone says about the moment: mood, the "right now" line and the theme song. */
export function ProfileCustomizationFields({ value, onChange }: ProfileCustomizationFieldsProps) {
  // Needed for the placeholder alone. A type that is not in the list gives undefined, and the
  // input then has no placeholder.
  const nowType = NOW_TYPES.find(({ key }) => key === value.nowType);
  return (
    <>
      <SettingsCard title="Mood" hint="A little animated emoji next to your name">
        <MoodPicker mood={value.mood} onChange={(mood) => onChange({ ...value, mood })} />
      </SettingsCard>
      <SettingsCard title="Right now" hint="Shown on your card and on your friends' Home">
        <Segmented
          label="Status type"
          className={styles.types}
          fill
          options={NOW_TYPES.map(({ key, icon, verb }) => ({
            value: key,
            label: (
              <>
                <span aria-hidden>{icon}</span> {verb.replace(' to', '')}
              </>
            ),
          }))}
          value={value.nowType}
          onChange={(type) => onChange({ ...value, nowType: type })}
        />
        <span className="input">
          <input
            aria-label="What you are reading, playing or watching"
            placeholder={nowType?.placeholder}
            maxLength={NOW_TEXT_MAX}
            value={value.nowText}
            onChange={(event) => onChange({ ...value, nowText: event.target.value })}
          />
          <small className={cx('num', styles.count)}>
            {value.nowText.length}/{NOW_TEXT_MAX}
          </small>
        </span>
      </SettingsCard>
      <ThemeSongFields value={value} onChange={onChange} />
    </>
  );
}

interface MoodPickerProps {
  /**
   * Null for no mood, a key of MOODS, or an emoji stored as it is.
   */
  mood: string | null;
  onChange: (mood: string | null) => void;
}

/**
 * Offers the named moods as a group and any other emoji through a picker, both writing to the same
 * field. Picking the current mood again passes on null, just as "None" does.
 */
function MoodPicker({ mood, onChange }: MoodPickerProps) {
  // Null has to be ruled out first, since isNamedMood(null) is false too and would light the emoji
  // button together with "None". So 'cozy' and null give false, while '🔥' gives true: no option of
  // the group matches then, and the button alone is lit.
  const ownEmoji = mood !== null && !isNamedMood(mood);
  // Measured while the picker is drawn, to place it at the button. The picker opens by a press on
  // this button, so the ref is set by then.
  const button = useRef<HTMLButtonElement>(null);
  const [choosing, setChoosing] = useState(false);

  return (
    <div className={styles.moods}>
      <PickGroup<string | null>
        label="Mood"
        options={[
          { value: null, content: 'None', className: 'chip' },
          ...MOODS.map(({ key, label }) => ({
            value: key,
            className: 'chip',
            content: (
              <>
                <MoodIcon mood={key} />
                {label}
              </>
            ),
          })),
        ]}
        value={mood}
        onPick={(key) => onChange(key === mood ? null : key)}
      />
      <button
        ref={button}
        type="button"
        className={cx('chip', ownEmoji && 'on')}
        aria-label="Choose mood emoji"
        aria-expanded={choosing}
        onClick={() => setChoosing(!choosing)}
      >
        {ownEmoji ? <MoodIcon mood={mood} /> : <Smile className="s" aria-hidden />}
        Choose emoji
      </button>
      {choosing && (
        <ReactionPicker
          anchor={button.current?.getBoundingClientRect()}
          onPick={(emoji) => {
            onChange(emoji);
            setChoosing(false);
          }}
          onClose={() => setChoosing(false)}
        />
      )}
    </div>
  );
}
