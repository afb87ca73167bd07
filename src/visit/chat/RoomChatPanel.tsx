import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { QUICK_REACTIONS } from '@/core/pickers/emojis';
import { cx } from '@/core/ui/cx';
import type { RoomChatProps } from '../panels';
import { useVisitStore } from '../visitStore';
import styles from './RoomChatPanel.module.css';
import { RoomComposer } from './RoomComposer';
import { RoomHistory } from './RoomHistory';
import { UnseenMessage } from './UnseenMessage';

/** As in the stylesheet: there, a closed chat beside a board or the film is a mere button. */
const SMALL_WINDOW = '(max-width: 1299px)';

/** What people write to each other in the room, and the quick ways to react. */
export function RoomChatPanel({ session, usersById, atTable, decorating }: RoomChatProps) {
  const field = useRef<HTMLInputElement>(null);
  const [isOpen, setOpen] = useState(false);
  const [error, setError] = useState('');
  const tvFocused = useVisitStore((state) => state.tvFocused);

  /** A board or the film comes first, but whoever is writing goes on: in small windows, only the open chat has a field. */
  const isAside = atTable || tvFocused;
  useLayoutEffect(() => {
    const { activeElement } = document;
    if (isAside) setOpen(activeElement === field.current && !!field.current?.value);
  }, [isAside]);
  useEffect(() => {
    if (!isAside) return;
    const small = matchMedia(SMALL_WINDOW);
    const goOn = () => document.activeElement === field.current && setOpen(true);
    small.addEventListener('change', goOn);
    return () => small.removeEventListener('change', goOn);
  }, [isAside]);

  // Whoever opens the chat writes next, and their letters would work the room: E gets up from a game. Whoever closes it
  // without having begun is back in the room.
  useEffect(() => {
    if (!isOpen) return;
    field.current?.focus();
    return () => {
      const { activeElement } = document;
      if (activeElement && activeElement === field.current && !field.current.value)
        useVisitStore.getState().scene?.focus();
    };
  }, [isOpen]);

  return (
    <section
      className={cx(
        'room-chat lounge-ui',
        styles.chat,
        !isOpen && styles.closed,
        isAside && styles.aside,
        atTable && isOpen && styles.atTable,
        tvFocused && styles.atFilm,
      )}
      aria-label="Room chat and reactions"
    >
      {isOpen && !decorating && (
        <RoomHistory
          session={session}
          usersById={usersById}
          onClose={() => setOpen(false)}
          onError={setError}
        />
      )}
      {(!isOpen || decorating) && !tvFocused && <UnseenMessage usersById={usersById} />}
      <fieldset className={styles.quick} aria-label="Reactions" hidden={isAside && !isOpen}>
        {QUICK_REACTIONS.map((emoji) => (
          <button
            key={emoji}
            type="button"
            title={`React ${emoji}`}
            aria-label={`React ${emoji}`}
            onClick={() => session.react(emoji)}
          >
            {emoji}
          </button>
        ))}
      </fieldset>
      <RoomComposer
        session={session}
        field={field}
        isOpen={isOpen}
        onOpenChange={setOpen}
        onError={setError}
      />
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
    </section>
  );
}
