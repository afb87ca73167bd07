/*
 * Edits the link and title of a theme song and offers a preview of it. The trimmed link decides
 * what is seen: an empty one shows just the fields, one that cannot be embedded adds an error, and
 * a usable one adds a row with the provider, the title and a button. That button switches the
 * local playing flag, and the player is mounted only while the flag is set and the link is usable.
 */
import { Play, Square } from 'lucide-react';
import { useState } from 'react';
import { themeSongEmbedUrl, themeSongProvider, urlHost } from '@/core/social/themeSong';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Field } from '@/core/ui/Field';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { EditableExtras } from '../profile/profileExtras';
import { ThemeSongPlayer } from '../profile/ThemeSongPlayer';
import styles from './ThemeSongFields.module.css';

interface ThemeSongFieldsProps {
  value: EditableExtras;
  onChange: (value: EditableExtras) => void;
}

export function ThemeSongFields({ value, onChange }: ThemeSongFieldsProps) {
  const [playing, setPlaying] = useState(false);
  // Trimmed for the checks only. The field keeps the text as typed, so a pasted link with blanks
  // around it is accepted without changing under the cursor.
  const link = value.themeSongUrl.trim();
  const player = themeSongEmbedUrl(link);
  const provider = themeSongProvider(link);

  return (
    <SettingsCard title="Theme song" hint="A Spotify or YouTube link visitors can preview">
      <div className="stack">
        <Field
          label="Link"
          aria-label="Theme song link"
          type="url"
          placeholder="https://open.spotify.com/track/…"
          value={value.themeSongUrl}
          error={link && !player ? 'Use an https Spotify track/album/playlist or YouTube video link.' : null}
          onChange={(event) => {
            // Without this the player would stay on while the link is edited, and a link that
            // turns unusable and then usable again would start playing without a press.
            setPlaying(false);
            onChange({ ...value, themeSongUrl: event.target.value });
          }}
        />
        <Field
          label="Title"
          aria-label="Theme song title"
          placeholder="Title shown on your card (optional)"
          maxLength={80}
          value={value.themeSongTitle}
          onChange={(event) => onChange({ ...value, themeSongTitle: event.target.value })}
        />
        {player && (
          <div className={styles.song}>
            <span className={cx('tag', styles.provider, styles[provider.toLowerCase()])}>{provider}</span>
            <span className="two grow">
              <b className="cut">{value.themeSongTitle.trim() || 'My theme song'}</b>
              <small className="cut">{urlHost(link)}</small>
            </span>
            <Button size="s" aria-pressed={playing} onClick={() => setPlaying(!playing)}>
              {playing ? <Square className="s" aria-hidden /> : <Play className="s" aria-hidden />}
              {playing ? 'Stop' : 'Preview'}
            </Button>
          </div>
        )}
        {player && playing && <ThemeSongPlayer url={player} />}
      </div>
    </SettingsCard>
  );
}
