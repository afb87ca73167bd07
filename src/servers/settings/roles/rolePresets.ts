/*
 * Supplies the starting values for a new role, with the rights of each template packed into one
 * number, a bit for each right.
 */
import { MEMBER_PERMISSIONS, Permission, permissionMask } from '@/core/wire/permissions';

interface RolePreset {
  id: string;
  name: string;
  color: string;
  desc: string;
  permissions: number;
}

/**
 * Added to the member rights with `+`, because `|` would cut the numbers to 32 bits and
 * MuteMembers, for one, lies above that. So no right listed here may be a member right already:
 * adding 2 ** 11 twice gives 2 ** 12, which is BanMembers instead of KickMembers.
 */
const MODERATOR_EXTRAS = permissionMask(
  Permission.ManageChannels,
  Permission.ManageNicknames,
  Permission.KickMembers,
  Permission.BanMembers,
  Permission.TimeoutMembers,
  Permission.ManageMessages,
  Permission.ManageThreads,
  Permission.MentionEveryone,
  Permission.MuteMembers,
  Permission.DeafenMembers,
  Permission.MoveMembers,
  Permission.ViewAuditLog,
  Permission.PrioritySpeaker,
);

/** What "Create Role" offers to begin with. */
export const ROLE_PRESETS: readonly RolePreset[] = [
  {
    id: 'member',
    name: 'Member',
    color: '#99aab5',
    desc: 'Standard access — chat, react, join voice.',
    permissions: MEMBER_PERMISSIONS,
  },
  {
    id: 'moderator',
    name: 'Moderator',
    color: '#3ba55d',
    desc: 'Moderate chat and members, manage messages.',
    // They share no bit.
    permissions: MEMBER_PERMISSIONS + MODERATOR_EXTRAS,
  },
  {
    id: 'admin',
    name: 'Admin',
    color: '#5865f2',
    desc: 'Full access except deleting the server (owner only).',
    permissions: 2 ** Permission.Administrator - 1,
  },
  {
    id: 'custom',
    name: 'Custom',
    color: '#6d5cff',
    desc: 'Start from scratch with no permissions.',
    permissions: 0,
  },
];
