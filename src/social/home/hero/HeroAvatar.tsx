import { Avatar } from '@/core/ui/Avatar';
import type { CurrentUser } from '@/core/wire/people';
import styles from './HeroAvatar.module.css';

/** Stands in for the 3D character where there is none. */
export function HeroAvatar({ user }: { user: CurrentUser }) {
  return (
    <span className={styles.avatar}>
      <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} size={112} eager />
    </span>
  );
}
