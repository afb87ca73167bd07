/*
 * Lists in a dialog what a role lets its holders do. It reads the permissions of the role it is
 * given and changes nothing. The groups are flattened into one list, and an extra note appears for
 * administrators.
 */
import { Check, TriangleAlert } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { Dialog, DialogActions } from '@/core/ui/Dialog';
import { hasPermission, hasPermissionBit, Permission } from '@/core/wire/permissions';
import type { Role } from '@/core/wire/servers';
import { PERMISSION_GROUPS } from './permissionGroups';
import { RoleDot, RoleName } from './RoleName';
import styles from './ViewAsRoleDialog.module.css';

interface ViewAsRoleDialogProps {
  role: Role;
  /** How many members have it. */
  holders: number;
  onClose: () => void;
}

/**
 * The number of holders comes from the caller, because the default role counts all members and any
 * other only those who carry it.
 */
export function ViewAsRoleDialog({ role, holders, onClose }: ViewAsRoleDialogProps) {
  // What is listed is decided by hasPermission, while the note below asks hasPermissionBit for the
  // administrator bit itself. The pills keep the order of the groups, and an empty result is put
  // into words.
  const granted = PERMISSION_GROUPS.flatMap(({ perms }) => perms).filter(({ key }) =>
    hasPermission(role.permissions, Permission[key]),
  );
  return (
    <Dialog
      title={
        <>
          <RoleDot color={role.color} /> Viewing as <RoleName role={role} />
        </>
      }
      mark="tpl-overlay"
      wide
      onClose={onClose}
    >
      <p className="dim">{holders} member(s) have this role. This role can:</p>
      {hasPermissionBit(role.permissions, Permission.Administrator) && (
        <p className={`note ${styles.all}`}>
          <TriangleAlert aria-hidden />
          <span>Administrator — bypasses every permission and restriction.</span>
        </p>
      )}
      <ul className={styles.granted}>
        {granted.map(({ key, label }) => (
          <li key={key} className="pill">
            <Check className="s" aria-hidden />
            {label}
          </li>
        ))}
      </ul>
      {granted.length === 0 && <p>No permissions granted.</p>}
      <DialogActions>
        <Button variant="primary" onClick={onClose}>
          Done
        </Button>
      </DialogActions>
    </Dialog>
  );
}
