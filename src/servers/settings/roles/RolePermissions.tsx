/*
 * Shows the permissions in groups that can be searched, and switches them in the draft of a role.
 * The mask comes in as edited; a switch or the clear button changes it through the store, and the
 * new mask returns as a prop, so nothing is sent from here. The index at the side and the list are
 * drawn from the same filtered groups, which lets a position in one stand for the same position in
 * the other.
 */
import { memo, useRef, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { SearchField } from '@/core/ui/SearchField';
import { Switch } from '@/core/ui/Switch';
import { hasPermissionBit, Permission } from '@/core/wire/permissions';
import type { Role } from '@/core/wire/servers';
import { PERMISSION_GROUPS, type PermissionText } from './permissionGroups';
import styles from './RolePermissions.module.css';
import rows from './SwitchRow.module.css';
import { useRoleEdits } from './useRoleEdits';
import { useTopGroup } from './useTopGroup';

interface RolePermissionsProps {
  role: Role;
  /** As edited. */
  mask: number;
}

export function RolePermissions({ role, mask }: RolePermissionsProps) {
  const edit = useRoleEdits((state) => state.edit);
  const [search, setSearch] = useState('');
  // The index finds its sections as children of this element by position. Another element among
  // them would make the jumps land on the wrong group.
  const list = useRef<HTMLDivElement>(null);
  const query = search.trim().toLowerCase();
  // Label and description are both searched, with a line break between them so that no match runs
  // from one into the other. Groups left without a match are dropped from the index and the list
  // alike.
  const groups = PERMISSION_GROUPS.map(({ title, perms }) => ({
    title,
    perms: perms.filter(({ label, desc }) => `${label}\n${desc}`.toLowerCase().includes(query)),
  })).filter(({ perms }) => perms.length > 0);
  // A position within groups, compared with at in the index.
  const top = useTopGroup(list, query);

  // The figures in the index count what the search leaves over: 2/5 means that two of the five
  // matching permissions are on. Clearing sets the whole mask to 0, including permissions that the
  // search hides at that moment.
  return (
    <div className={styles.page}>
      <nav className={styles.index} aria-label="Groups of permissions">
        {groups.map(({ title, perms }, at) => (
          <button
            key={title}
            type="button"
            className={cx(at === top && styles.on)}
            aria-current={at === top || undefined}
            onClick={() => list.current?.children[at]?.scrollIntoView({ behavior: 'smooth', block: 'start' })}
          >
            {title}
            <small className="num">
              {perms.filter(({ key }) => hasPermissionBit(mask, Permission[key])).length}/{perms.length}
            </small>
          </button>
        ))}
      </nav>
      <div>
        <div className={styles.tools}>
          <SearchField label="Search permissions" value={search} onChange={setSearch} />
          <button type="button" className="textlink" onClick={() => edit(role, { permissions: 0 })}>
            Clear permissions
          </button>
        </div>
        <div ref={list}>
          {groups.map(({ title, perms }) => (
            <section key={title} className={styles.group} aria-label={title}>
              <h3>{title}</h3>
              {perms.map((text) => {
                const on = hasPermissionBit(mask, Permission[text.key]);
                // Compares the edited bit with the saved one. With 01 saved and 11 edited, just
                // the second permission is marked, and switching it off again removes the mark.
                const isNew = on !== hasPermissionBit(role.permissions, Permission[text.key]);
                return <PermissionRow key={text.key} role={role} text={text} on={on} isNew={isNew} />;
              })}
            </section>
          ))}
        </div>
        {groups.length === 0 && <p className="dim">No permission matches “{search}”.</p>}
      </div>
    </div>
  );
}

interface PermissionRowProps {
  role: Role;
  text: PermissionText;
  on: boolean;
  /** Not saved yet. */
  isNew: boolean;
}

/** Left as it is while others are switched. */
const PermissionRow = memo(function PermissionRow({ role, text, on, isNew }: PermissionRowProps) {
  // The row hands over its one bit and the wanted state. It is not given the mask, which changes
  // with each switch and would have all rows rendered again.
  const allow = useRoleEdits((state) => state.allow);
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is its control
    <label className={cx(rows.row, isNew && rows.unsaved)}>
      <span className="grow">
        <b>{text.label}</b>
        <small>{text.desc}</small>
      </span>
      <Switch label={text.label} on={on} onChange={(next) => allow(role, Permission[text.key], next)} />
    </label>
  );
});
