/*
 * Lists the room's keys with what they do, fixed ones first and then one row for each emote slot.
 * The emotes come from the same function as the emote menu's, so the numbers agree in both places.
 */
import { cx } from '@/core/ui/cx';
import { emoteSlots } from './EmoteControl';
import glass from './glass.module.css';
import styles from './KeyboardGuide.module.css';

/**
 * The first text is split at its spaces into key caps, so 'W A S D' shows four. It is also the
 * row's React key and must differ from the others.
 */
const KEYS = [
  ['W A S D', 'Move'],
  ['E', 'Sit or stand'],
  ['V', 'First person view'],
  ['Alt', 'Release or capture mouse'],
  ['Q', 'Open tablet · Esc returns'],
] as const;

export function KeyboardGuide() {
  // Slots count from 0 and keys from 1.
  const emotes = emoteSlots().map(
    ({ emoji, label }, slot) => [String(slot + 1), `${emoji} ${label}`] as const,
  );
  return (
    <section className={cx(glass.panel, styles.guide)} aria-label="Room keyboard guide" data-keeps-keys>
      <h3>Room keyboard guide</h3>
      <p>Click the room first. Shortcuts do not run while typing or using a panel.</p>
      <dl>
        {[...KEYS, ...emotes].map(([keys, effect]) => (
          <div key={keys}>
            <dt>
              {keys.split(' ').map((key) => (
                <kbd key={key} className="kbd">
                  {key}
                </kbd>
              ))}
            </dt>
            <dd>{effect}</dd>
          </div>
        ))}
      </dl>
      <p>
        Emote slots are chosen in Settings → 3D Character → Motion. Assigned voice shortcuts take priority.
      </p>
    </section>
  );
}
