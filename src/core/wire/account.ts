import { get, send } from './endpoint';
import type { CurrentUser } from './people';
import type { IsoTime } from './values';

export interface AuthSession {
  accessToken: string;
  accessTokenExpiresAt: IsoTime;
  refreshToken: string;
  user: CurrentUser;
  trustedDeviceToken?: string;
}

export interface MfaChallenge {
  mfaRequired: true;
  challengeToken: string;
}

export interface PendingRegistration {
  pendingToken: string;
  email: string;
}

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

export interface UnreadCounts {
  channels?: Record<string, number>;
  conversations?: Record<string, number>;
}

type Code = { code: string };

export const accountEndpoints = {
  login: send<
    { userName: string; password: string; trustedDeviceToken: string | null },
    AuthSession | MfaChallenge
  >()('POST', '/api/auth/login'),
  completeMfaLogin: send<{ challengeToken: string; code: string; trustDevice: boolean }, AuthSession>()(
    'POST',
    '/api/auth/mfa/verify',
  ),
  register: send<
    { inviteCode: string; userName: string; password: string; displayName?: string; email?: string },
    PendingRegistration
  >()('POST', '/api/auth/register'),
  verifyRegistration: send<{ token: string; code: string }, AuthSession>()(
    'POST',
    '/api/auth/verify-registration',
  ),
  resendRegistration: send<{ token: string }, { message: string }>()('POST', '/api/auth/resend-registration'),
  googleConfig: get<{ enabled: boolean }>()('/api/auth/google/config'),
  googleComplete: send<
    { state: string; code: string; trustedDeviceToken: string | null },
    AuthSession | MfaChallenge | GoogleNeedsInvite
  >()('POST', '/api/auth/google/complete'),
  googleSignup: send<
    { state: string; inviteCode: string; userName: string; displayName?: string },
    AuthSession
  >()('POST', '/api/auth/google/signup'),
  refresh: send<{ refreshToken: string }, AuthSession>()('POST', '/api/auth/refresh'),
  logout: send<{ refreshToken: string }>()('POST', '/api/auth/logout'),
  forgotPassword: send<{ userName: string }, { message: string }>()('POST', '/api/auth/forgot'),
  resetWithOtp: send<{ userName: string; code: string; newPassword: string }>()(
    'POST',
    '/api/auth/reset-otp',
  ),
  me: get<CurrentUser>()('/api/me'),
  updateProfile: send<Partial<CurrentUser>, CurrentUser>()('PATCH', '/api/me'),
  sendVerification: send()('POST', '/api/me/send-verification'),
  requestEmailChange: send<{ email: string }>()('POST', '/api/me/email-change'),
  confirmEmailChange: send<Code, CurrentUser>()('POST', '/api/me/email-change/confirm'),
  verifyEmail: send<Code>()('POST', '/api/me/verify-email'),
  changePassword: send<{ currentPassword: string; newPassword: string }>()('POST', '/api/me/password'),
  getMfaSettings: get<MfaSettings>()('/api/me/mfa'),
  beginMfaSetup: send<undefined, { otpauthUri: string; secret: string }>()('POST', '/api/me/mfa/setup'),
  completeMfaSetup: send<Code, { recoveryCodes: string[] }>()('POST', '/api/me/mfa/setup/verify'),
  regenerateMfaRecoveryCodes: send<Code, { recoveryCodes: string[] }>()('POST', '/api/me/mfa/recovery-codes'),
  disableMfa: send<Code>()('POST', '/api/me/mfa/disable'),
  registerPushToken: send<{ token: string; platform: 'web' | 'android' }>()('POST', '/api/me/push-tokens'),
  removePushToken: send<{ token: string }>()('DELETE', '/api/me/push-tokens'),
  webPushKey: get<{ publicKey: string }>()('/api/me/web-push-key'),
  sendPushTest: send<undefined, { sent?: number; subscriptions?: number; error?: string }>()(
    'POST',
    '/api/me/push-test',
  ),
  muted: get<string[]>()('/api/me/muted'),
  setMuted: send<{ ids: string[] }>()('PUT', '/api/me/muted'),
  getUnread: get<UnreadCounts>()('/api/me/unread'),
} as const;
