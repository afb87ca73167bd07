/*
 * Lays out the profile editor: groups of fields on one side, the live preview beside them and the
 * crop dialog on top when a picture waits to be cut. Text and colours are edits held in a shared
 * store until the user saves them, while the avatar, banner and nameplate are saved as soon as
 * they are uploaded. A chosen file goes to chooseImage, which either uploads it directly or sets
 * cropping; the dialog then hands the cut picture to uploadImage. The stored user therefore
 * supplies the current pictures, and the edits supply the field values.
 */
import type { ReactNode } from 'react';
import { ImageCropDialog } from '@/core/crop/ImageCropDialog';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { BannerEditor } from '@/people/editors/BannerEditor';
import { ProfileCustomizationFields } from '@/people/editors/ProfileCustomizationFields';
import { useProfileExtras } from '@/people/profile/profileExtras';
import { IMAGE_KINDS } from './imageKinds';
import { LivePreview } from './LivePreview';
import { NameBadgeCard } from './NameBadgeCard';
import styles from './ProfilePage.module.css';
import { useProfileEdits } from './profileEdits';
import { useProfilePreview } from './useProfilePreview';

/**
 * Gives the sections of the page a common heading and line of text; the cards inside come from the
 * caller.
 */
function Group({ title, text, children }: { title: string; text: string; children: ReactNode }) {
  return (
    <section className={styles.group}>
      <header>
        <h2>{title}</h2>
        <p>{text}</p>
      </header>
      {children}
    </section>
  );
}

/**
 * Field values come from account, not from user, so typing shows at once without touching the
 * stored profile. Pictures and their Remove buttons go by user, since they change only when the
 * server has accepted them.
 */
export function ProfilePage() {
  // user is the stored account, previewUser the same account with the edits applied. customization
  // can be missing while both exist, so the parts that need it check for it separately.
  const { user, previewUser, customization } = useProfilePreview();
  // The whole store is taken because the page needs both the values and the actions. NameBadgeCard
  // and the save bar read the same hook, which is how they share these edits.
  const edits = useProfileEdits((state) => state);
  // cropping holds the kind and file of the picture waiting to be cut. It may also be a badge
  // chosen in NameBadgeCard, as the one crop dialog here serves all four kinds through
  // IMAGE_KINDS. uploading has a flag per kind, so a running avatar upload does not block the
  // nameplate button.
  const { account, cropping, uploading, edit, chooseImage, removeImage } = edits;
  // Used here only for the error and the retry; the editable values come through customization.
  // The hook needs an id even when there is no user yet, because it runs ahead of the early
  // return.
  const { error, reload } = useProfileExtras(user?.id ?? '');
  // Each chooser is tied to one kind, so the file arrives with its destination already known.
  const avatar = useFileChooser('image/*', (file) => chooseImage('avatar', file));
  const banner = useFileChooser('image/*', (file) => chooseImage('banner', file));
  const nameplate = useFileChooser('image/*,.gif', (file) => chooseImage('nameplate', file));

  // This check must stay below the hooks, since React requires the same hooks to run in the same
  // order on each render.
  if (!user || !previewUser) return null;
  // The choosers' inputs are mounted first so that the buttons further down can open them. The
  // banner editor and the "Vibe" fields both write through edits.customize, which makes them one
  // set of changes that is saved together. When cropping is cleared the dialog unmounts;
  // cancelling leaves the current picture as it was.
  return (
    <div className={styles.columns}>
      {avatar.input}
      {banner.input}
      {nameplate.input}
      <div>
        <Group title="Basics" text="Who you are around Velmora">
          <SettingsCard className={styles.avatar}>
            <Avatar name={user.displayName || '?'} url={user.avatarUrl} color={user.accentColor} size={76} />
            <div>
              <h3>Avatar</h3>
              <SettingsHint>Your face around Velmora.</SettingsHint>
              <div className="wrap">
                <Button size="s" disabled={uploading.avatar} onClick={avatar.open}>
                  {uploading.avatar ? 'Uploading…' : 'Change avatar'}
                </Button>
                {user.avatarUrl && (
                  <Button
                    variant="quiet"
                    size="s"
                    disabled={uploading.avatar}
                    onClick={() => void removeImage('avatar')}
                  >
                    Remove
                  </Button>
                )}
              </div>
            </div>
          </SettingsCard>
          <SettingsCard>
            <div className="stack">
              <Field
                label="Display name"
                maxLength={48}
                value={account.displayName}
                onChange={(event) => edit({ displayName: event.target.value })}
              />
              <Field
                label="Custom status"
                maxLength={128}
                placeholder="What's up?"
                value={account.customStatus}
                onChange={(event) => edit({ customStatus: event.target.value })}
              />
            </div>
          </SettingsCard>
        </Group>
        <Group title="Look" text="Banner, colours and the extras next to your name">
          {error && (
            <ErrorNote className={styles.failed} onRetry={() => void reload()}>
              {error}
            </ErrorNote>
          )}
          {customization && (
            <BannerEditor
              user={previewUser}
              value={customization}
              onChange={edits.customize}
              bannerBusy={uploading.banner}
              onUploadBanner={banner.open}
              onRemoveBanner={() => void removeImage('banner')}
            />
          )}
          <SettingsCard
            title="Profile colour"
            hint="Fills your avatar and banner when there is no image or gradient"
          >
            <ColorSwatches
              label="Profile colour"
              customLabel="Custom profile colour"
              value={account.accentColor}
              onChange={(color) => edit({ accentColor: color })}
            />
          </SettingsCard>
          <NameBadgeCard />
          <SettingsCard
            title="Nameplate"
            hint="An image or GIF behind your name in member and friend lists. Uploads save immediately."
          >
            <div className="wrap">
              <Button size="s" disabled={uploading.nameplate} onClick={nameplate.open}>
                {uploading.nameplate
                  ? 'Uploading…'
                  : user.nameplateUrl
                    ? 'Replace nameplate'
                    : 'Upload nameplate'}
              </Button>
              {user.nameplateUrl && (
                <button
                  type="button"
                  className={`chip ${styles.remove}`}
                  disabled={uploading.nameplate}
                  onClick={() => void removeImage('nameplate')}
                >
                  Remove
                </button>
              )}
            </div>
          </SettingsCard>
        </Group>
        <Group title="Vibe" text="What you are up to right now">
          {customization && <ProfileCustomizationFields value={customization} onChange={edits.customize} />}
        </Group>
      </div>
      <LivePreview />
      {cropping && (
        <ImageCropDialog
          {...IMAGE_KINDS[cropping.kind].crop}
          file={cropping.file}
          onCancel={edits.cancelCrop}
          onConfirm={(cropped) => void edits.uploadImage(cropping.kind, cropped)}
        />
      )}
    </div>
  );
}
