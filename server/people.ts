/** Rules for accounts that sign-up, profile and seed share. */
import { Refusal } from './refusal';
import { newId, now, type UserRecord, type World } from './state';

/**
 * Ignores case, and spaces around the name that is looked for. Stored names are not trimmed, so
 * they have to be saved without such spaces to be found.
 */
export function findByName(world: World, userName: string): UserRecord | undefined {
  const wanted = userName.trim().toLowerCase();
  return [...world.users.values()].find((user) => user.userName.toLowerCase() === wanted);
}

/**
 * Reserves nothing: the name stays free for others until the account is added.
 */
export function requireFreeUserName(world: World, userName: string): void {
  if (findByName(world, userName)) throw new Refusal(409, 'That username is taken.');
}

/**
 * An account without an address matches nobody. `exceptId` lets people keep their own address when
 * they save their profile.
 */
export function requireFreeEmail(world: World, email: string, exceptId?: string): void {
  const wanted = email.toLowerCase();
  const owner = [...world.users.values()].find((user) => user.email?.toLowerCase() === wanted);
  if (owner && owner.id !== exceptId) throw new Refusal(409, 'That e-mail address is already in use.');
}

/**
 * Checks nothing itself, so callers make sure beforehand that name and address are free. `given`
 * is spread last and wins over each default, even where it holds an explicit `undefined`.
 */
export function createUser(
  world: World,
  given: Pick<UserRecord, 'userName'> & Partial<UserRecord>,
): UserRecord {
  return world.users.add({
    id: newId(),
    displayName: given.userName,
    email: null,
    emailVerified: false,
    role: null,
    status: 'online',
    avatarUrl: null,
    bannerUrl: null,
    bannerColor: null,
    accentColor: null,
    customStatus: null,
    badgeText: null,
    badgeIcon: null,
    badgeColor: null,
    nameplateUrl: null,
    passwordHash: null,
    createdAt: now(),
    mfa: null,
    trustedDevices: [],
    mutedIds: [],
    savedMessageIds: [],
    extras: {
      bannerPreset: null,
      themeSongUrl: null,
      themeSongTitle: null,
      nowType: null,
      nowText: null,
      mood: null,
    },
    character: null,
    pushTokens: [],
    ...given,
  });
}
