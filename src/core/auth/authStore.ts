import { create } from 'zustand';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';
import { isNativeApp } from '@/core/api/platform';
import { onSessionExpired } from '@/core/api/refresh';
import { reloadPage } from '@/core/api/reloadPage';
import { clearRefreshToken, setAccessToken } from '@/core/api/tokens';
import { isWebPushPossible } from '@/core/push/serviceWorker';
import { atMost } from '@/core/state/atMost';
import { createListLoader } from '@/core/state/listLoader';
import { keepSame } from '@/core/state/records';
import { wait } from '@/core/state/wait';
import type { AuthSession, GoogleNeedsInvite, PendingRegistration } from '@/core/wire/account';
import type { BodyOf } from '@/core/wire/endpoints';
import type { CurrentUser, UserStatus } from '@/core/wire/people';
import { rememberExpiry, takeExpiryNotice } from './expiryNotice';
import { runSessionEndJobs } from './sessionEnd';

const BOOTSTRAP_ATTEMPTS = 4;
const BOOTSTRAP_RETRY_MS = 1500;
/** Signing out must not wait on a push service that is out of reach. */
const PUSH_CLEANUP_LIMIT_MS = 5000;
/** Nor on a server that never answers. A slow one still hears of it. */
const SERVER_LIMIT_MS = 15_000;
/** Nor on a connection that hangs: the next person would sign in to the page of the one before. */
const SESSION_END_LIMIT_MS = 1000;

interface AuthState {
  /** `loading` only until `bootstrap` has finished. */
  status: 'loading' | 'authenticated' | 'unauthenticated';
  user: CurrentUser | null;
  /** The last failure, worded for people. */
  error: string | null;
  /** Set while a sign-in waits for its second factor. */
  pendingMfaChallenge: string | null;

  /** Resumes the stored session, or settles on `unauthenticated`. */
  bootstrap(): Promise<void>;
  /** True also when a second factor is still wanted. */
  login(userName: string, password: string): Promise<boolean>;
  completeMfaLogin(code: string, trustDevice: boolean): Promise<boolean>;
  cancelMfaLogin(): void;
  register(
    inviteCode: string,
    userName: string,
    password: string,
    displayName: string | undefined,
    email: string,
  ): Promise<({ ok: true } & PendingRegistration) | { ok: false }>;
  verifyRegistration(pendingToken: string, code: string): Promise<boolean>;
  /** `invite` is set when no account uses the address yet. */
  googleComplete(state: string, code: string): Promise<{ ok: boolean; invite?: GoogleNeedsInvite }>;
  googleSignup(state: string, inviteCode: string, userName: string, displayName?: string): Promise<boolean>;
  /** A browser that stays subscribed gets its notifications back with the next sign-in. */
  logout(staysSubscribed?: boolean): Promise<void>;
  updateProfile(patch: BodyOf<'updateProfile'>): Promise<boolean>;
  clearError(): void;
  setStatusLocal(status: UserStatus): void;
  refreshUser(): Promise<void>;
}

const UNKNOWN_FAILURE = 'Something went wrong. Please try again.';

/** `wordless` is for refusals without a word: newer HTTP versions carry no status text. */
export function friendlyErrorText(error: unknown, wordless = UNKNOWN_FAILURE): string {
  // What other errors say is meant for developers.
  const isForPeople = error instanceof ApiError || error instanceof TypeError;
  return isForPeople ? failureText(error, wordless) : UNKNOWN_FAILURE;
}

const isProven = ({ email, emailVerified }: CurrentUser) => !email || emailVerified;

const SIGNED_OUT = { status: 'unauthenticated', user: null } as const;
let signingOut = false;
// Whoever closes the page while the server is still being told must not be found signed in here.
window.addEventListener('pagehide', () => {
  if (signingOut) void clearRefreshToken();
});

