// @vitest-environment node
import { expect, it } from 'vitest';
import { Permission, setPermissionBit } from '@/core/wire/permissions';
import { editedRole, isUnsaved, type RoleValues, withChanges } from './roleDraft';

const { ManageRoles, KickMembers, Administrator } = Permission;
const role: RoleValues = {
  name: 'Hosts',
  color: '#ff9d76',
  hoist: true,
  mentionable: false,
  permissions: 2 ** KickMembers,
};

it('keeps what another manager changed meanwhile, permission by permission', () => {
  // Only the name and the Administrator bit differ from the base here.
  const draft = withChanges(role, null, { name: 'Crew', permissions: role.permissions + 2 ** Administrator });
  const theirs = { ...role, color: null, permissions: 2 ** ManageRoles };
  // KickMembers is gone although the draft still holds it: it was not changed here, so its removal
  // by the other manager stands. The null colour wins for the same reason.
  const merged = { ...theirs, name: 'Crew', permissions: 2 ** Administrator + 2 ** ManageRoles };
  expect(editedRole(theirs, draft)).toEqual(merged);
  expect(isUnsaved(theirs, draft)).toBe(true);
  // Once the role has these values, the old draft counts as saved without being cleared.
  expect(isUnsaved(merged, draft)).toBe(false);
});

it('has nothing to save once a change is taken back', () => {
  const on = withChanges(role, null, {
    permissions: setPermissionBit(role.permissions, Administrator, true),
  });
  // Built on the draft `on`, whose added bit is removed again, so base and own values are equal.
  const off = withChanges(role, on, {
    permissions: setPermissionBit(role.permissions, Administrator, false),
  });
  expect(isUnsaved(role, on)).toBe(true);
  expect(isUnsaved(role, off)).toBe(false);
  // Names are compared trimmed, so a trailing space is no change.
  expect(isUnsaved(role, withChanges(role, null, { name: 'Hosts ' }))).toBe(false);
});
