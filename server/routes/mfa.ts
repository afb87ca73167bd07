/** Setting up and ending the second factor. */
import type { Area } from '../area';
import { Attempts } from '../attempts';
import {
  acceptAuthenticatorCode,
  acceptRecoveryCode,
  authenticatorUri,
  newMfaSecret,
  replaceRecoveryCodes,
} from '../mfa';
import { badRequest } from '../refusal';
import type { MfaRecord, UserRecord } from '../state';

/**
 * Keeps a user's second factor in user.mfa, which is empty, set up but not yet enabled, or
 * enabled. Setup stores a fresh secret first; a code accepted against that record then enables it
 * and brings the recovery codes. The routes that take a code go through requireCode, so they share
 * one count of attempts per user.
 */
export function mfaRoutes({ handle }: Area): void {
  const attempts = new Attempts(10);

  function requireCode(
    user: UserRecord,
    code: string,
    accept: (mfa: MfaRecord, code: string) => boolean,
  ): MfaRecord {
    // Counted before the check, because a wrong code throws and never reaches clear.
    attempts.count(user.id);
    if (!user.mfa || !accept(user.mfa, code)) {
      throw badRequest('That code is not right.');
    }
    attempts.clear(user.id);
    return user.mfa;
  }

  handle('getMfaSettings', ({ user: { mfa } }) => ({
    enabled: mfa?.enabled ?? false,
    recoveryCodesRemaining: mfa?.recoveryHashes.length ?? 0,
  }));

  handle('beginMfaSetup', ({ user }) => {
    if (user.mfa?.enabled) throw badRequest('MFA is already on.');
    const secret = newMfaSecret();
    // Beginning again before setup is complete replaces the earlier secret; the factor stays off
    // until completeMfaSetup.
    user.mfa = { secret, enabled: false, recoveryHashes: [], lastStep: 0 };
    return { secret, otpauthUri: authenticatorUri(user.userName, secret) };
  });

  handle('completeMfaSetup', ({ user, body }) => {
    if (user.mfa?.enabled) throw badRequest('MFA is already on.');
    const mfa = requireCode(user, body.code, acceptAuthenticatorCode);
    mfa.enabled = true;
    return { recoveryCodes: replaceRecoveryCodes(mfa) };
  });

  handle('regenerateMfaRecoveryCodes', ({ user, body }) => {
    if (!user.mfa?.enabled) throw badRequest('MFA is off.');
    return { recoveryCodes: replaceRecoveryCodes(requireCode(user, body.code, acceptAuthenticatorCode)) };
  });

  handle('disableMfa', ({ user, body }) => {
    if (!user.mfa?.enabled) throw badRequest('MFA is off.');
    // A recovery code is looked at only when the authenticator check has failed.
    requireCode(
      user,
      body.code,
      (mfa, code) => acceptAuthenticatorCode(mfa, code) || acceptRecoveryCode(mfa, code),
    );
    user.mfa = null;
    user.trustedDevices = [];
  });
}