export const useAuthStore = create<AuthState>()((set, get) => {
  const signIn = (user: CurrentUser, also: Partial<AuthState> = {}) => {
    set({ status: 'authenticated', user, ...also });
    registerPush();
  };

  /** Runs a sign-in step: true when it went through, else the reason stands in `error`. */
  const attempt = async (step: () => Promise<void>, before: Partial<AuthState> = {}): Promise<boolean> => {
    set({ error: null, ...before });
    try {
      await step();
      return true;
    } catch (error) {
      set({ error: friendlyErrorText(error) });
      return false;
    }
  };

  const signInWith = (request: () => Promise<AuthSession>, also?: Partial<AuthState>) =>
    attempt(async () => signIn((await request()).user, also));

  const me = createListLoader(
    () => api.me(),
    (found) =>
      set(({ user }) => {
        // Nobody is signed in again by a late answer.
        if (!user) return {};
        // A new address is proven where it was given. It must not shut this page, where its owner may be in a call.
        const { email, emailVerified } = isProven(user) && !isProven(found) ? user : found;
        return { user: keepSame(user, { ...found, email, emailVerified }) };
      }),
  );

  return {
    status: 'loading',
    user: null,
    error: null,
    pendingMfaChallenge: null,

    async bootstrap() {
      const user = await resumeSession();
      const error = takeExpiryNotice();
      if (user) signIn(user);
      else set({ ...SIGNED_OUT, error });
    },

    login: (userName, password) =>
      attempt(
        async () => {
          const answer = await api.login(userName, password);
          if ('mfaRequired' in answer) set({ pendingMfaChallenge: answer.challengeToken });
          else signIn(answer.user);
        },
        { pendingMfaChallenge: null },
      ),

    async completeMfaLogin(code, trustDevice) {
      const challenge = get().pendingMfaChallenge;
      if (!challenge) return false;
      return signInWith(() => api.completeMfaLogin(challenge, code, trustDevice), {
        pendingMfaChallenge: null,
      });
    },

    cancelMfaLogin: () => set({ pendingMfaChallenge: null, error: null }),

    async register(...details) {
      let pending: PendingRegistration | undefined;
      await attempt(async () => {
        pending = await api.register(...details);
      });
      return pending ? { ok: true, ...pending } : { ok: false };
    },

    verifyRegistration: (pendingToken, code) => signInWith(() => api.verifyRegistration(pendingToken, code)),

    async googleComplete(state, code) {
      let invite: GoogleNeedsInvite | undefined;
      const ok = await attempt(async () => {
        const answer = await api.googleComplete(state, code);
        if ('needsInvite' in answer) invite = answer;
        else if ('mfaRequired' in answer) set({ pendingMfaChallenge: answer.challengeToken });
        else signIn(answer.user);
      });
      return invite ? { ok, invite } : { ok };
    },

    googleSignup: (...details) => signInWith(() => api.googleSignup(...details)),

    async logout(staysSubscribed) {
      signingOut = true;
      try {
        await unregisterPush(staysSubscribed);
        await atMost(SERVER_LIMIT_MS, api.logout());
      } finally {
        setAccessToken(null);
        await clearRefreshToken().catch(() => undefined);
        // An older failure, as of a profile, would pass for a session that has ended by itself.
        set({ ...SIGNED_OUT, error: null, pendingMfaChallenge: null });
        signingOut = false;
      }
    },

    async updateProfile(patch) {
      try {
        const user = await api.updateProfile(patch);
        me.changedHere();
        set({ user });
        return true;
      } catch (error) {
        set({ error: friendlyErrorText(error) });
        return false;
      }
    },

    clearError: () => set({ error: null }),

    setStatusLocal: (status) => {
      me.changedHere();
      set((state) => (state.user ? { user: { ...state.user, status } } : state));
    },

    async refreshUser() {
      // After a failure the user as last seen stays.
      await me.load().catch(() => undefined);
    },
  };
});

/** The stored session's user, or null. A server out of reach is asked again while a session is stored. */
async function resumeSession(): Promise<CurrentUser | null> {
  for (let attempt = 0; attempt < BOOTSTRAP_ATTEMPTS; attempt += 1) {
    if (await api.tryRefresh()) return api.me().catch(() => null);
    if (!(await api.hasSession())) return null;
    await wait(BOOTSTRAP_RETRY_MS);
  }
  return null;
}

// Push is loaded when it is needed: the sign-in screen never is its place.
function registerPush(): void {
  if (isNativeApp)
    import('@/core/push/androidPush').then((push) => push.registerAndroidPush()).catch(() => undefined);
  else if (isWebPushPossible())
    import('@/core/push/webPush').then((push) => push.renewWebPush()).catch(() => undefined);
}

async function unregisterPush(staysSubscribed?: boolean): Promise<void> {
  const cleanup = import('@/core/push/unregisterPush').then((push) => push.unregisterPush(staysSubscribed));
  await atMost(PUSH_CLEANUP_LIMIT_MS, cleanup);
}

onSessionExpired(() => {
  // Somebody who is signing out wants no word about an expired session.
  if (signingOut || useAuthStore.getState().status !== 'authenticated') return;
  useAuthStore.setState({ ...SIGNED_OUT, error: rememberExpiry() });
});

// Whoever follows a signed-in person starts with a fresh page, so no store needs resetting by hand.
let lastUserId: string | null = null;
useAuthStore.subscribe(({ user }) => {
  const userId = user?.id ?? null;
  if (lastUserId !== null && userId !== lastUserId)
    void atMost(SESSION_END_LIMIT_MS, runSessionEndJobs()).then(reloadPage);
  lastUserId = userId;
});
