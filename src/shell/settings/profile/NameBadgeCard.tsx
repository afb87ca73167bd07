/*
 * Edits the name badge: its text, its icon and its colour. The values live in the shared profile
 * edits, so a change here shows in the live preview and waits for the save bar. The icon field
 * holds either an emoji or an uploaded picture, and whichever is chosen last replaces the other.
 */
import { EmojiChoice } from '@/core/pickers/EmojiChoice';
import { Button } from '@/core/ui/Button';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { isBadgePicture } from '@/people/NameBadge';
import styles from './NameBadgeCard.module.css';
import { useProfileEdits } from './profileEdits';

/**
 * Passed to the swatches as the fallback for a badge without a colour of its own. It is not
 * written into the edits, so an unset colour stays unset until the user picks one.
 */
const DEFAULT_BADGE_COLOR = '#6d5cff';

export function NameBadgeCard() {
  const { account, uploading, edit, chooseImage } = useProfileEdits((state) => state);
  // Empty text means none. That is why "Clear icon" and "Reset" write '' and then disappear, as
  // both are shown only while there is something to clear.
  const { badgeText, badgeIcon, badgeColor } = account;
  // The chosen file goes through the shared edits. If it needs cropping, the dialog opens on the
  // profile page, not in this card.
  const chooser = useFileChooser('image/*', (file) => chooseImage('badge', file));

  // chooser.input has to be rendered for the upload button to have a file input to open. A picture
  // can't be shown as an emoji, so the picker shows 🖼️ for it, the emoji itself for an emoji, and
  // 😀 when there is no icon.
  return (
    <SettingsCard title="Name badge" hint="A short tag shown next to your name">
      {chooser.input}
      <div className="stack">
        <span className="input">
          <input
            aria-label="Badge text"
            placeholder={'e.g. "NERD"'}
            maxLength={24}
            value={badgeText}
            onChange={(event) => edit({ badgeText: event.target.value })}
          />
        </span>
        <EmojiChoice
          label="Pick a badge emoji"
          shown={isBadgePicture(badgeIcon) ? '🖼️' : badgeIcon || '😀'}
          count={96}
          onChoose={(emoji) => edit({ badgeIcon: emoji })}
        >
          <Button size="s" disabled={uploading.badge} onClick={chooser.open}>
            {uploading.badge ? 'Uploading…' : 'Upload image'}
          </Button>
          {badgeIcon && (
            <button
              type="button"
              className={`textlink ${styles.link}`}
              onClick={() => edit({ badgeIcon: '' })}
            >
              Clear icon
            </button>
          )}
        </EmojiChoice>
        <div className={`row ${styles.colorHead}`}>
          <h3>Badge color</h3>
          {badgeColor && (
            <button
              type="button"
              className={`textlink ${styles.link}`}
              onClick={() => edit({ badgeColor: '' })}
            >
              Reset
            </button>
          )}
        </div>
        <ColorSwatches
          label="Badge colour"
          customLabel="Custom badge colour"
          value={badgeColor}
          fallback={DEFAULT_BADGE_COLOR}
          onChange={(color) => edit({ badgeColor: color })}
        />
      </div>
    </SettingsCard>
  );
}
