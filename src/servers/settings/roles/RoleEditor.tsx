/*
 * Shows one role for editing: a way back, the tabs, the part that the chosen tab stands for, and a
 * save bar while something is unsaved. The saved role comes in as a prop and the unsaved changes
 * come as a draft from the shared store. Both are joined into one edited role for Display and
 * Permissions, while Manage Members gets the saved role, because its changes are sent at once and
 * are no part of the draft.
 */
import { ArrowLeft } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import { Segmented } from '@/core/ui/Segmented';
import type { Role, ServerMember } from '@/core/wire/servers';
import { RoleDisplay } from './RoleDisplay';
import styles from './RoleEditor.module.css';
import { RoleHolders } from './RoleHolders';
import { RoleDot, RoleName } from './RoleName';
import { RolePermissions } from './RolePermissions';
import { RoleSaveBar } from './RoleSaveBar';
import { editedRole, isUnsaved } from './roleDraft';
import { type RoleTab, useRoleEdits } from './useRoleEdits';

/**
 * Each string is the value of a tab and also the label that the user reads, so new wording here
 * has to be matched in the comparisons with tab below.
 */
const TABS: readonly RoleTab[] = ['Display', 'Permissions', 'Manage Members'];
/** The role that everyone has keeps its name, and nobody can be without it. */
const DEFAULT_ROLE_TABS: readonly RoleTab[] = ['Permissions'];

interface RoleEditorProps {
  serverId: string;
  role: Role;
  members: ServerMember[];
  currentUserId: string;
  refresh: () => Promise<void>;
}

/**
 * Back hands close to the leave dialog together with whether something is unsaved, and does not
 * call it directly. Saving is barred while the edited name is blank: a name of two spaces trims to
 * an empty string.
 */
export function RoleEditor({ serverId, role, members, currentUserId, refresh }: RoleEditorProps) {
  const { tab, draft, showTab, close } = useRoleEdits((state) => state);
  const leave = useLeaveDialog();
  // With Cooks saved and Chefs typed, edited.name is Chefs while role.name stays Cooks. Whether it
  // is the default role is still read from the saved one.
  const edited = editedRole(role, draft);
  return (
    <div className={styles.editor}>
      <header className={styles.head}>
        <Button
          size="s"
          variant="quiet"
          aria-label="Back to the roles"
          onClick={() => leave(close, isUnsaved(role, draft))}
        >
          <ArrowLeft className="s" aria-hidden />
          <span>Back</span>
        </Button>
        <h2 className="cut">
          <RoleDot color={edited.color} /> Edit Role —{' '}
          <RoleName role={{ ...edited, isDefault: role.isDefault }} />
        </h2>
        <Segmented
          className={styles.tabs}
          label="Part of the role"
          options={(role.isDefault ? DEFAULT_ROLE_TABS : TABS).map((value) => ({ value, label: value }))}
          value={tab}
          onChange={showTab}
        />
      </header>
      {tab === 'Display' && (
        <RoleDisplay
          serverId={serverId}
          role={role}
          edited={edited}
          members={members}
          currentUserId={currentUserId}
          refresh={refresh}
        />
      )}
      {tab === 'Permissions' && <RolePermissions role={role} mask={edited.permissions} />}
      {tab === 'Manage Members' && (
        <RoleHolders serverId={serverId} role={role} members={members} refresh={refresh} />
      )}
      {isUnsaved(role, draft) && (
        <RoleSaveBar serverId={serverId} canSave={edited.name.trim() !== ''} refresh={refresh} />
      )}
    </div>
  );
}
