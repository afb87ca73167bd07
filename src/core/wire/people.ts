import type { InferOutput } from 'valibot';
import type { userStatus } from './input/people';

export type UserStatus = InferOutput<typeof userStatus>;

/** What others see of a person: a chosen status, or offline. */
export type Presence = UserStatus | 'offline';

interface ProfileLook {
  avatarUrl: string | null;
  bannerUrl: string | null;
  bannerColor: string | null;
  accentColor: string | null;
  customStatus: string | null;
  badgeText: string | null;
  badgeIcon: string | null;
  badgeColor: string | null;
  nameplateUrl: string | null;
}

export interface PersonSummary extends ProfileLook {
  id: string;
  userName: string;
  displayName: string;
  /** Platform-wide role: `Owner` and `Admin` mark platform staff. */
  role: string | null;
}

export interface CurrentUser extends PersonSummary {
  email: string | null;
  emailVerified: boolean;
  status: UserStatus;
}

export interface PeopleMethods {
  SetStatus(status: UserStatus): void;
  SetAway(away: boolean): void;
  RequestPresence(): void;
}

export interface PeopleEvents {
  PresenceChanged(userIds: string[]): void;
  AwayChanged(userIds: string[]): void;
  DndChanged(userIds: string[]): void;
  /** On one of the person's own devices. */
  MutedChannelsChanged(): void;
}
