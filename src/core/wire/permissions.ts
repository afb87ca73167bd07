/**
 * The rights within a server, by bit number. A mask travels as a plain JSON number of up to 49 bits,
 * so it is always tested as a BigInt: 32-bit arithmetic would lose the upper bits.
 */
export const Permission = {
  ViewChannels: 0,
  ManageChannels: 1,
  ManageRoles: 2,
  CreateExpressions: 3,
  ManageExpressions: 4,
  ViewAuditLog: 5,
  ManageWebhooks: 6,
  ManageServer: 7,
  CreateInvite: 8,
  ChangeNickname: 9,
  ManageNicknames: 10,
  KickMembers: 11,
  BanMembers: 12,
  TimeoutMembers: 13,
  SendMessages: 14,
  SendMessagesInThreads: 15,
  CreatePublicThreads: 16,
  CreatePrivateThreads: 17,
  EmbedLinks: 18,
  AttachFiles: 19,
  AddReactions: 20,
  UseExternalEmojis: 21,
  UseExternalStickers: 22,
  MentionEveryone: 23,
  ManageMessages: 24,
  ManageThreads: 25,
  ReadMessageHistory: 26,
  SendTtsMessages: 27,
  SendVoiceMessages: 28,
  CreatePolls: 29,
  PinMessages: 30,
  BypassSlowmode: 31,
  Connect: 32,
  Speak: 33,
  Video: 34,
  UseSoundboard: 35,
  UseExternalSounds: 36,
  UseVoiceActivity: 37,
  PrioritySpeaker: 38,
  MuteMembers: 39,
  DeafenMembers: 40,
  MoveMembers: 41,
  SetVoiceStatus: 42,
  UseApplicationCommands: 43,
  UseActivities: 44,
  UseExternalApps: 45,
  CreateEvents: 46,
  ManageEvents: 47,
  Administrator: 48,
} as const;

export type PermissionBit = (typeof Permission)[keyof typeof Permission];

/** Joins bits into a mask. */
export function permissionMask(...bits: PermissionBit[]): number {
  return Number(bits.reduce((mask, bit) => mask | (1n << BigInt(bit)), 0n));
}

/** Whether the mask itself holds the bit. */
export function hasPermissionBit(mask: number, bit: PermissionBit): boolean {
  return (BigInt(mask) & (1n << BigInt(bit))) !== 0n;
}

/** The mask with one bit set or cleared. All others stay, also those of rights that are not known here. */
export function setPermissionBit(mask: number, bit: PermissionBit, on: boolean): number {
  const wanted = 1n << BigInt(bit);
  return Number(on ? BigInt(mask) | wanted : BigInt(mask) & ~wanted);
}

/** Whether the holder of the mask may do something: Administrator stands for every right. */
export function hasPermission(mask: number, bit: PermissionBit): boolean {
  return hasPermissionBit(mask, Permission.Administrator) || hasPermissionBit(mask, bit);
}

/** What every member of a new server may do. */
export const MEMBER_PERMISSIONS = 0x783f347dc301;
/** The owner's mask: Administrator alone. */
export const OWNER_PERMISSIONS = permissionMask(Permission.Administrator);
