import { useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import styles from './InviteCodeBar.module.css';

const COPIED_SHOWN_MS = 1500;

/** For friends who are not on the server yet. */
export function InviteCodeBar({ serverId }: { serverId: string }) {
  const [code, setCode] = useState<string>();
  const [isMaking, setMaking] = useState(false);

  async function make() {
    setMaking(true);
    const made = await api.createServerInvite(serverId).catch(() => undefined);
    setCode(made?.code);
    setMaking(false);
  }
  return (
    <footer className={styles.bar}>
      <p>Or send a server invite code to a friend</p>
      {code ? (
        <CodeToCopy code={code} />
      ) : (
        <Button size="s" disabled={isMaking} onClick={() => void make()}>
          {isMaking ? 'Generating…' : 'Create invite code'}
        </Button>
      )}
    </footer>
  );
}

function CodeToCopy({ code }: { code: string }) {
  const [copied, setCopied] = useState(false);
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
