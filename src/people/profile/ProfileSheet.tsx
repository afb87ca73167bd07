import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import type { PersonSummary } from '@/core/wire/people';
import type { ProfileExtras } from '@/core/wire/social';
import { ProfileCover } from './ProfileCover';
import styles from './ProfileSheet.module.css';

interface ProfileSheetProps {
  person: PersonSummary;
  extras: ProfileExtras | null;
  /** It scrolls, and its pictures can be pressed. */
  interactive: boolean;
  className?: string;
  children: ReactNode;
}

/** The cover with what lies below it, which go together; whatever stands around them stays. */
export function ProfileSheet({ person, extras, interactive, className, children }: ProfileSheetProps) {
  return (
    <div className={cx(interactive && styles.scrolls)}>
      <ProfileCover person={person} extras={extras} viewable={interactive} />
      <div className={cx(styles.body, className)}>{children}</div>
    </div>
  );
}
