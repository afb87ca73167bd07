import { api } from '@/core/api/api';
import { serverRoles } from '@/core/servers/serverLists';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { windowStore } from '@/core/ui/settings/windowStore';
import { type PermissionBit, setPermissionBit } from '@/core/wire/permissions';
import type { Role } from '@/core/wire/servers';
import {
  editedRole,
  isUnsaved,
  type RoleDraft,
  type RoleValues,
  rightsOfBoth,
  withChanges,
} from './roleDraft';

export type RoleTab = 'Display' | 'Permissions' | 'Manage Members';

interface RoleEdits {
  /** The role in the editor; without one, the list is shown. */
  roleId: string | null;
  tab: RoleTab;
  draft: RoleDraft | null;

  open: (role: Pick<Role, 'id' | 'isDefault'>) => void;
  /** Drops what is not saved. */
  close: () => void;
  showTab: (tab: RoleTab) => void;
  edit: (role: Role, changes: Partial<RoleValues>) => void;
  allow: (role: Role, right: PermissionBit, on: boolean) => void;
  reset: () => void;
  /** Rejects when the server refuses; nothing that was edited is lost then. */
  save: (serverId: string) => Promise<void>;
}

/** The role that is being edited, which a look at another page leaves as it is. */
export const useRoleEdits = windowStore<RoleEdits>((set, get) => ({
  roleId: null,
  tab: 'Display',
  draft: null,

  open: ({ id, isDefault }) => set({ roleId: id, tab: isDefault ? 'Permissions' : 'Display', draft: null }),
  close: () => set({ roleId: null, draft: null }),
  showTab: (tab) => set({ tab }),
  edit: (role, changes) => set(({ draft }) => ({ draft: withChanges(role, draft, changes) })),
  allow(role, right, on) {
    const { permissions } = editedRole(role, get().draft);
    get().edit(role, { permissions: setPermissionBit(permissions, right, on) });
  },
  reset: () => set({ draft: null }),

  async save(serverId) {
    // What is changed while the line is slow is for the next press: rights that somebody only tries would be given.
    const { roleId, draft } = get();
    const known = () => serverRoles.get(serverId).value.find(({ id }) => id === roleId);
    // All values are sent, so those that somebody else has just changed have to be the newest.
    await serverRoles.load(serverId);
    // Its changes were dropped meanwhile, and those that are there now may be another one's.
    if (get().roleId !== roleId || !get().draft) return;
    const loaded = serverRoles.get(serverId);
    if (loaded.state === 'failed') throw new Error(loaded.error);
    const role = known();
    if (!role) throw new Error('This role does not exist any more.');
    const edited = editedRole(role, draft);
    const now = editedRole(role, get().draft);
    // Nor is a right given that was taken back meanwhile: nothing may be left to save then, and nobody would look again.
    const permissions = rightsOfBoth(role.permissions, edited.permissions, now.permissions);
    const sent = { ...edited, name: edited.name.trim(), permissions };
    set({ draft: { base: editedRole(role, null), mine: now } });
    refuseOvertaken({ name: sent.name }, { name: draft?.base.name ?? role.name }, { name: role.name });
    await api.updateRole(serverId, role.id, role.isDefault ? { permissions: sent.permissions } : sent);
    if (get().roleId === roleId) {
      // What was changed while the request ran is still to be saved.
      const now = editedRole(known() ?? role, get().draft);
      set({
        draft: { base: sent, mine: { ...now, name: now.name.trim() === sent.name ? sent.name : now.name } },
      });
    }
    serverRoles.edit(serverId, (roles) =>
      roles.map((one) => (one.id === roleId ? { ...one, ...sent } : one)),
    );
  },
}));

export function useHasUnsavedRole(serverId: string): boolean {
  const roleId = useRoleEdits((state) => state.roleId);
  const role = serverRoles.useStore(() => serverRoles.get(serverId).value.find(({ id }) => id === roleId));
  return useRoleEdits(({ draft }) => !!role && isUnsaved(role, draft));
}
