import type { BodyOf } from '@/core/wire/endpoints';
import type { Role } from '@/core/wire/servers';

/** What the editor of a role can change. */
export type RoleValues = Pick<Role, keyof BodyOf<'updateRole'>>;

/** Changes that are not saved yet: the values they began from, and what has become of those. */
export interface RoleDraft {
  base: RoleValues;
  mine: RoleValues;
}

const valuesOf = ({ name, color, hoist, mentionable, permissions }: RoleValues): RoleValues => ({
  name,
  color,
  hoist,
  mentionable,
  permissions,
});

/**
 * The role with one's own changes in it. Somebody else may edit it at the same time: what was not changed here is
 * theirs, and for the permissions that holds bit by bit.
 */
export function editedRole(role: RoleValues, draft: RoleDraft | null): RoleValues {
  if (!draft) return valuesOf(role);
  const { base, mine } = draft;
  const pick = <Key extends keyof RoleValues>(key: Key) => (mine[key] === base[key] ? role : mine)[key];
  const changed = BigInt(base.permissions) ^ BigInt(mine.permissions);
  return {
    name: pick('name'),
    color: pick('color'),
    hoist: pick('hoist'),
    mentionable: pick('mentionable'),
    permissions: Number((BigInt(role.permissions) & ~changed) | (BigInt(mine.permissions) & changed)),
  };
}

/** The rights with those changes alone that are in both edited ones. */
export function rightsOfBoth(rights: number, edited: number, now: number): number {
  const [before, one, other] = [BigInt(rights), BigInt(edited), BigInt(now)];
  return Number((one & other) | (before & (one | other)));
}

export function withChanges(
  role: RoleValues,
  draft: RoleDraft | null,
  changes: Partial<RoleValues>,
): RoleDraft {
  const base = valuesOf(role);
  // What a name was before tells whether others have changed it, too.
  if (draft && draft.mine.name !== draft.base.name) base.name = draft.base.name;
  return { base, mine: { ...editedRole(role, draft), ...changes } };
}

export function isUnsaved(role: RoleValues, draft: RoleDraft | null): boolean {
  const edited = editedRole(role, draft);
  return (
    edited.name.trim() !== role.name ||
    edited.color !== role.color ||
    edited.hoist !== role.hoist ||
    edited.mentionable !== role.mentionable ||
    edited.permissions !== role.permissions
  );
}
