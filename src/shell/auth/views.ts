/*
 * Names the views of the sign-in card and gives each its tagline, fields and submit label.
 * `AUTH_VIEWS` is a `Record` over `AuthView`, so a view added to the union doesn't compile until
 * it has an entry. This import points back at a module that imports from here; being type-only, it
 * adds no cycle at run time.
 */
import type { AuthCard } from './useAuthCard';

/** What the card shows. `mfa` overrides the rest while a second factor is awaited. */
export type AuthView =
  | 'mfa'
  | 'login'
  | 'register'
  | 'confirmRegistration'
  | 'googleReturn'
  | 'googleCode'
  | 'googleInvite'
  | 'forgot'
  | 'reset';

export type AuthValue =
  | 'userName'
  | 'password'
  | 'mfaCode'
  | 'displayName'
  | 'email'
  | 'inviteCode'
  /** One value for every code that arrives by mail or from the browser. */
  | 'code';

interface ViewTexts {
  /**
   * A function where the text names an address; it gets just the two addresses of the card.
   */
  tagline: string | ((card: Pick<AuthCard, 'pendingEmail' | 'googleEmail'>) => string);
  /**
   * Keys into the card's single set of values, so a user name typed under `forgot` is still there
   * under `reset`.
   */
  fields: readonly AuthValue[];
  /** Nothing to submit while the browser has the word. */
  submit?: string;
}

export const AUTH_VIEWS: Record<AuthView, ViewTexts> = {
  mfa: { tagline: 'Verify it’s you.', fields: ['mfaCode'], submit: 'Verify code' },
  login: {
    tagline: 'Your room, your people, your night.',
    fields: ['userName', 'password'],
    submit: 'Sign in',
  },
  register: {
    tagline: 'Create your account to join Velmora.',
    fields: ['inviteCode', 'userName', 'displayName', 'email', 'password'],
    submit: 'Create account',
  },
  confirmRegistration: {
    tagline: ({ pendingEmail }) => `Enter the code we sent to ${pendingEmail}.`,
    fields: ['code'],
    submit: 'Verify & create account',
  },
  googleReturn: {
    tagline: 'Finish signing in with Google in your browser. We’ll bring you back here automatically.',
    fields: [],
  },
  googleCode: {
    tagline: 'Finish signing in with Google in your browser, then type the code it shows.',
    fields: ['code'],
    submit: 'Continue',
  },
  googleInvite: {
    // The display name comes from the Google answer and is sent at sign-up without a field here.
    tagline: ({ googleEmail }) => `Create your account for ${googleEmail}.`,
    fields: ['inviteCode', 'userName'],
    submit: 'Create account',
  },
  forgot: {
    tagline: 'Reset your password with an emailed code.',
    fields: ['userName'],
    submit: 'Send reset code',
  },
  reset: {
    tagline: 'Reset your password with an emailed code.',
    fields: ['userName', 'code', 'password'],
    submit: 'Reset password',
  },
};
