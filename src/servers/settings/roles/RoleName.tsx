/*
 * Draws the name of a role and its coloured dot. The colour goes to the stylesheet as a custom
 * property, which is left unset when the role has none.
 */
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import type { Role } from '@/core/wire/servers';
import styles from './RoleName.module.css';

/**
 * Just what drawing needs, so an edited copy joined with the saved isDefault fits as well.
 */
type Named = Pick<Role, 'name' | 'color' | 'isDefault'>;

/** The default role has a name of its own, whatever is stored. */
export const roleName = ({ name, isDefault }: Pick<Named, 'name' | 'isDefault'>): string =>
  isDefault ? '@everyone' : name;

export const RoleDot = ({ color }: { color: string | null }) => (
  <i className={styles.dot} style={{ '--c': color ?? undefined } as CSSProperties} aria-hidden />
);

export function RoleName({ role }: { role: Named }) {
  return (
    <span
      className={cx(role.color && 'has-role')}
      style={{ '--role': role.color ?? undefined } as CSSProperties}
    >
      {roleName(role)}
    </span>
  );
}
