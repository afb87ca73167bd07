/*
 * Shows all emotes as chips that switch on and off, and hands each new selection to the tab state,
 * which stores it.
 */
import { EMOTES, type EmoteId } from '@/core/characters/emotes';
import { Chip } from '@/core/ui/Chip';
import { OptionGroup } from '../controls/OptionGroup';
import styles from './rows.module.css';
import { useTabState } from './tabState';

/**
 * At six chosen emotes the chips that are off get disabled. Those that are on stay usable, so one
 * can be exchanged for another.
 */
const MENU_SIZE = 6;

/** Chooses the emotes at hand in rooms. They belong to the device, not to the look. */
export function EmoteMenu() {
  const wheel = useTabState((state) => state.emoteWheel);
  const setWheel = useTabState((state) => state.setEmoteWheel);

  function toggle(id: EmoteId) {
    // A new emote goes to the end, so the list keeps the order of choosing.
    const next = wheel.includes(id) ? wheel.filter((entry) => entry !== id) : [...wheel, id];
    // Switching off the last emote does nothing: the menu keeps at least one.
    if (next.length > 0) setWheel(next);
  }

  return (
    <OptionGroup title={`Emote menu in rooms (${wheel.length}/${MENU_SIZE}, this device)`}>
      <div className={styles.chips}>
        {EMOTES.map(({ id, emoji, label }) => (
          <Chip
            key={id}
            on={wheel.includes(id)}
            disabled={!wheel.includes(id) && wheel.length >= MENU_SIZE}
            onClick={() => toggle(id)}
          >
            {emoji} {label}
          </Chip>
        ))}
      </div>
    </OptionGroup>
  );
}
