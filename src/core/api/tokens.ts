import { tellOtherWindows } from '@/core/state/storedValues';
import type { AuthSession } from '@/core/wire/account';
import { deviceStore } from './deviceStore';

export const REFRESH_TOKEN_KEY = 'velmora.refreshToken';
const TRUSTED_DEVICE_TOKEN_KEY = 'velmora.trustedDeviceToken';
/** Holds a user id only for a moment: writing it is how the browser's other pages hear who has signed in. */
export const SIGNED_IN_KEY = 'velmora:signedIn';
/** A token this close to its end could expire on the way to the server. */
const FRESH_MARGIN_MS = 30_000;

let isOthers = false;
/** From now on, the stored token is that of somebody who has signed in on another page. */
export function leaveRefreshToken(): void {
  isOthers = true;
}

export const readRefreshToken = () => deviceStore.get(REFRESH_TOKEN_KEY);
export const storeRefreshToken = (token: string) => deviceStore.set(REFRESH_TOKEN_KEY, token);
export const clearRefreshToken = async () => {
  if (!isOthers) await deviceStore.remove(REFRESH_TOKEN_KEY);
};
export const readTrustedDeviceToken = () => deviceStore.get(TRUSTED_DEVICE_TOKEN_KEY);
export const storeTrustedDeviceToken = (token: string) => deviceStore.set(TRUSTED_DEVICE_TOKEN_KEY, token);

export async function hasSession(): Promise<boolean> {
  return Boolean(await readRefreshToken());
}

// The access token lives in this page's memory only.
let accessToken: string | null = null;
let accessTokenExpiresAt = 0;
let sessionUserId: string | null = null;

export const getAccessToken = () => accessToken;
/** Whose session this page holds. */
export const getSessionUserId = () => sessionUserId;
export const hasFreshAccessToken = () =>
  accessToken !== null && accessTokenExpiresAt - Date.now() > FRESH_MARGIN_MS;

export function setAccessToken(token: string | null, expiresAt = 0): void {
  accessToken = token || null;
  accessTokenExpiresAt = accessToken ? expiresAt : 0;
  if (!accessToken) sessionUserId = null;
}

/**
 * Counts sign-ins, sign-outs and lost sessions. Work that began under an older number
 * has been overtaken, and its result must not touch the tokens.
 */
let sessionGeneration = 0;

export const currentGeneration = () => sessionGeneration;
export function nextGeneration(): number {
  sessionGeneration += 1;
  return sessionGeneration;
}

let lastWrite: Promise<unknown> = Promise.resolve();

/** Runs jobs that write tokens one after another; a failing job fails only its own caller. */
export function enqueueTokenWrite<T>(job: () => Promise<T>): Promise<T> {
  const write = lastWrite.then(job, job);
  lastWrite = write.catch(() => undefined);
  return write;
}

/** Takes over a session's tokens, unless a later sign-in or sign-out came first. */
export function applyTokens(session: AuthSession, generation: number): Promise<boolean> {
  return enqueueTokenWrite(async () => {
    if (generation !== sessionGeneration) return false;
    // Stored before the access token is usable: a page closed in between can still resume.
    await storeRefreshToken(session.refreshToken);
    if (generation !== sessionGeneration) return false;
    setAccessToken(session.accessToken, Date.parse(session.accessTokenExpiresAt));
    sessionUserId = session.user.id;
    tellOtherWindows(SIGNED_IN_KEY, sessionUserId);
    return true;
  });
}

export function removeRefreshToken(generation: number): Promise<void> {
  return enqueueTokenWrite(async () => {
    if (generation === sessionGeneration) await clearRefreshToken();
  });
}
