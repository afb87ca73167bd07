/*
 * Opens a menu of emotes from a button and sends the chosen one through the visit's session. The
 * store's menu field says whether it is open, and it can name another menu instead. A click and a
 * number key both end in choose, which sends the emote and then leaves: the menu closes, and the
 * focus goes back to the text field it came from, or goOn is called. Wheel entries without a known
 * emote are dropped, so the numbers close up.
 */
import { Smile } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef } from 'react';
import { EMOTES, type EmoteId } from '@/core/characters/emotes';
import { loadEmoteWheel } from '@/core/characters/emoteWheel';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { isTextField } from '@/core/ui/keepFocus';
import { moveByArrows } from '@/core/ui/moveByArrows';
import { useVisitStore } from '../visitStore';
import styles from './EmoteControl.module.css';
import glass from './glass.module.css';
import { goOn, useKeysToRoomAfter } from './keysToRoom';
import { toggleMenu } from './toggleMenu';

/** The emotes at hand, each with the number of its key. */
export const emoteSlots = () =>
  loadEmoteWheel().flatMap((id) => EMOTES.find((emote) => emote.id === id) ?? []);

/**
 * Another menu's name is left as it is. This matters after a blur, where the call comes late and a
 * different menu may have opened by then.
 */
const close = () => useVisitStore.setState(({ menu }) => ({ menu: menu === 'emotes' ? null : menu }));

export function EmoteControl() {
  const isOpen = useVisitStore((state) => state.menu === 'emotes');
  /** Who opened it while writing goes on there: in the room, the next letters would get them up from a game. */
  const field = useRef<HTMLElement>(null);

  function leave() {
    close();
    if (field.current) field.current.focus();
    else goOn();
  }
  // The focused element must be noted before the menu opens, since the menu moves the focus to its
  // first button. A press while it is open takes the same way out as Escape.
  function toggle() {
    if (isOpen) return leave();
    const { activeElement } = document;
    field.current = isTextField(activeElement) ? activeElement : null;
    toggleMenu('emotes');
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only hears where the focus goes
    <div
      className={styles.control}
      onBlur={({ currentTarget, relatedTarget }) => {
        // Not before the focus has arrived: the room would take it from the field that was pressed.
        if (isOpen && !currentTarget.contains(relatedTarget)) setTimeout(close);
      }}
    >
      <IconButton
        icon={<Smile />}
        label="Avatar emotes"
        aria-expanded={isOpen}
        aria-haspopup="menu"
        className={isOpen ? 'on' : undefined}
        onClick={toggle}
      />
      {isOpen && <EmoteMenu onLeave={leave} />}
    </div>
  );
}

/**
 * Mounted only while open, so the slots are read afresh at each opening.
 */
function EmoteMenu({ onLeave }: { onLeave: () => void }) {
  const menu = useRef<HTMLDivElement>(null);
  const slots = emoteSlots();

  // With no slots there is no button, and the focus stays where it was.
  useEffect(() => menu.current?.querySelector('button')?.focus({ preventScroll: true }), []);
  useKeysToRoomAfter();

  function choose(id: EmoteId) {
    useVisitStore.getState().session?.emote(id);
    onLeave();
  }
  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    // Key 3 gives index 2, the third slot. Key 0 gives -1 and a letter gives NaN; neither finds a
    // slot, so such keys go on to the arrow handling unless it is Escape.
    const numbered = slots[Number(event.key) - 1];
    if (!numbered && event.key !== 'Escape') {
      moveByArrows(event, 'button', 'column');
      return;
    }
    event.preventDefault();
    if (numbered) choose(numbered.id);
    else onLeave();
  }
  return (
    <div
      ref={menu}
      role="menu"
      tabIndex={-1}
      aria-label="Avatar emotes"
      data-keeps-keys
      className={cx('menu', glass.panel, styles.menu)}
      onKeyDown={onKeyDown}
    >
      {slots.map(({ id, emoji, label }, slot) => (
        <button key={id} type="button" role="menuitem" onClick={() => choose(id)}>
          <span className={styles.emoji}>{emoji}</span>
          <span className="grow">{label}</span>
          <kbd className="kbd">{slot + 1}</kbd>
        </button>
      ))}
    </div>
  );
}
