/*
 * Holds the state of the sign-in card and turns its one submit action into the request that fits
 * the current view. `step` is where the person has got to; `view` is derived from it on each
 * render, with a pending second factor taking precedence. `submitView` goes by the view, calls the
 * auth store or the API and moves the step on. Steps that wait for a mailed code are mirrored into
 * the tab's stored values. A Google sign-in ends in `completeGoogle`, whether its code is typed or
 * comes by deep link.
 */
import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { desktopBridge } from '@/core/api/desktopBridge';
import { friendlyErrorText, useAuthStore } from '@/core/auth/authStore';
import { tabValues } from '@/core/state/storedValues';
import { useAction } from '@/core/ui/hooks/useAction';
import { openExternal } from '@/core/ui/openExternal';
import { Workspace } from '../gate/screens';
import { drawGoogleState, googleCodeFrom } from './googleReturn';
import type { AuthValue, AuthView } from './views';

export type AuthCard = ReturnType<typeof useAuthCard>;

const EMPTY: Record<AuthValue, string> = {
  userName: '',
  password: '',
  mfaCode: '',
  displayName: '',
  email: '',
  inviteCode: '',
  code: '',
};

const AWAITED_KEY = 'velmora:awaitedCode';
/** Whoever reads their mail for a code on a phone may come back to a page that begins afresh. */
interface AwaitedCode {
  step: 'confirmRegistration' | 'reset';
  userName: string;
  pending: { token: string; email: string };
}
/**
 * With nothing stored this gives `{}`, so each state below that starts from it brings its own
 * default.
 */
const awaitedCode = (): Partial<AwaitedCode> => JSON.parse(tabValues.read(AWAITED_KEY) ?? '{}');

