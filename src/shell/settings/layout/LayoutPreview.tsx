/*
 * Draws a sketch of the app's layout from empty styled boxes. The channels and members blocks are
 * each built once, then placed before or after the main block in mirrored order, so that channels
 * stay on the outside: with both on the right, the row reads rail, main, members, channels.
 */
import type { UserSettings } from '@/core/settings/userSettings';
import { cx } from '@/core/ui/cx';
import styles from './LayoutPreview.module.css';

interface LayoutPreviewProps extends Pick<UserSettings, 'channelsSide' | 'membersSide' | 'showMembers'> {
  isSmall?: boolean;
}

/** The workspace in small: the rail comes first, and the members stand beside the conversation. */
export function LayoutPreview(props: LayoutPreviewProps) {
  const { channelsSide, membersSide, showMembers, isSmall } = props;
  const channels = (
    <i className={styles.channels}>
      <b />
      <b />
      <b />
    </i>
  );
  // False when the panel is hidden, which React draws as nothing on either side.
  const members = showMembers && (
    <i className={styles.members}>
      <b />
      <b />
      <b />
    </i>
  );
  return (
    <span className={cx(styles.preview, isSmall && styles.small)} aria-hidden>
      <i className={styles.top} />
      <span>
        <i className={styles.rail}>
          <b />
          <b />
        </i>
        {channelsSide === 'left' && channels}
        {membersSide === 'left' && members}
        <i className={styles.main}>
          <b />
          <b />
          <b />
        </i>
        {membersSide === 'right' && members}
        {channelsSide === 'right' && channels}
      </span>
    </span>
  );
}
