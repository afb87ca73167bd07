/*
 * Lets a person pick a gradient or manage an uploaded image for the banner, with a strip on top
 * that previews the result. It holds no state of its own. A picked gradient goes out through
 * onChange as part of the edited record, while uploading and removing go through callbacks of
 * their own and show their result in the user's bannerUrl. Both may be set at once, and a small
 * note then says which one is seen.
 */
import { Button } from '@/core/ui/Button';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { PersonSummary } from '@/core/wire/people';
import { BANNER_PRESETS, bannerBackground } from '../profile/bannerPresets';
import type { EditableExtras } from '../profile/profileExtras';
import styles from './BannerEditor.module.css';
import { PickGroup } from './PickGroup';

interface BannerEditorProps {
  /** The person with the edits of the account laid over. */
  user: PersonSummary;
  value: EditableExtras;
  /**
   * Receives a full copy of the record in which only bannerPreset differs, so edits to the other
   * fields survive a pick.
   */
  onChange: (value: EditableExtras) => void;
  /**
   * Locks both image buttons, so that no second upload or removal starts meanwhile. The gradients
   * can still be picked.
   */
  bannerBusy: boolean;
  onUploadBanner: () => void;
  onRemoveBanner: () => void;
}

export function BannerEditor(props: BannerEditorProps) {
  const { user, value, onChange, bannerBusy, onUploadBanner, onRemoveBanner } = props;
  return (
    <SettingsCard title="Banner" hint="Upload an image or pick a cosy gradient">
      <div
        className={styles.banner}
        aria-hidden
        style={{ background: bannerBackground(user, value.bannerPreset) }}
      />
      <PickGroup
        label="Banner presets"
        className={styles.presets}
        options={BANNER_PRESETS.map(({ key, label, background }) => ({
          value: key,
          name: `${label} banner`,
          content: (
            <>
              <i style={{ background }} />
              {label}
            </>
          ),
        }))}
        value={value.bannerPreset}
        // Choosing the current gradient again takes it off.
        onPick={(key) => onChange({ ...value, bannerPreset: key === value.bannerPreset ? null : key })}
      />
      <div className="wrap">
        <Button size="s" disabled={bannerBusy} onClick={onUploadBanner}>
          {bannerBusy ? 'Uploading…' : user.bannerUrl ? 'Replace image' : 'Upload image'}
        </Button>
        {user.bannerUrl && (
          <Button variant="quiet" size="s" disabled={bannerBusy} onClick={onRemoveBanner}>
            Remove image
          </Button>
        )}
        {user.bannerUrl && value.bannerPreset && (
          <small className="dim">Your image shows instead of the gradient.</small>
        )}
      </div>
    </SettingsCard>
  );
}
