/** Signing in and up, refreshing, signing out, and forgotten passwords. */
import { randomUUID } from 'node:crypto';
import type { AuthSession } from '@/core/wire/account';
import { addressOf } from '../address';
import type { Area } from '../area';
import { Attempts } from '../attempts';
import { findInvite } from '../founding';
import { joinServer } from '../joining';
import { MailedCodes } from '../mailedCodes';
import { acceptAuthenticatorCode, acceptRecoveryCode } from '../mfa';
import { createUser, findByName, requireFreeEmail, requireFreeUserName } from '../people';
import { badRequest, notFound, Refusal } from '../refusal';
import { checkPassword, digest, hashPassword, newSecret } from '../secrets';
import type { UserRecord } from '../state';

const CHALLENGE_MS = 5 * 60_000;
/**
 * Trust is kept with the person's record and so is measured by the calendar clock, while
 * challenges live in memory and use the clock of the running process.
 */
const TRUST_MS = 30 * 24 * 3600_000;
const MAX_TRUSTED_DEVICES = 20;

export function authRoutes({ handlePublic, world, sessions, mail, hub, chat, activities }: Area): void {
  const codes = new MailedCodes(world, mail);
  const passwords = new Attempts(10);
  const secondFactors = new Attempts(10);
  const registrations = new Attempts(5);
  const resets = new Attempts(5);
  /** Sign-ins that wait for their second factor. */
  const challenges = new Map<string, { userId: string; passwordHash: string | null; expiresAt: number }>();

  handlePublic('login', async ({ body, request }) => {
    const { userName: name, password } = body;
    const from = addressOf(request);
    // Tries are counted per address and name, so failures from one address don't use up the tries
    // of the same person elsewhere. Lower case keeps other spellings from getting a count of their
    // own.
    const key = `${from} ${name.toLowerCase()}`;
    const user = findByName(world, name);
    const passwordHash = user?.passwordHash;
    // An unknown name goes through the same check with no hash, and ends in the same message as a
    // wrong password.
    const isRight = await checkPassword(password, passwordHash, {
      from,
      begin: () => passwords.count(key),
    });
    // While it was checked, a new password may have taken its place.
    if (!isRight || !user || user.passwordHash !== passwordHash)
      throw new Refusal(401, 'Wrong username or password.');
    passwords.clear(key);
    // Only digests of device tokens are stored, so the token is digested before it is compared.
    // Without a token the value is null, which matches no device.
    const device = body.trustedDeviceToken === null ? null : digest(body.trustedDeviceToken);
    const trusted = user.trustedDevices.some(
      ({ hash, expiresAt }) => hash === device && expiresAt > Date.now(),
    );
    // The session starts at once for people without a second factor and on devices trusted
    // earlier. Everyone else gets a challenge to answer through completeMfaLogin.
    if (!user.mfa?.enabled || trusted) return sessions.start(user);
    // Abandoned challenges are cleared here, whenever a new one is about to be made, so the map
    // needs no timer.
    for (const [token, { expiresAt }] of challenges)
      if (expiresAt < performance.now()) challenges.delete(token);
    const challengeToken = newSecret();
    const expiresAt = performance.now() + CHALLENGE_MS;
    challenges.set(challengeToken, { userId: user.id, passwordHash: user.passwordHash, expiresAt });
    return { mfaRequired: true, challengeToken };
  });

  handlePublic('completeMfaLogin', ({ body }): AuthSession => {
    const { challengeToken: token, code } = body;
    const challenge = challenges.get(token);
    const user = challenge && world.users.get(challenge.userId);
    if (
      !challenge ||
      !user?.mfa ||
      challenge.expiresAt < performance.now() ||
      // The first factor was a password that is no longer good.
      challenge.passwordHash !== user.passwordHash
    ) {
      throw badRequest('This sign-in took too long. Please start again.');
    }
    // Counted before the code is looked at, so wrong ones count too. The count belongs to the
    // person and not to the challenge, so signing in afresh doesn't reset it.
    secondFactors.count(user.id);
    // A recovery code is tried only when the input fails as an authenticator code.
    if (!acceptAuthenticatorCode(user.mfa, code) && !acceptRecoveryCode(user.mfa, code)) {
      throw badRequest('That code is not right.');
    }
    // Removed only after a right code. A mistyped one leaves the challenge open for another try
    // until its five minutes are over.
    challenges.delete(token);
    secondFactors.clear(user.id);
    const session = sessions.start(user);
    return body.trustDevice ? { ...session, trustedDeviceToken: trustDevice(user) } : session;
  });

  handlePublic('register', async ({ body, request }) => {
    const { userName, email } = body;
    // From here on, inviteCode is the id of the invite found, not the text as typed.
    // verifyRegistration looks the invite up by this id.
    const inviteCode = findInvite(world, body.inviteCode)?.id;
    if (!inviteCode) throw badRequest('That invite code is not valid.');
    requireFreeUserName(world, userName);
    const displayName = body.displayName ?? userName;
    requireFreeEmail(world, email);
    const passwordHash = await hashPassword(body.password, {
      from: addressOf(request),
      // Each of them mails a code, and the address may be a stranger's.
      begin: () => registrations.count(email.toLowerCase()),
    });
    // No account exists yet. The token stands for the registration, whose data waits with the
    // mailed code until verifyRegistration creates the person.
    const pendingToken = randomUUID();
    await codes.send('registration', pendingToken, {
      email,
      subject: 'Welcome to Velmora',
      registration: { userName, displayName, inviteCode, passwordHash },
    });
    return { pendingToken, email };
  });

  handlePublic('resendRegistration', async ({ body }) => {
    const { token } = body;
    const pending = codes.pending('registration', token);
    if (!pending?.registration) throw badRequest('This registration has ended. Please start over.');
    // The pending data goes along again under the same token, so the page that waits for the code
    // can carry on with what it has.
    await codes.send('registration', token, { ...pending, subject: 'Welcome to Velmora' });
    return { message: `A new code is on its way to ${pending.email}.` };
  });

  handlePublic('verifyRegistration', ({ body }) => {
    const { registration, email } = codes.redeem('registration', body.token, body.code);
    if (!registration) throw badRequest('Invalid or expired code.');
    // Someone else may have been quicker with the name, the address or the invite.
    const { inviteCode, passwordHash, displayName, userName } = registration;
    // From these checks to the new session nothing is awaited, so two registrations can't both
    // take the same name or use up the same single invite.
    requireFreeUserName(world, userName);
    requireFreeEmail(world, email);
    const invite = world.invites.get(inviteCode);
    if (!invite) throw badRequest('That invite code has been used meanwhile.');
    // A single-use invite is spent only after the name and address have passed, so a refusal there
    // leaves it for others.
    if (!invite.reusable) world.invites.delete(invite.id);
    const user = createUser(world, {
      userName,
      displayName,
      passwordHash,
      email,
      emailVerified: true,
    });
    if (invite.serverId) joinServer({ world, hub, chat, activities }, user, invite.serverId);
    return sessions.start(user);
  });

  handlePublic('refresh', ({ body }) => sessions.refresh(body.refreshToken));

  handlePublic('logout', ({ body }) => {
    // A token without a session is passed over in silence, so signing out twice is no error.
    const session = sessions.find(body.refreshToken);
    if (session) sessions.end(session.id);
  });

  handlePublic('forgotPassword', async ({ body }) => {
    const user = findByName(world, body.userName);
    // Accounts without a verified address or without a password get no mail, yet the answer is the
    // same.
    if (user?.email && user.emailVerified && user.passwordHash) {
      // The answer must not tell whether such an account exists.
      await codes
        .send('reset', user.id, { email: user.email, subject: 'Reset your password' })
        .catch((error) => {
          // Refusals, such as too many codes, are swallowed, since they would show that the
          // account exists. Other errors still come through.
          if (!(error instanceof Refusal)) throw error;
        });
    }
    return { message: 'If that account has a verified e-mail address, a code is on its way to it.' };
  });

  handlePublic('resetWithOtp', async ({ body, request }) => {
    const user = findByName(world, body.userName);
    const from = addressOf(request);
    const passwordHash = await hashPassword(body.newPassword, {
      from,
      begin() {
        // Counted before the code is redeemed, so a wrong code uses up a try as well.
        resets.count(`${from} ${body.userName.toLowerCase()}`);
        const sent = codes.redeem('reset', user?.id ?? '', body.code);
        // Whoever reads the former mailbox may be somebody else.
        if (sent.email !== user?.email) throw badRequest('Invalid or expired code.');
      },
    });
    if (!user) return;
    user.passwordHash = passwordHash;
    user.trustedDevices = [];
    user.pushTokens = [];
    // Unlike changePassword, this spares no session: the request comes from someone who isn't
    // signed in, so there is none to keep.
    sessions.endAll(user.id);
  });

  handlePublic('googleConfig', () => ({ enabled: false }));
  // Google sign-in is reported as switched off, and both of its later steps answer that it can't
  // be found.
  const noGoogle = () => {
    throw notFound('Google sign-in');
  };
  handlePublic('googleComplete', noGoogle);
  handlePublic('googleSignup', noGoogle);
}

function trustDevice(user: UserRecord): string {
  const token = newSecret();
  const current = user.trustedDevices.filter(({ expiresAt }) => expiresAt > Date.now());
  // Expired devices go first, then the oldest beyond the limit: with 20 still valid, the new one
  // makes 21 and the first in the list is dropped.
  user.trustedDevices = [...current, { hash: digest(token), expiresAt: Date.now() + TRUST_MS }].slice(
    -MAX_TRUSTED_DEVICES,
  );
  // The plain token leaves the server only here. The record keeps nothing but its digest.
  return token;
}
