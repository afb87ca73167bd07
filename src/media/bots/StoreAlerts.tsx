/*
 * Shows a checkbox for each store that a server has alerts for, and saves the choices. The loaded
 * roles are the base, and choices made here lie over them. For each store one loop at a time sends
 * requests, until what the server has taken matches the last wish. The wishes live in a ref,
 * because a running loop must see presses made after it began.
 */
import { type CSSProperties, useCallback, useRef, useState } from 'react';
import { api } from '@/core/api/api';
import { showOnPage } from '@/core/notifications/pageNotices';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import type { BotServerOption } from '@/core/wire/media';
import styles from './StoreAlerts.module.css';

const FAILED = 'Could not update store alerts.';

/** From which stores the person hears of free games in a server. */
export function StoreAlerts({ server }: { server: BotServerOption }) {
  // The loader stays the same function until the server changes, so a mere render gives the hook
  // nothing new.
  const roles = useLoaded(useCallback(() => api.botAlertRoles(server.id), [server.id]));
  /** What was chosen here since they were loaded, by source. */
  const [chosen, setChosen] = useState<ReadonlyMap<string, boolean>>(new Map());
  const [hasFailed, setHasFailed] = useState(false);
  /** What was last wished for while the server is being told, by source. */
  const wished = useRef(new Map<string, boolean>());
  const isOpen = useIsOpen();
  const choose = (source: string, value: boolean) => setChosen((last) => new Map(last).set(source, value));

  /** Tells the server until it has what the person wants: fast presses must neither be lost nor overtake each other. */
  async function toggle(source: string, subscribed: boolean) {
    // Has to be read before the next line, or every press would seem to have a loop already, and
    // nothing would be sent.
    const isTelling = wished.current.has(source);
    wished.current.set(source, subscribed);
    setHasFailed(false);
    choose(source, subscribed);
    if (isTelling) return;
    // told is what the server is taken to have, at first the opposite of the press. Tick, then
    // untick during the wait: true is sent and told becomes true, but the wish is false, so false
    // is sent and the loop ends.
    for (let told = !subscribed; wished.current.get(source) !== told; ) {
      try {
        await api.setBotAlertRole(server.id, source, !told);
        told = !told;
      } catch {
        // A failure gives up the wish, along with presses made meanwhile, so the box returns to
        // what the server last took and the loop ends instead of trying for ever.
        wished.current.set(source, told);
        choose(source, told);
        setHasFailed(true);
        if (!isOpen()) showOnPage({ title: server.name, body: FAILED });
      }
    }
    // Nothing is awaited between the last check and here, so no press can slip in and be lost.
    wished.current.delete(source);
  }

  return (
    <fieldset className={styles.alerts}>
      <legend>Store alerts</legend>
      {roles.state === 'loading' && <p role="status">Loading alert roles…</p>}
      {roles.state === 'failed' && (
        <ErrorNote onRetry={roles.reload}>Could not load the alert roles.</ErrorNote>
      )}
      {roles.state === 'ready' && roles.value.length === 0 && <p>This server has no alert roles.</p>}
      {roles.state === 'ready' &&
        roles.value.map(({ source, name, color, ...role }) => {
          // A choice of false must win over a loaded true, which a plain "or" would not allow.
          const subscribed = chosen.get(source) ?? role.subscribed;
          return (
            <label key={source}>
              <i aria-hidden style={{ '--c': color || undefined } as CSSProperties} />
              <span className="grow">{name}</span>
              <input
                type="checkbox"
                checked={subscribed}
                aria-label={`${subscribed ? 'Stop receiving' : 'Receive'} ${name} alerts in ${server.name}`}
                onChange={() => toggle(source, !subscribed)}
              />
            </label>
          );
        })}
      {hasFailed && <ErrorNote>{FAILED}</ErrorNote>}
    </fieldset>
  );
}
