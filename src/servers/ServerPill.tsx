/*
 * Draws a server's button and, once the mouse has rested on it, a tip beside it. An arriving
 * pointer starts a timer, and when it runs out the button's rectangle is measured and stored. That
 * rectangle both switches the tip on and tells it where to stand. A pointer that leaves, or a
 * context menu, clears timer and rectangle together.
 */
import { Volume2 } from 'lucide-react';
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { PlaceIcon } from '@/core/ui/Avatar';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import { useArrival } from '@/core/ui/hooks/useArrival';
import type { Server } from '@/core/wire/servers';
import styles from './ServerPill.module.css';
import { ServerTip } from './ServerTip';

const TIP_DELAY_MS = 250;

interface ServerPillProps {
  srv: Server;
  /** The server is on screen. */
  isActive: boolean;
  /** The person is in one of its voice channels. */
  connected: boolean;
  unread: number;
  /** Channel id to the ids of the people in it. */
  voicePresence: Record<string, string[]>;
  onSelect: () => void;
  onContext: (event: MouseEvent) => void;
}

/** A server's button on the places rail. Resting on it tells who is in voice there. */
export function ServerPill(props: ServerPillProps) {
  const { srv, isActive, connected, unread, voicePresence, onSelect, onContext } = props;
  // Undefined means that no tip is up. The rectangle is measured once per showing and does not
  // follow the button afterwards.
  const [tipBeside, setTipBeside] = useState<DOMRect>();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  // Clearing the rectangle alone would let a timer that is still waiting bring the tip up after
  // the pointer has gone.
  function hideTip() {
    clearTimeout(timer.current);
    setTipBeside(undefined);
  }
  // A pill removed during the delay must not leave its timer running.
  useEffect(() => () => clearTimeout(timer.current), []);

  const arrival = useArrival(({ pointerType, currentTarget }) => {
    if (pointerType !== 'mouse') return;
    clearTimeout(timer.current);
    // The element is held by its own name, because a DOM event resets currentTarget once its
    // handlers have run, well before the delay is over.
    timer.current = setTimeout(() => setTipBeside(currentTarget.getBoundingClientRect()), TIP_DELAY_MS);
  });

  return (
    <>
      <button
        type="button"
        className={styles.pill}
        aria-label={srv.name}
        aria-description={unread > 0 ? `${unread} unread` : undefined}
        aria-current={isActive ? 'page' : undefined}
        title={tipBeside ? undefined : srv.name}
        onClick={onSelect}
        onContextMenu={(event) => {
          event.preventDefault();
          // Runs before the callback, so that the tip does not stand beside the menu or appear
          // over it later.
          hideTip();
          onContext(event);
        }}
        {...arrival}
        onPointerLeave={hideTip}
      >
        <PlaceIcon
          name={srv.name}
          url={srv.iconUrl}
          color={srv.iconColor}
          className={cx(isActive ? styles.current : unread > 0 && styles.fresh)}
        >
          <Badge count={unread} />
          {connected && (
            <span className={styles.inVoice} title="You are in voice here">
              <Volume2 aria-hidden />
            </span>
          )}
        </PlaceIcon>
      </button>
      {tipBeside && <ServerTip server={srv} beside={tipBeside} voicePresence={voicePresence} />}
    </>
  );
}
