/*
 * Lets somebody create an invite code for the server and copy it. The bar holds the code once the
 * request has brought it, and then shows a field with a copy button in place of the one that
 * creates it.
 */
import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import styles from './InviteCodeBar.module.css';

const COPIED_SHOWN_MS = 1500;

/** For friends who are not on the server yet. */
export function InviteCodeBar({ serverId }: { serverId: string }) {
  const [code, setCode] = useState<string>();
  const { busy, error, run } = useAction();
  // If the request fails, `setCode` is never reached, so the button stays there for another try
  // beside the error.
  const make = () =>
    run(
      async () => setCode((await api.createServerInvite(serverId)).code),
      'Could not create an invite code.',
    );

  return (
    <footer className={styles.bar}>
      <p role={error ? 'alert' : undefined}>{error ?? 'Or send a server invite code to a friend'}</p>
      {code ? (
        <CodeToCopy code={code} />
      ) : (
        <Button size="s" disabled={busy} onClick={() => void make()}>
          {busy ? 'Generating…' : 'Create invite code'}
        </Button>
      )}
    </footer>
  );
}

function CodeToCopy({ code }: { code: string }) {
  const [copied, setCopied] = useState(false);
  // The label turns back 1500 ms after the copy. Copying again in that time changes no state and
  // so does not prolong it. The cleanup stops the timer if the field goes first.
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [copied]);
  return (
    <span className={styles.code}>
      <span className="input">
        <input readOnly value={code} aria-label="Invite code" onFocus={(event) => event.target.select()} />
      </span>
      <Button
        variant="primary"
        size="s"
        onClick={() =>
          navigator.clipboard.writeText(code).then(
            () => setCopied(true),
            // The code stands there to be selected by hand.
            () => undefined,
          )
        }
      >
        {copied ? 'Copied!' : 'Copy'}
      </Button>
    </span>
  );
}
