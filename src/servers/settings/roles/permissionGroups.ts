/*
 * Puts the permissions of a role into words: the constant below is pure data, grouped under
 * headings, and holds no bit values itself. Each entry points to its right by name, and that name
 * has to be looked up in `Permission` to get the bit number. The seven groups laid end to end give
 * 49 entries, which permissionTables.test.ts compares with the keys of `Permission`, order
 * included. A right that is added, renamed or moved there therefore has to be changed here in the
 * same place. The import is for types alone, so it is erased and this table loads nothing at
 * runtime.
 */
import type { Permission } from '@/core/wire/permissions';

/**
 * One right as a person reads it. Nothing here says whether a role has the right: for that, the
 * bit number found under `key` is tested against the role's `permissions` number. With
 * Administrator, for example, the key leads to bit 48, so a role holds it when its number contains
 * 2 ** 48.
 */
export interface PermissionText {
  /**
   * The name of the right and not its number, so a misspelt or removed name fails to compile. The
   * type can't notice a right that is left out or listed twice, since both are still valid arrays;
   * the test of the tables catches these. Two entries swapped within a group also compile, and
   * fail there too.
   */
  key: keyof typeof Permission;
  label: string;
  /**
   * One or two full sentences for somebody who decides whether to grant the right. It is plain
   * text that no type or test ties to what the right does, so a change in a right's effect has to
   * be carried over here by hand.
   */
  desc: string;
}

/**
 * A heading with a run of neighbouring rights under it. The groups follow the order of the keys,
 * so a group can't collect rights from different places: General takes positions 0 to 7,
 * Membership 8 to 13, Text 14 to 31, Voice 32 to 42, Apps 43 to 45, Events 46 and 47, and Advanced
 * has 48 alone. Moving a right to another heading works only at the border of two neighbouring
 * groups; anywhere else it breaks the order.
 */
interface PermissionGroup {
  /**
   * Stands for the group in words only. No key or id goes with it, so nothing but the position and
   * this text tells one group from another.
   */
  title: string;
  /**
   * The order counts, as the test flattens these lists without sorting them. A new right goes
   * where its key stands in `Permission`, even if another place would read better. `readonly`
   * keeps users of the shared table from sorting or extending it in place; they have to copy it
   * first.
   */
  perms: readonly PermissionText[];
}

