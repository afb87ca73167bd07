/*
 * Turns the stored account into editable text and tells whether edits differ from it. Both go
 * through the same conversion, so a missing value and an emptied field compare as equal.
 */
import type { BodyOf } from '@/core/wire/endpoints';
import type { CurrentUser } from '@/core/wire/people';

const DEFAULT_PROFILE_COLOR = '#5b6eff';

/** The fields of the account that are edited here and saved with a button. Empty text for none. */
export type AccountEdits = Record<
  keyof Pick<
    BodyOf<'updateProfile'>,
    'displayName' | 'customStatus' | 'accentColor' | 'badgeText' | 'badgeIcon' | 'badgeColor'
  >,
  string
>;

/**
 * The colour uses || where the others use ??, so an empty colour also becomes the default.
 */
export function accountEdits(user: CurrentUser | null): AccountEdits {
  return {
    displayName: user?.displayName ?? '',
    customStatus: user?.customStatus ?? '',
    accentColor: user?.accentColor || DEFAULT_PROFILE_COLOR,
    badgeText: user?.badgeText ?? '',
    badgeIcon: user?.badgeIcon ?? '',
    badgeColor: user?.badgeColor ?? '',
  };
}

export function differs(edits: AccountEdits, user: CurrentUser | null): boolean {
  // A stored customStatus of null becomes '', so an untouched field is not reported as a change. A
  // null user compares against the blank defaults.
  const stored = accountEdits(user);
  return Object.entries(edits).some(([field, value]) => value !== stored[field as keyof AccountEdits]);
}
