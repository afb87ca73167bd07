/*
 * Draws a small profile card from two sources: name, picture, badge and status text come from the
 * user, while mood, "right now" line, gradient and theme song come from the edited record. It
 * keeps no state and offers nothing to press, so each edit shows as soon as the parent passes it
 * down. The theme song has a line only if its link can be embedded, so a half-typed address shows
 * nothing.
 */
import { Music } from 'lucide-react';
import { themeSongEmbedUrl } from '@/core/social/themeSong';
import { Avatar } from '@/core/ui/Avatar';
import type { PersonSummary } from '@/core/wire/people';
import { MoodIcon } from '../MoodIcon';
import { NameBadge } from '../NameBadge';
import { bannerBackground } from '../profile/bannerPresets';
import { formatNowLine } from '../profile/nowLine';
import type { EditableExtras } from '../profile/profileExtras';
import styles from './ProfileCardPreview.module.css';

interface ProfileCardPreviewProps {
  user: PersonSummary;
  value: EditableExtras;
}

/** The card that others see, in small and as it would look with the current edits. */
export function ProfileCardPreview({ user, value }: ProfileCardPreviewProps) {
  // The record holds the text as it was typed. Trimming it here keeps blanks at either end out of
  // the card and leaves the input alone.
  const nowLine = formatNowLine(value.nowType, value.nowText.trim());
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms.
    <div className={styles.card} role="group" aria-label="Profile card preview">
      <div className={styles.banner} style={{ background: bannerBackground(user, value.bannerPreset) }} />
      <div className={styles.body}>
        <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} size={72} />
        <div className={styles.name}>
          <b className="cut">{user.displayName}</b>
          <MoodIcon mood={value.mood} sizePx={17} />
          <NameBadge text={user.badgeText} icon={user.badgeIcon} color={user.badgeColor} />
        </div>
        <small>@{user.userName}</small>
        {user.customStatus && <p>{user.customStatus}</p>}
        {nowLine && <p className={styles.line}>{nowLine}</p>}
        {themeSongEmbedUrl(value.themeSongUrl.trim()) && (
          <p className={styles.line}>
            <Music className="s" aria-hidden />
            {value.themeSongTitle.trim() || 'My theme song'}
          </p>
        )}
      </div>
    </div>
  );
}
