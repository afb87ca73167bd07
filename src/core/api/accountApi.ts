/*
 * Each member turns plain arguments into one `call` with an endpoint's name and, where there is
 * something to send, a body, and hands back the promise. The path values are empty throughout, so
 * no member takes an account's id. Nothing is checked or kept here. `api` spreads these members
 * into one flat object, where a later group silently replaces an earlier member of the same name.
 */
import type { BodyOf } from '@/core/wire/endpoints';
import { call } from './request';

/** The signed-in account. */
export const accountApi = {
  me: () => call('me', {}),
  updateProfile: (patch: BodyOf<'updateProfile'>) => call('updateProfile', {}, { body: patch }),
  sendVerification: () => call('sendVerification', {}),
  requestEmailChange: (email: string) => call('requestEmailChange', {}, { body: { email } }),
  confirmEmailChange: (code: string) => call('confirmEmailChange', {}, { body: { code } }),
  verifyEmail: (code: string) => call('verifyEmail', {}, { body: { code } }),
  changePassword: (currentPassword: string, newPassword: string) =>
    call('changePassword', {}, { body: { currentPassword, newPassword } }),
  getMfaSettings: () => call('getMfaSettings', {}),
  beginMfaSetup: () => call('beginMfaSetup', {}),
  completeMfaSetup: (code: string) => call('completeMfaSetup', {}, { body: { code } }),
  regenerateMfaRecoveryCodes: (code: string) => call('regenerateMfaRecoveryCodes', {}, { body: { code } }),
  disableMfa: (code: string) => call('disableMfa', {}, { body: { code } }),
  registerPushToken: (token: string, platform: 'web' | 'android') =>
    call('registerPushToken', {}, { body: { token, platform } }),
  // The token travels in the body of the DELETE request and not in its path.
  removePushToken: (token: string) => call('removePushToken', {}, { body: { token } }),
  webPushKey: () => call('webPushKey', {}),
  sendPushTest: () => call('sendPushTest', {}),
  muted: () => call('muted', {}),
  setMuted: (ids: string[]) => call('setMuted', {}, { body: { ids } }),
  getUnread: () => call('getUnread', {}),
};
