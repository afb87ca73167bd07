/*
 * Shows the profile card and the member list row as they would look with the current edits. Text,
 * badge and colours come from previewUser, which carries the edits, while the avatar and nameplate
 * pictures come from the stored user, because those uploads are saved at once.
 */
import { Avatar } from '@/core/ui/Avatar';
import { ProfileCardPreview } from '@/people/editors/ProfileCardPreview';
import { NameBadge } from '@/people/NameBadge';
import { nameplateBackground } from '@/people/nameplateBackground';
import styles from './LivePreview.module.css';
import { useProfilePreview } from './useProfilePreview';

/** The profile as others will see it once it is saved. */
export function LivePreview() {
  const { user, previewUser, customization } = useProfilePreview();
  // Nothing can be previewed until both the stored and the edited user exist.
  if (!user || !previewUser) return null;
  // An emptied name field falls back to the stored name, so the preview is not left nameless while
  // the user retypes it.
  const name = previewUser.displayName || user.displayName;
  return (
    <section className={styles.preview} aria-label="Live preview">
      <h2>Live preview</h2>
      <p>Updates as you edit. Save to show it to everyone.</p>
      {customization && <ProfileCardPreview user={previewUser} value={customization} />}
      <h3>In member lists</h3>
      <div className={styles.row} style={{ background: nameplateBackground(user.nameplateUrl) }}>
        <Avatar name={name} url={user.avatarUrl} color={previewUser.accentColor} size={34} />
        <b className="cut">{name}</b>
        <NameBadge text={previewUser.badgeText} icon={previewUser.badgeIcon} color={previewUser.badgeColor} />
      </div>
    </section>
  );
}
