/*
 * Checks the bodies of the account endpoints, from signing in and up to the profile and push
 * tokens. Shapes that several bodies need are made once at the top, so a new password or a
 * username obeys the same limits wherever it is chosen. `accountBodies` then joins them with
 * `record`, which demands its fields unless their shape is optional, or with `changes`, where each
 * may be left out.
 */
import * as v from 'valibot';
import {
  changes,
  colour,
  flag,
  idList,
  oneOf,
  record,
  text,
  textOrNull,
  uploadUrl,
  uploadUrlOrNull,
} from './fields';
import { userStatus } from './people';

const EMAIL = /^[^\s@<>"]+@[^\s@<>"]+\.[^\s@<>"]+$/;
const NO_EMAIL = 'Enter a valid e-mail address.';
const email = v.pipe(text('E-mail', { min: 1, max: 254 }), v.regex(EMAIL, NO_EMAIL));
/**
 * Blank text has already become null when the check runs, so an address can be emptied but not
 * replaced by a malformed one.
 */
const emailOrNull = v.pipe(
  textOrNull('E-mail', 254),
  v.check((address) => !address || EMAIL.test(address), NO_EMAIL),
);
/** What people sign in with: their username, or their address. */
const loginName = text('Username', { min: 1, max: 254 });
/**
 * Trimmed before it is measured. `\w` covers ASCII letters only, so `zoë` is long enough but
 * refused.
 */
const userName = v.pipe(
  text('Username', { min: 3, max: 32 }),
  v.regex(/^\w+$/, 'A username has only letters, numbers and _.'),
);
/**
 * Untrimmed, as in `login`: blanks at the ends count towards the 8 and have to be typed again when
 * signing in.
 */
const newPassword = text('Password', { min: 8, max: 128, trim: false });
const inviteCode = text('Invite code', { min: 1, max: 64 });
/**
 * Left out, null and blank all end as null.
 */
const signUpName = v.optional(textOrNull('Display name', 48), null);

/**
 * A missing code is refused in these words too, since `record` asks the field's own shape for its
 * message.
 */
const mailedCode = v.pipe(v.string('Invalid or expired code.'), v.trim());
const mfaCode = text('Code', { min: 1, max: 40 });
const registration = text('Registration', { max: 100 });
const refreshToken = text('Refresh token', { max: 200 });
const trustedDeviceToken = v.nullish(text('Trusted device', { max: 200 }), null);
const googleState = text('State', { max: 200 });

const pushToken = text('Token', { min: 1, max: 4000 });

/**
 * Applied by `badgeIcon` only to what begins like an address, with `http:`, `https:` or a slash;
 * an emoji isn't held against it.
 */
const uploadedBadge = uploadUrl('Badge');
/** An emoji, or a picture that was uploaded here: everybody's client shows it unasked. */
const badgeIcon = v.pipe(
  textOrNull('Badge', 2000),
  v.check(
    (icon) => !icon || !/^(https?:|\/)/i.test(icon) || v.is(uploadedBadge, icon),
    'Badge must be a file that was uploaded here.',
  ),
);

/**
 * Each key has to be the name of an endpoint: `BodyOf` looks bodies up by it and gives undefined
 * for an endpoint without one.
 */
export const accountBodies = {
  login: record({
    userName: loginName,
    password: text('Password', { min: 1, max: 1000, trim: false }),
    trustedDeviceToken,
  }),
  completeMfaLogin: record({
    challengeToken: text('Challenge', { max: 200 }),
    code: mfaCode,
    trustDevice: v.optional(flag('Trusting this device'), false),
  }),
  register: record({ inviteCode, userName, password: newPassword, displayName: signUpName, email }),
  verifyRegistration: record({ token: registration, code: mailedCode }),
  resendRegistration: record({ token: registration }),
  googleComplete: record({ state: googleState, code: text('Code', { max: 2000 }), trustedDeviceToken }),
  googleSignup: record({ state: googleState, inviteCode, userName, displayName: signUpName }),
  refresh: record({ refreshToken }),
  logout: record({ refreshToken }),
  forgotPassword: record({ userName: loginName }),
  resetWithOtp: record({ userName: loginName, code: mailedCode, newPassword }),

  updateProfile: changes({
    displayName: text('Display name', { min: 1, max: 48 }),
    email: emailOrNull,
    customStatus: textOrNull('Status text', 128),
    status: userStatus,
    accentColor: colour('Profile colour'),
    bannerColor: colour('Banner colour'),
    badgeText: textOrNull('Badge text', 24),
    badgeIcon,
    badgeColor: colour('Badge colour'),
    avatarUrl: uploadUrlOrNull('Avatar'),
    bannerUrl: uploadUrlOrNull('Banner'),
    nameplateUrl: uploadUrlOrNull('Nameplate'),
  }),
  requestEmailChange: record({ email }),
  confirmEmailChange: record({ code: mailedCode }),
  verifyEmail: record({ code: mailedCode }),
  changePassword: record({
    currentPassword: text('Current password', { max: 1000, trim: false }),
    newPassword,
  }),
  completeMfaSetup: record({ code: mfaCode }),
  regenerateMfaRecoveryCodes: record({ code: mfaCode }),
  disableMfa: record({ code: mfaCode }),
  registerPushToken: record({ platform: oneOf('Platform', ['web', 'android']), token: pushToken }),
  removePushToken: record({ token: pushToken }),
  setMuted: record({ ids: idList('Muted channels') }),
};
