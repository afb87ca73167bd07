import { API_BASE_URL } from '@/core/config';
import { onOtherWindow } from '@/core/state/storedValues';
import { wait } from '@/core/state/wait';
import type { AuthSession } from '@/core/wire/account';
import { endpoints } from '@/core/wire/endpoints';
import { reloadPage } from './reloadPage';
import {
  applyTokens,
  currentGeneration,
  enqueueTokenWrite,
  getAccessToken,
  getSessionUserId,
  hasFreshAccessToken,
  leaveRefreshToken,
  nextGeneration,
  REFRESH_TOKEN_KEY,
  readRefreshToken,
  removeRefreshToken,
  SIGNED_IN_KEY,
  setAccessToken,
  storeRefreshToken,
} from './tokens';

const REFRESH_TIMEOUT_MS = 8000;
const REFRESH_LOCK = 'velmora.refresh';
const STORAGE_LAG_MS = 50;

const expiryListeners = new Set<() => void>();

/** Calls back when the server has ended the session. Returns the remover. */
export function onSessionExpired(listener: () => void): () => void {
  expiryListeners.add(listener);
  return () => expiryListeners.delete(listener);
}

let refreshInFlight: Promise<boolean> | null = null;

/** Renews the tokens; true when a new access token is held. Callers at the same time share one request. */
export function tryRefresh(): Promise<boolean> {
  refreshInFlight ??= onePageAtATime(refresh).finally(() => {
    refreshInFlight = null;
  });
  return refreshInFlight;
}

/** The access token for a hub connection, or an empty text without a session. */
export async function connectionToken(): Promise<string> {
  if (!hasFreshAccessToken() && !(await tryRefresh())) return '';
  return getAccessToken() ?? '';
}

/**
 * Pages of one device share the refresh token, and it works once: a second page that sent it
 * before the first had stored its successor would be refused and sign everybody out.
 */
async function onePageAtATime(job: (generation: number) => Promise<boolean>): Promise<boolean> {
  const generation = currentGeneration();
  // Missing on pages loaded over an insecure connection, and refused where the browser keeps nothing for the page.
  const locks: LockManager | undefined = navigator.locks;
  const canLock = await locks?.query().then(
    () => true,
    () => false,
  );
  if (!canLock) return job(generation);

  const done = await locks.request(REFRESH_LOCK, { ifAvailable: true }, (lock) =>
    lock ? job(generation) : undefined,
  );
  if (done !== undefined) return done;
  return locks.request(REFRESH_LOCK, async () => {
    // What the other page has just stored reaches this one a moment after its lock does.
    await wait(STORAGE_LAG_MS);
    return job(generation);
  });
}

async function refresh(generation: number): Promise<boolean> {
  const sent = await readRefreshToken();
  if (generation !== currentGeneration()) return false;
  if (!sent) {
    // Another page of this device has signed out, and without a token this one could never work again.
    if (getSessionUserId()) await endSession();
    return false;
  }

  let status: number;
  let session: AuthSession | undefined;
  try {
    const response = await fetch(API_BASE_URL + endpoints.refresh.path, {
      method: endpoints.refresh.method,
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ refreshToken: sent }),
      signal: AbortSignal.timeout(REFRESH_TIMEOUT_MS),
    });
    status = response.status;
    if (response.ok) session = await response.json();
  } catch {
    return false;
  }

  const refused = status === 400 || status === 401;
  if (!session && !refused) return false;
  // Overtaken by a sign-in or sign-out here, or by another page that renewed the shared token.
  if (generation !== currentGeneration()) return false;
  const kept = await readRefreshToken();
  if (generation !== currentGeneration()) return false;
  // Another page's sign-out is heard of only once, which may have been while this waited.
  if (kept !== sent) return kept ? false : refresh(generation);

  if (!session) {
    await endSession();
    return false;
  }
  const userId = getSessionUserId();
  if (userId && session.user.id !== userId) {
    await becomeOtherUser(session, generation);
    return false;
  }
  return applyTokens(session, generation);
}

async function endSession(): Promise<void> {
  const generation = nextGeneration();
  setAccessToken(null);
  try {
    await removeRefreshToken(generation);
  } finally {
    if (generation === currentGeneration()) for (const listener of expiryListeners) listener();
  }
}

// Signed out on another page, perhaps on a lost line, of which the server knows nothing: nobody may be heard on here.
window.addEventListener('storage', ({ key, newValue }) => {
  if (key === REFRESH_TOKEN_KEY && newValue === null) void tryRefresh();
});

// At once: what the first person did here, such as signing out, would meet the other's session and settings.
onOtherWindow(SIGNED_IN_KEY, (signedIn) => {
  const userId = getSessionUserId();
  if (!userId || signedIn === userId) return;
  // The reload breaks off a sign-out that is on its way, which would then clear the device.
  leaveRefreshToken();
  reloadPage();
});

/**
 * Another page of this device has signed somebody else in. This page still shows the first
 * person's data, so it starts afresh with the new session rather than act in the wrong name.
 */
async function becomeOtherUser(session: AuthSession, generation: number): Promise<void> {
  await enqueueTokenWrite(async () => {
    if (generation === currentGeneration()) await storeRefreshToken(session.refreshToken);
  });
  if (generation === currentGeneration()) reloadPage();
}
