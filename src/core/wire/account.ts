/*
 * Describes the calls by which people register, sign in and look after their account, with the
 * shape of what each answers. A sign-in gives a session at once or first a challenge; by Google it
 * may also ask for an invite. Callers therefore have to tell the shapes apart before they read any
 * token. Calls whose `send()` names no type declare no answer here.
 */
import { get, send } from './endpoint';
import type { CurrentUser } from './people';
import type { IsoTime } from './values';

/**
 * Six calls can end in this shape, `refresh` among them: it answers a whole session,
 * `refreshToken` included, and not just a new access token.
 */
export interface AuthSession {
  accessToken: string;
  accessTokenExpiresAt: IsoTime;
  refreshToken: string;
  user: CurrentUser;
  trustedDeviceToken?: string;
}

/**
 * A session has no `mfaRequired`, so `'mfaRequired' in answer` tells the two apart, and TypeScript
 * narrows by it.
 */
export interface MfaChallenge {
  mfaRequired: true;
  challengeToken: string;
}

/**
 * Registering signs nobody in yet: the session comes from `verifyRegistration`.
 */
export interface PendingRegistration {
  pendingToken: string;
  email: string;
}

/**
 * Only `googleComplete` can answer this, as the third shape beside a session and a challenge.
 */
export interface GoogleNeedsInvite {
  needsInvite: true;
  email: string;
  suggestedUserName: string;
  displayName?: string;
}

export interface MfaSettings {
  enabled: boolean;
  recoveryCodesRemaining: number;
}

/**
 * Either map may be missing, so read them with a fallback.
 */
export interface UnreadCounts {
  channels?: Record<string, number>;
  conversations?: Record<string, number>;
}

/**
 * Some paths serve two calls that differ by method alone, such as `me` with GET and
 * `updateProfile` with PATCH.
 */
export const accountEndpoints = {
  login: send<AuthSession | MfaChallenge>()('POST', '/api/auth/login'),
  completeMfaLogin: send<AuthSession>()('POST', '/api/auth/mfa/verify'),
  register: send<PendingRegistration>()('POST', '/api/auth/register'),
  verifyRegistration: send<AuthSession>()('POST', '/api/auth/verify-registration'),
  resendRegistration: send<{ message: string }>()('POST', '/api/auth/resend-registration'),
  googleConfig: get<{ enabled: boolean }>()('/api/auth/google/config'),
  googleComplete: send<AuthSession | MfaChallenge | GoogleNeedsInvite>()('POST', '/api/auth/google/complete'),
  googleSignup: send<AuthSession>()('POST', '/api/auth/google/signup'),
  refresh: send<AuthSession>()('POST', '/api/auth/refresh'),
  logout: send()('POST', '/api/auth/logout'),
  forgotPassword: send<{ message: string }>()('POST', '/api/auth/forgot'),
  resetWithOtp: send()('POST', '/api/auth/reset-otp'),
  me: get<CurrentUser>()('/api/me'),
  updateProfile: send<CurrentUser>()('PATCH', '/api/me'),
  sendVerification: send()('POST', '/api/me/send-verification'),
  requestEmailChange: send()('POST', '/api/me/email-change'),
  confirmEmailChange: send<CurrentUser>()('POST', '/api/me/email-change/confirm'),
  verifyEmail: send()('POST', '/api/me/verify-email'),
  changePassword: send()('POST', '/api/me/password'),
  getMfaSettings: get<MfaSettings>()('/api/me/mfa'),
  beginMfaSetup: send<{ otpauthUri: string; secret: string }>()('POST', '/api/me/mfa/setup'),
  completeMfaSetup: send<{ recoveryCodes: string[] }>()('POST', '/api/me/mfa/setup/verify'),
  regenerateMfaRecoveryCodes: send<{ recoveryCodes: string[] }>()('POST', '/api/me/mfa/recovery-codes'),
  disableMfa: send()('POST', '/api/me/mfa/disable'),
  registerPushToken: send()('POST', '/api/me/push-tokens'),
  removePushToken: send()('DELETE', '/api/me/push-tokens'),
  webPushKey: get<{ publicKey: string }>()('/api/me/web-push-key'),
  sendPushTest: send<{ sent?: number; subscriptions?: number; error?: string }>()(
    'POST',
    '/api/me/push-test',
  ),
  muted: get<string[]>()('/api/me/muted'),
  setMuted: send()('PUT', '/api/me/muted'),
  getUnread: get<UnreadCounts>()('/api/me/unread'),
} as const;
