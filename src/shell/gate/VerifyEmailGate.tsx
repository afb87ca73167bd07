/*
 * Asks for the mailed code that proves an account's address, and offers to resend it, change the
 * address or log out. An effect requests the first code; `verify` submits what was typed and then
 * refreshes the user in the auth store, as the gate keeps no verified flag of its own. `newEmail`,
 * set by `sendToTyped`, decides whether `verify` and `resend` deal with the account's address or
 * with a change to another. Both forms share `GateCard` and one busy and error state.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { friendlyErrorText, useAuthStore } from '@/core/auth/authStore';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Field } from '@/core/ui/Field';
import { useAction } from '@/core/ui/hooks/useAction';
import { ProductLogo } from '@/core/ui/ProductLogo';
import styles from '../auth/AuthScreen.module.css';

/** Once per page and address, however often the gate comes and goes. */
let lastSentTo = '';

const sentTo = (address: string) => `We emailed a code to ${address}.`;

/** Holds back an account until the code sent to its address has been typed. */
export function VerifyEmailGate() {
  const email = useAuthStore((state) => state.user?.email ?? '');
  const [code, setCode] = useState('');
  const { busy, error, setError, run } = useAction();
  const [notice, setNotice] = useState('');
  const [editing, setEditing] = useState(false);
  const [typedEmail, setTypedEmail] = useState(email);
  /** While set, the code confirms this address in place of the account's own. */
  const [newEmail, setNewEmail] = useState('');
  // A requested change wins over the account's address; the words at the end serve while neither
  // is known.
  const address = newEmail || email || 'your inbox';

  useEffect(() => {
    if (!email || email === lastSentTo) return;
    // Set before the request, so the effect can't send twice while one is under way. A failed
    // request isn't repeated by itself either, hence the error that points to the resend button.
    lastSentTo = email;
    api.sendVerification().then(
      () => setNotice(sentTo(email)),
      () => setError('Could not send the code. Tap Resend code.'),
    );
  }, [email, setError]);

  const verify = () =>
    run(
      async () => {
        // `finally` refreshes after success and refusal alike, and the refusal still goes on to
        // `run` for its error text.
        try {
          // The method is picked first and called without `api` as its `this`, so neither of the
          // two may rely on it.
          await (newEmail ? api.confirmEmailChange : api.verifyEmail)(code.trim());
        } finally {
          // The code is good for one time: tried again after a lost answer, it is refused, though the address is proven.
          await useAuthStore.getState().refreshUser();
        }
      },
      (thrown) => friendlyErrorText(thrown, 'Invalid or expired code.'),
    );

  const resend = () =>
    run(
      async () => {
        await (newEmail ? api.requestEmailChange(newEmail) : api.sendVerification());
        setNotice(`A new code is on its way to ${address}.`);
      },
      () => 'Could not resend the code. Try again shortly.',
    );

  function sendToTyped() {
    const typed = typedEmail.trim();
    if (!typed) return setError('Enter an email address.');
    const unchanged = typed.toLowerCase() === email.toLowerCase();
    return run(
      async () => {
        await (unchanged ? api.sendVerification() : api.requestEmailChange(typed));
        // Reached only once the request has succeeded: after a failure the editor stays open and
        // the former address stays in force. An empty value sends `verify` and `resend` back to
        // the account's own address.
        setNewEmail(unchanged ? '' : typed);
        // Whatever was typed so far belonged to an earlier mail.
        setCode('');
        setEditing(false);
        setNotice(sentTo(typed));
      },
      (thrown) => friendlyErrorText(thrown, 'Could not send the code. Try again shortly.'),
    );
  }

  function showEditor(shown: boolean) {
    // The editor opens with the account's address, not with an abandoned draft or a change already
    // requested.
    if (shown) setTypedEmail(email);
    setError(null);
    setEditing(shown);
  }

  // Stands below the hooks, which React needs called in the same order on each render.
  if (editing) {
    return (
      <GateCard
        title="Update your email"
        text="We’ll send a code to the new address. Your account switches to it once you enter that code."
        onSubmit={sendToTyped}
      >
        <Field
          label="Email"
          type="email"
          placeholder="you@example.com"
          autoComplete="email"
          required
          autoFocus
          readOnly={busy}
          value={typedEmail}
          onChange={(event) => setTypedEmail(event.target.value)}
        />
        {error && <ErrorNote>{error}</ErrorNote>}
        <Button type="submit" variant="primary" wide busy={busy} disabled={!typedEmail.trim()}>
          {busy ? 'Please wait…' : 'Send code'}
        </Button>
        <Button variant="quiet" wide disabled={busy} onClick={() => showEditor(false)}>
          Back
        </Button>
      </GateCard>
    );
  }

  return (
    <GateCard
      title="Verify your email"
      text={`Enter the code we sent to ${address} to finish setting up.`}
      onSubmit={verify}
    >
      <Field
        label="Verification code"
        placeholder="6-digit code from your email"
        autoComplete="one-time-code"
        required
        autoFocus
        value={code}
        onChange={(event) => setCode(event.target.value)}
      />
      {notice && (
        <p className="note" role="status">
          {notice}
        </p>
      )}
      {error && <ErrorNote>{error}</ErrorNote>}
      <Button type="submit" variant="primary" wide busy={busy} disabled={!code.trim()}>
        {busy ? 'Please wait…' : 'Verify & continue'}
      </Button>
      <div className={styles.ways}>
        <p>
          <button type="button" className="textlink accent" disabled={busy} onClick={resend}>
            Resend code
          </button>
          {' · '}
          <button type="button" className="textlink" disabled={busy} onClick={() => showEditor(true)}>
            Wrong email?
          </button>
        </p>
        <p>
          Wrong account?{' '}
          <button type="button" className="textlink" onClick={() => useAuthStore.getState().logout()}>
            Log out
          </button>
        </p>
      </div>
    </GateCard>
  );
}

interface GateCardProps {
  title: string;
  text: string;
  /**
   * Called once the browser's own submission has been stopped, whether by the button or by Enter
   * in the field.
   */
  onSubmit: () => void;
  children: ReactNode;
}

/**
 * The title is the form's `key`, so going between code and editor mounts a new form. Otherwise
 * React could keep the same input for both, and `autoFocus`, which acts on mounting, would not
 * move the focus.
 */
function GateCard({ title, text, onSubmit, children }: GateCardProps) {
  return (
    <div className={styles.screen}>
      <div className={styles.middle}>
        <main className={styles.card}>
          <header>
            <ProductLogo size={56} />
            <h1 className={styles.question}>{title}</h1>
            <p className={styles.tagline}>{text}</p>
          </header>
          <form
            key={title}
            onSubmit={(event) => {
              // Without this the browser would submit the form itself and load the page again,
              // losing what the gate holds in state.
              event.preventDefault();
              onSubmit();
            }}
          >
            {children}
          </form>
        </main>
      </div>
    </div>
  );
}
