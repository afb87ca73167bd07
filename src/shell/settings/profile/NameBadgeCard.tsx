import { useState } from 'react';
import { EMOJIS } from '@/core/pickers/emojis';
import { Button } from '@/core/ui/Button';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { isBadgePicture } from '@/people/NameBadge';
import styles from './NameBadgeCard.module.css';
import { useProfileEdits } from './profileEdits';

const EMOJIS_OFFERED = 96;
const DEFAULT_BADGE_COLOR = '#6d5cff';

export function NameBadgeCard() {
  const { account, uploading, edit, chooseImage } = useProfileEdits((state) => state);
  const { badgeText, badgeIcon, badgeColor } = account;
  const [choosingEmoji, setChoosingEmoji] = useState(false);
  const chooser = useFileChooser('image/*', (file) => chooseImage('badge', file));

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
        <div className="wrap">
          <button
            type="button"
            className={styles.emoji}
            title="Pick an emoji"
            aria-label="Pick a badge emoji"
            aria-expanded={choosingEmoji}
            onClick={() => setChoosingEmoji(!choosingEmoji)}
          >
            {isBadgePicture(badgeIcon) ? '🖼️' : badgeIcon || '😀'}
          </button>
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
        </div>
        {choosingEmoji && (
          <div className={styles.emojis}>
            {EMOJIS.slice(0, EMOJIS_OFFERED).map(({ e, k }) => (
              <button
                key={e}
                type="button"
                aria-label={k}
                onClick={() => {
                  edit({ badgeIcon: e });
                  setChoosingEmoji(false);
                }}
              >
                {e}
              </button>
            ))}
          </div>
        )}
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