/** What the sign-in card remembers and does; the session itself is the auth store's. */
export function useAuthCard() {
  const auth = useAuthStore();
  // Passed as an initialiser, so storage is read once, before the effect below can write or clear
  // it.
  const [awaited] = useState(awaitedCode);
  // The two excluded views are derived below and can't be turned to.
  const [step, setStep] = useState<Exclude<AuthView, 'mfa' | 'googleReturn'>>(awaited.step ?? 'login');
  const [values, setValues] = useState({ ...EMPTY, userName: awaited.userName ?? '' });
  const [trustDevice, setTrustDevice] = useState(true);
  const action = useAction();
  const { busy, error, setError } = action;
  const [info, setInfo] = useState('');
  const [pending, setPending] = useState(awaited.pending ?? { token: '', email: '' });
  const [google, setGoogle] = useState({ state: '', email: '' });
  const [googleAvailable, setGoogleAvailable] = useState(false);
  const [typeCodeInstead, setTypeCodeInstead] = useState(false);

  useEffect(() => {
    api.googleEnabled().then(setGoogleAvailable, () => {});
  }, []);

  const { userName } = values;
  useEffect(() => {
    // The cleanup also runs before each new run: a changed `userName` clears the value, then
    // writes it anew, while any other step only clears it. A page reload runs no cleanup, which is
    // why the value outlasts it.
    if (step !== 'confirmRegistration' && step !== 'reset') return;
    tabValues.write(AWAITED_KEY, JSON.stringify({ step, userName, pending } satisfies AwaitedCode));
    return () => void tabValues.write(AWAITED_KEY, null);
  }, [step, userName, pending]);

  const returnsByLink = !!desktopBridge()?.deepLink && !typeCodeInstead;
  // Step `googleCode` shows as `googleReturn` where the desktop bridge takes deep links, and as
  // itself in a browser or after `typeCodeInstead`.
  const view: AuthView = auth.pendingMfaChallenge
    ? 'mfa'
    : step === 'googleCode' && returnsByLink
      ? 'googleReturn'
      : step;

  function setValue(name: AuthValue, value: string) {
    // Its code arrives while the person types.
    Workspace.preload();
    setValues((old) => ({ ...old, [name]: value }));
  }

  /** Turns to another flow: what was typed stays, what was said goes. */
  function turnTo(next: typeof step) {
    auth.clearError();
    setError(null);
    setInfo('');
    setStep(next);
  }

  /** Whoever has gone back to log in meanwhile may be typing their password there. */
  const goOn = (from: typeof step, next: typeof step) => setStep((now) => (now === from ? next : now));

  const run = (task: () => unknown, failure?: string) =>
    action.run(task, (thrown) => failure ?? friendlyErrorText(thrown, 'Invalid or expired code.'));

  function startGoogle() {
    // A new state for each attempt makes `googleCodeFrom` turn down links that belong to an
    // earlier one.
    const state = drawGoogleState();
    setGoogle({ state, email: '' });
    // Mailed codes share this field, so one left from another flow is emptied first.
    setValue('code', '');
    turnTo('googleCode');
    openExternal(api.googleStartUrl(state, !!desktopBridge()?.deepLink));
  }

  async function completeGoogle(code: string) {
    const { invite } = await useAuthStore.getState().googleComplete(google.state, code);
    // Without an invite the card has nothing left to do. With one, the account has still to be
    // created, and `googleSignup` needs the same state again, so it is kept.
    if (!invite) return;
    setGoogle({ state: google.state, email: invite.email });
    setValues((old) => ({
      ...old,
      userName: invite.suggestedUserName,
      displayName: invite.displayName ?? '',
    }));
    setStep('googleInvite');
    setInfo(`No Velmora account uses ${invite.email} yet. Enter an invite code to create one.`);
  }

  // Stays on while the code is typed instead: whichever arrives first finishes the sign-in.
  const awaitsLink = step === 'googleCode' && google.state !== '';
  // Subscribes anew for each state, since the listener compares links with the state it closed
  // over. Whatever `on` returns serves as the cleanup.
  useEffect(() => {
    if (!awaitsLink) return;
    return desktopBridge()?.deepLink?.on?.((link) => {
      const code = googleCodeFrom(link, google.state);
      if (code) run(() => completeGoogle(code));
    });
  }, [awaitsLink, google.state]);

  // Names and codes are trimmed, passwords go out as typed, and a blank display name becomes
  // undefined.
  async function submitView() {
    const userName = values.userName.trim();
    const displayName = values.displayName.trim() || undefined;
    const code = values.code.trim();

    switch (view) {
      case 'mfa':
        return auth.completeMfaLogin(values.mfaCode.trim(), trustDevice);
      case 'login':
        return auth.login(userName, values.password);
      case 'register': {
        const email = values.email.trim();
        const answer = await auth.register(
          values.inviteCode.trim(),
          userName,
          values.password,
          displayName,
          email,
        );
        if (!answer.ok || !answer.pendingToken) return;
        const sentTo = answer.email || email;
        setPending({ token: answer.pendingToken, email: sentTo });
        goOn('register', 'confirmRegistration');
        return setInfo(`We emailed a code to ${sentTo}. Enter it to finish.`);
      }
      case 'confirmRegistration': {
        const confirmed = await auth.verifyRegistration(pending.token, code);
        // `auth` is the snapshot of the render that submitted, so an error set during the call has
        // to be read from the store itself.
        if (!confirmed) setError(useAuthStore.getState().error || 'Invalid or expired code.');
        return;
      }
      case 'googleCode':
        return completeGoogle(code);
      case 'googleInvite':
        return auth.googleSignup(google.state, values.inviteCode.trim(), userName, displayName);
      case 'forgot':
        return requestReset(userName);
      case 'reset':
        await api.resetWithOtp(userName, code, values.password);
        // The new password is tried at once, and the sign-in step is only the fallback. `turnTo`
        // has to come before `setInfo`, because it empties the info text.
        if (await auth.login(userName, values.password)) return;
        turnTo('login');
        return setInfo('Password reset. You can log in now.');
    }
  }

  async function requestReset(userName: string) {
    // Caught here to give the reset its own text; thrown on, it would reach `run` with a fallback
    // about codes.
    try {
      const { message } = await api.forgotPassword(userName);
      setInfo(message);
      goOn('forgot', 'reset');
    } catch {
      setError('Could not start the reset. Please try again.');
    }
  }

  return {
    view,
    values,
    setValue,
    trustDevice,
    setTrustDevice,
    busy,
    info,
    error: error || auth.error,
    pendingEmail: pending.email,
    googleEmail: google.email,
    googleAvailable,
    turnTo,
    startGoogle,
    typeCodeInstead: () => setTypeCodeInstead(true),
    submit: () => run(submitView),
    resendCode: () =>
      run(async () => {
        const { message } = await api.resendRegistration(pending.token);
        setInfo(message);
      }, 'Could not resend the code. Please try again.'),
    // Empties the code but leaves the other fields, so the registration can be corrected and sent
    // again.
    startOver: () => {
      setStep('register');
      setValue('code', '');
      setError(null);
    },
    cancelMfa: () => {
      auth.cancelMfaLogin();
      setValue('mfaCode', '');
      turnTo('login');
    },
  };
}