/** Every right in words, in the order of the bits. */
export const PERMISSION_GROUPS: readonly PermissionGroup[] = [
  {
    title: 'General Server Permissions',
    perms: [
      {
        key: 'ViewChannels',
        label: 'View Channels',
        desc: 'Allows members to view channels by default (excluding private channels).',
      },
      {
        key: 'ManageChannels',
        label: 'Manage Channels',
        desc: 'Allows members to create, edit or delete channels.',
      },
      {
        key: 'ManageRoles',
        label: 'Manage Roles',
        desc: 'Allows members to create new roles and edit or delete roles lower than their highest role.',
      },
      {
        key: 'CreateExpressions',
        label: 'Create Expressions',
        desc: 'Allows members to add custom emojis, stickers and sounds in this server.',
      },
      {
        key: 'ManageExpressions',
        label: 'Manage Expressions',
        desc: 'Allows members to edit or remove custom emojis, stickers and sounds.',
      },
      {
        key: 'ViewAuditLog',
        label: 'View Audit Log',
        desc: 'Allows members to view a record of who made which changes in the server.',
      },
      {
        key: 'ManageWebhooks',
        label: 'Manage Webhooks',
        desc: 'Allows members to create, edit or delete webhooks.',
      },
      {
        key: 'ManageServer',
        label: 'Manage Server',
        desc: "Allow members to change this server's name, icon, banner, and view all invites.",
      },
    ],
  },
  {
    title: 'Membership Permissions',
    perms: [
      {
        key: 'CreateInvite',
        label: 'Create Invite',
        desc: 'Allows members to invite new people to this server.',
      },
      {
        key: 'ChangeNickname',
        label: 'Change Nickname',
        desc: 'Allows members to change their own nickname, a custom name just for this server.',
      },
      {
        key: 'ManageNicknames',
        label: 'Manage Nicknames',
        desc: 'Allows members to change the nicknames of other members.',
      },
      {
        key: 'KickMembers',
        label: 'Kick Members',
        desc: 'Kick will remove other members from this server. Kicked members can rejoin with a new invite.',
      },
      {
        key: 'BanMembers',
        label: 'Ban Members',
        desc: 'Allows members to permanently ban and delete the message history of other members.',
      },
      {
        key: 'TimeoutMembers',
        label: 'Time out Members',
        desc: 'When put in time-out, a user cannot send messages, react, or speak in voice channels.',
      },
    ],
  },
  {
    title: 'Text Channel Permissions',
    perms: [
      {
        key: 'SendMessages',
        label: 'Send Messages',
        desc: 'Allow members to send messages in text channels.',
      },
      {
        key: 'SendMessagesInThreads',
        label: 'Send Messages in Threads',
        desc: 'Allow members to send messages in threads.',
      },
      {
        key: 'CreatePublicThreads',
        label: 'Create Public Threads',
        desc: 'Allow members to create threads that everyone in a channel can view.',
      },
      {
        key: 'CreatePrivateThreads',
        label: 'Create Private Threads',
        desc: 'Allow members to create invite-only threads.',
      },
      {
        key: 'EmbedLinks',
        label: 'Embed Links',
        desc: 'Allows links that members share to show embedded content in text channels.',
      },
      {
        key: 'AttachFiles',
        label: 'Attach Files',
        desc: 'Allows members to upload files or media in text channels.',
      },
      {
        key: 'AddReactions',
        label: 'Add Reactions',
        desc: 'Allows members to add new emoji reactions to a message.',
      },
      {
        key: 'UseExternalEmojis',
        label: 'Use External Emojis',
        desc: 'Allows members to use emojis from other servers.',
      },
      {
        key: 'UseExternalStickers',
        label: 'Use External Stickers',
        desc: 'Allows members to use stickers from other servers.',
      },
      {
        key: 'MentionEveryone',
        label: 'Mention @everyone, @here and All Roles',
        desc: 'Allows members to use @everyone or @here, and mention all roles.',
      },
      {
        key: 'ManageMessages',
        label: 'Manage Messages',
        desc: 'Allows members to delete messages by other members or pin any message.',
      },
      {
        key: 'ManageThreads',
        label: 'Manage Threads and Posts',
        desc: 'Allows members to rename, delete, close and slow-mode threads.',
      },
      {
        key: 'ReadMessageHistory',
        label: 'Read Message History',
        desc: 'Allows members to read previous messages sent in channels.',
      },
      {
        key: 'SendTtsMessages',
        label: 'Send Text-to-speech Messages',
        desc: 'Allows members to send /tts messages heard by anyone focused on the channel.',
      },
      {
        key: 'SendVoiceMessages',
        label: 'Send Voice Messages',
        desc: 'Allows members to send voice messages.',
      },
      { key: 'CreatePolls', label: 'Create Polls', desc: 'Allows members to create polls.' },
      { key: 'PinMessages', label: 'Pin Messages', desc: 'Allows members to pin or unpin any message.' },
      {
        key: 'BypassSlowmode',
        label: 'Bypass Slowmode',
        desc: 'Allows members to send messages without being affected by slowmode.',
      },
    ],
  },
  {
    title: 'Voice Channel Permissions',
    perms: [
      { key: 'Connect', label: 'Connect', desc: 'Allows members to join voice channels and hear others.' },
      { key: 'Speak', label: 'Speak', desc: 'Allows members to talk in voice channels.' },
      {
        key: 'Video',
        label: 'Video',
        desc: 'Allows members to share their video, screen share or stream a game.',
      },
      {
        key: 'UseSoundboard',
        label: 'Use Soundboard',
        desc: 'Allows members to send sounds from the server soundboard.',
      },
      {
        key: 'UseExternalSounds',
        label: 'Use External Sounds',
        desc: 'Allows members to use sounds from other servers.',
      },
      {
        key: 'UseVoiceActivity',
        label: 'Use Voice Activity',
        desc: 'Allows members to speak in voice channels by simply talking.',
      },
      {
        key: 'PrioritySpeaker',
        label: 'Priority Speaker',
        desc: 'Allows members to be more easily heard in voice channels.',
      },
      {
        key: 'MuteMembers',
        label: 'Mute Members',
        desc: 'Allows members to mute other members in voice channels for everyone.',
      },
      {
        key: 'DeafenMembers',
        label: 'Deafen Members',
        desc: 'Allows members to deafen other members in voice channels.',
      },
      {
        key: 'MoveMembers',
        label: 'Move Members',
        desc: 'Allows members to disconnect or move other members between voice channels.',
      },
      {
        key: 'SetVoiceStatus',
        label: 'Set Voice Channel Status',
        desc: 'Allows members to create and edit voice channel status.',
      },
    ],
  },
  {
    title: 'Apps Permissions',
    perms: [
      {
        key: 'UseApplicationCommands',
        label: 'Use Application Commands',
        desc: 'Allows members to use commands from applications, including slash commands.',
      },
      { key: 'UseActivities', label: 'Use Activities', desc: 'Allows members to use Activities.' },
      {
        key: 'UseExternalApps',
        label: 'Use External Apps',
        desc: 'Allows apps that members added to their account to post messages.',
      },
    ],
  },
  {
    title: 'Events Permissions',
    perms: [
      { key: 'CreateEvents', label: 'Create Events', desc: 'Allows members to create events.' },
      { key: 'ManageEvents', label: 'Manage Events', desc: 'Allows members to edit and cancel events.' },
    ],
  },
  {
    title: 'Advanced Permissions',
    perms: [
      {
        key: 'Administrator',
        label: 'Administrator',
        desc: 'Members with this permission have every permission and bypass all channel-specific restrictions. This is a dangerous permission to grant.',
      },
    ],
  },
];
