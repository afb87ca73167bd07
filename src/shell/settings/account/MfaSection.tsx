/*
 * Moves the MFA card through its stages: loading, offer to set up, set-up form, controls for
 * active MFA, and the list of fresh recovery codes. Which stage is drawn follows from `settings`,
 * `setup` and `newCodes` together. Server actions started by the buttons go through `run`, and the
 * two that yield recovery codes share `askForCodes`, which ends in `showNewCodes`. Disabling MFA
 * and confirming that the codes are saved both end in signing out.
 */
import { useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { showOnPage } from '@/core/notifications/pageNotices';
import { Button } from '@/core/ui/Button';
import { Field } from '@/core/ui/Field';
import { useAction } from '@/core/ui/hooks/useAction';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { takeFocus } from '@/core/ui/keepFocus';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { useHoldsUnsaved, useLeaveDialog } from '@/core/ui/leaveDialog';
import { useStaysOpen } from '@/core/ui/leaveWindows';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import type { MfaSettings } from '@/core/wire/account';
import { CardButtons } from '../controls/CardButtons';
import { signOut } from '../signOut';
import styles from './MfaSection.module.css';
import { Outcome } from './Outcome';

/**
 * The dynamic import keeps the QR library out of this module's static imports. The named export is
 * picked out because the loader here resolves to the component itself, not to the module.
 */
const AuthenticatorQrCode = lazyPanel(() =>
  import('./AuthenticatorQrCode').then((module) => module.AuthenticatorQrCode),
);

/**
 * Applies to the set-up form only. The field shown while MFA is on takes text of any length, since
 * a recovery code may be typed there.
 */
const CODE_LENGTH = 6;
const CODES_UNSEEN = 'You have not seen your recovery codes';
/**
 * Used when the request failed without an answer and the settings read afterwards do not say that
 * MFA is off.
 */
const CODES_LOST =
  'The server did not answer. If MFA is on, replace your recovery codes: earlier ones may no longer work.';

/** Sign-in with an authenticator app: set-up, recovery codes, and the way back. */
export function MfaSection() {
  // Null until the first load succeeds. If that load fails it stays null, so the card shows the
  // error and offers neither set-up nor the controls for active MFA.
  const [settings, setSettings] = useState<MfaSettings | null>(null);
  // Not null exactly while the set-up form is shown. The key lives only in this state, so
  // cancelling or leaving the page drops it and a new start asks the server again.
  const [setup, setSetup] = useState<{ otpauthUri: string; secret: string } | null>(null);
  // Shared by the set-up form and the field for active MFA, which is why changes of stage clear
  // it: a leftover code would otherwise turn up in the other field.
  const [code, setCode] = useState('');
  // Nothing here sets it back to null. Once codes are listed, the other controls stay hidden until
  // the component goes away.
  const [newCodes, setNewCodes] = useState<string[] | null>(null);
  /** What the last action has brought about. */
  const [done, setDone] = useState<string | null>(null);
  const action = useAction();
  const { busy, error, setError } = action;
  const leave = useLeaveDialog();
  const isOpen = useIsOpen();
  /** As their owner says. Until then, Escape or a reload would lose the only codes that are good. */
  const [areCodesSaved, setCodesSaved] = useState(false);
  // New recovery codes come with the answer.
  useHoldsUnsaved((busy && code !== '') || (newCodes !== null && !areCodesSaved));
  useStaysOpen(setup !== null);

  // The cleanup sets `open` to false, so an answer that arrives after the page is gone changes no
  // state and reports no error.
  useEffect(() => {
    let open = true;
    api.getMfaSettings().then(
      (loaded) => open && setSettings(loaded),
      (reason) => open && setError(failureText(reason, 'Could not load MFA settings.')),
    );
    return () => {
      open = false;
    };
  }, [setError]);

  // Clears the last success first. Otherwise an old "MFA is enabled" text would show again as soon
  // as no error covers it.
  function run(task: () => Promise<void>, failure: string, elsewhere?: string) {
    setDone(null);
    return action.run(task, failure, elsewhere);
  }

  // Ends the set-up and shows the codes without another request: with 10 codes, the settings
  // become enabled with 10 remaining. The enabled flag matters, because the button that confirms
  // the codes are saved is drawn only when it is true. If the page has been left, these state
  // changes show nothing, so a notice tells the person to replace the codes.
  function showNewCodes(codes: string[], text: string) {
    setSetup(null);
    setCode('');
    setNewCodes(codes);
    setSettings({ enabled: true, recoveryCodesRemaining: codes.length });
    setDone(text);
    // They are told once.
    if (isOpen()) return;
    // The notice leaves the codes themselves out and only says how to get new ones.
    const body = 'They came after you had left the page. Replace them in the settings to see new ones.';
    showOnPage({ title: CODES_UNSEEN, body });
  }

  /** When only the answer is lost, the server has switched to codes that nobody has seen. */
  const askForCodes = (
    ask: (code: string) => Promise<{ recoveryCodes: string[] }>,
    text: string,
    failure: string,
  ) =>
    run(
      async () => {
        // A failure here does not prove that the server did nothing, so the catch block asks for
        // the current settings before it decides what to report.
        try {
          showNewCodes((await ask(code.trim())).recoveryCodes, text);
        } catch (error) {
          // A failed read counts as "unknown" and becomes null, so that its own error does not
          // take the place of the first one.
          const now = await api.getMfaSettings().catch(() => null);
          if (now) setSettings(now);
          // The server may have finished the set-up although the request failed here. The form
          // would then ask for a step that is already done.
          if (now?.enabled) setSetup(null);
          // A TypeError is what fetch rejects with when no response comes. With one, `enabled:
          // false` proves that nothing was switched on, so the original error goes on and the code
          // stays typed. `enabled: true` or an unknown state leads to the warning about lost
          // codes. Any other kind of error is passed on whatever the settings say.
          if (!(error instanceof TypeError) || now?.enabled === false) throw error;
          // It is good for one time only.
          setCode('');
          // Thrown rather than stored, so that it takes the same failure path through `run` as
          // other errors.
          throw new Error(CODES_LOST);
        }
      },
      failure,
      CODES_UNSEEN,
    );

  const begin = () =>
    run(async () => {
      // The form appears only once the server has supplied both the link and the key. On failure
      // `setup` stays null and the start button remains.
      setSetup(await api.beginMfaSetup());
      setCode('');
    }, 'Could not start MFA setup.');

  const enable = () =>
    askForCodes(
      api.completeMfaSetup,
      'MFA is enabled. Save these recovery codes somewhere safe.',
      'Could not enable MFA.',
    );

  const replaceCodes = () =>
    askForCodes(
      api.regenerateMfaRecoveryCodes,
      'Previous recovery codes have been replaced. Save these new codes.',
      'Could not regenerate recovery codes.',
    );

  // Signs out only after the server has accepted the code. If it refuses, the session goes on and
  // the typed code stays in the field for correction.
  const disable = () =>
    run(async () => {
      await api.disableMfa(code.trim());
      setCode('');
      signOut();
    }, 'Could not disable MFA.');

  return (
    <SettingsCard
      title="Multi-factor authentication"
      hint={
        settings?.enabled
          ? `Authenticator MFA is on. ${settings.recoveryCodesRemaining} recovery codes remain.`
          : 'Protect sign-ins with an authenticator app. You can trust a device for 30 days when you sign in.'
      }
    >
      {!settings && !error && <p role="status">Loading MFA settings…</p>}
      {settings && !settings.enabled && !setup && !newCodes && (
        <Button disabled={busy} onClick={begin}>
          {busy ? 'Please wait…' : 'Set up authenticator'}
        </Button>
      )}
      {setup && (
        <form
          ref={takeFocus}
          tabIndex={-1}
          className={styles.setup}
          onSubmit={(event) => {
            // The code is sent by `enable`. The browser's own submit would reload the page and
            // lose the set-up.
            event.preventDefault();
            // Repeats the condition of the button, so a submit that arrives some other way cannot
            // send "12345" or start a second request while one is running.
            if (!busy && code.trim().length === CODE_LENGTH) void enable();
          }}
        >
          <p>
            Scan this QR code with your authenticator app, or add the account manually with this setup key:
          </p>
          <div className={styles.qr}>
            <AuthenticatorQrCode uri={setup.otpauthUri} />
          </div>
          <code>{setup.secret}</code>
          <Field
            label="Enter the 6-digit code from the app"
            autoComplete="one-time-code"
            inputMode="numeric"
            value={code}
            // Apps show it in two groups: with the gap between them, a limit would cut the last digit off.
            onChange={(event) => setCode(event.target.value.replace(/\D/g, '').slice(0, CODE_LENGTH))}
          />
          <CardButtons>
            <Button
              variant="quiet"
              disabled={busy}
              onClick={() => {
                // Cancelling is local: the server is not told.
                setSetup(null);
                setCode('');
              }}
            >
              Cancel
            </Button>
            <Button variant="primary" type="submit" disabled={busy || code.trim().length !== CODE_LENGTH}>
              {busy ? 'Verifying…' : 'Verify and enable'}
            </Button>
          </CardButtons>
        </form>
      )}
      {settings?.enabled && !newCodes && (
        <>
          <Field
            label="Authenticator code"
            autoComplete="one-time-code"
            hint="Use a recovery code instead only when disabling MFA. Recovery codes cannot regenerate themselves."
            value={code}
            onChange={(event) => setCode(event.target.value)}
          />
          <CardButtons>
            <Button disabled={busy || !code.trim()} onClick={replaceCodes}>
              Replace recovery codes
            </Button>
            <Button
              variant="danger"
              disabled={busy || !code.trim()}
              onClick={() => leave(disable, holdsUnsavedWork())}
            >
              Disable MFA and sign out
            </Button>
          </CardButtons>
        </>
      )}
      {newCodes && (
        <>
          <p className={styles.once} ref={takeFocus} tabIndex={-1}>
            These codes are shown only once. Each code can be used one time.
          </p>
          <ul className={styles.codes}>
            {newCodes.map((recoveryCode) => (
              <li key={recoveryCode}>
                <code>{recoveryCode}</code>
              </li>
            ))}
          </ul>
          {settings?.enabled && (
            <Button
              variant="primary"
              onClick={() => {
                // Else they would count among what signing out loses.
                flushSync(() => setCodesSaved(true));
                // `holdsUnsavedWork` is read after the flushed render, in which the codes no
                // longer count as unsaved. Without the flush the new state would wait until this
                // handler ends, and the check would still see them. Unsaved work elsewhere still
                // counts.
                leave(signOut, holdsUnsavedWork());
              }}
            >
              I saved them — sign out
            </Button>
          )}
        </>
      )}
      <Outcome message={error ? { ok: false, text: error } : done ? { ok: true, text: done } : null} />
    </SettingsCard>
  );
}
