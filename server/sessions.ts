/**
 * Sessions: short-lived signed access tokens, and refresh tokens that are replaced at every use.
 *
 * The answer that brings a new refresh token can get lost on the way, and two pages can send the same token
 * at once. So a token stays good until one of its successors has been used. Someone who presents an older
 * one has a copy that should not exist, and the whole session ends.
 */
import { createHmac, timingSafeEqual } from 'node:crypto';
import type { AuthSession } from '@/core/wire/account';
import { Refusal } from './refusal';
import { digest, newSecret } from './secrets';
import { newId, type SessionRecord, type UserRecord, type World } from './state';
import { currentUser } from './views';

const ACCESS_TOKEN_MS = 15 * 60_000;
const REFRESH_TOKEN_MS = 60 * 24 * 3600_000;
/** A page that sent the old token just before its sibling used the new one is no thief. */
const LATE_PAGE_MS = 60_000;
const MAX_TOKENS_KEPT = 200;

const ended = () => new Refusal(401, 'Your session has ended. Please sign in again.');

interface SignedIn {
  user: UserRecord;
  sessionId: string;
}

export class Sessions {
  private readonly endListeners: ((sessionId: string) => void)[] = [];

  constructor(private readonly world: World) {}

  onEnd(run: (sessionId: string) => void): void {
    this.endListeners.push(run);
  }

  start(user: UserRecord): AuthSession {
    const session = this.world.sessions.add({ id: newId(), userId: user.id, tokens: [] });
    return this.issue(session, user, null);
  }

  refresh(refreshToken: string): AuthSession {
    const session = this.world.sessions.get(refreshToken.split('.')[0] ?? '');
    const user = session && this.world.users.get(session.userId);
    const hash = digest(refreshToken);
    const token = session?.tokens.find((one) => one.hash === hash);
    if (!session || !user || !token || token.expiresAt < Date.now()) throw ended();
    if (token.retiredAt && Date.now() - token.retiredAt > LATE_PAGE_MS) {
      this.end(session.id);
      throw ended();
    }
    const previous = session.tokens.find((one) => one.hash === token.previous);
    if (previous) previous.retiredAt ??= Date.now();
    return this.issue(session, user, hash);
  }

  /** The person behind an access token; refuses a missing, forged or expired one. */
  check(accessToken: string | null): SignedIn {
    const [sessionId = '', expiry = '', signature = ''] = (accessToken ?? '').split('.');
    const expected = Buffer.from(this.sign(sessionId, expiry));
    const given = Buffer.from(signature);
    const genuine = given.length === expected.length && timingSafeEqual(given, expected);
    const session = genuine && Number(expiry) > Date.now() && this.world.sessions.get(sessionId);
    const user = session && this.world.users.get(session.userId);
    if (!user) throw new Refusal(401, 'Please sign in.');
    return { user, sessionId };
  }

  end(sessionId: string): void {
    this.world.sessions.delete(sessionId);
    for (const tell of this.endListeners) tell(sessionId);
  }

  /** The session a refresh token belongs to, if it is genuine. */
  find(refreshToken: string): SessionRecord | undefined {
    const session = this.world.sessions.get(refreshToken.split('.')[0] ?? '');
    const hash = digest(refreshToken);
    return session?.tokens.some((token) => token.hash === hash) ? session : undefined;
  }

  endAll(userId: string): void {
    for (const session of [...this.world.sessions.values()])
      if (session.userId === userId) this.end(session.id);
  }

  private issue(session: SessionRecord, user: UserRecord, previous: string | null): AuthSession {
    const refreshToken = `${session.id}.${newSecret()}`;
    session.tokens.push({
      hash: digest(refreshToken),
      previous,
      retiredAt: null,
      expiresAt: Date.now() + REFRESH_TOKEN_MS,
    });
    session.tokens.splice(0, session.tokens.length - MAX_TOKENS_KEPT);
    const expiresAt = Date.now() + ACCESS_TOKEN_MS;
    return {
      accessToken: `${session.id}.${expiresAt}.${this.sign(session.id, String(expiresAt))}`,
      accessTokenExpiresAt: new Date(expiresAt).toISOString(),
      refreshToken,
      user: currentUser(user),
    };
  }

  private sign(sessionId: string, expiry: string): string {
    return createHmac('sha256', this.world.keys.tokenSecret)
      .update(`${sessionId}.${expiry}`)
      .digest('base64url');
  }
}

export function bearerToken(header: string | undefined): string | null {
  return /^Bearer (.+)$/i.exec(header ?? '')?.[1] ?? null;
}
