// @vitest-environment node
import { expect, it } from 'vitest';
import { hasPermission, hasPermissionBit, Permission, setPermissionBit } from '@/core/wire/permissions';
import { PERMISSION_GROUPS } from './permissionGroups';
import { ROLE_PRESETS } from './rolePresets';

it('names every right once, in the order of the bits', () => {
  // Flattened but neither sorted nor made unique, so a missing, doubled or misplaced right fails.
  const keys = PERMISSION_GROUPS.flatMap(({ perms }) => perms.map(({ key }) => key));
  expect(keys).toEqual(Object.keys(Permission));
});

it('gives each template exactly its rights', () => {
  // Literal numbers, so that a changed bit number or default shows up here. The third has bits 0
  // to 47 set, all below Administrator.
  expect(ROLE_PRESETS.map(({ permissions }) => permissions)).toEqual([
    0x783f347dc301,
    0x7bff37fdff23,
    2 ** 48 - 1,
    0,
  ]);
});

it('reads and changes the upper bits without touching others', () => {
  const owner = 2 ** Permission.Administrator;
  expect(hasPermission(owner, Permission.ManageServer)).toBe(true);
  // The owner of bit 48 passes the check above without having this bit itself.
  expect(hasPermissionBit(owner, Permission.ManageServer)).toBe(false);
  // Bit 40 is the lowest of the second hex digit, so b becomes a.
  expect(setPermissionBit(0x7bff37fdff23, Permission.DeafenMembers, false)).toBe(0x7aff37fdff23);
  expect(setPermissionBit(0x7bff37fdff23, Permission.Administrator, true)).toBe(0x7bff37fdff23 + owner);
});
