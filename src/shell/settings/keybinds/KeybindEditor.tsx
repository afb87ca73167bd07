/*
 * Lists the shortcut of each voice action and lets people record, clear or reset it. At most one
 * row records at a time: its id sits in `recording`, and while that is set an effect listens to
 * the keys of the whole window. A finished combo goes through `assignKeybind` into the settings
 * store, whose new value redraws the rows. Recording then ends, which also takes the listeners
 * away.
 */
import { X } from 'lucide-react';
import { useEffect, useState } from 'react';
import {
  DEFAULT_KEYBINDS,
  KEYBIND_ACTIONS,
  type KeybindAction,
  keybindFromEvent,
  keybindLabelParts,
  setKeybindRecording,
} from '@/core/settings/keybinds';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { CardButtons } from '../controls/CardButtons';
import rows from '../controls/SettingRow.module.css';
import styles from './KeybindEditor.module.css';
import { assignKeybind } from './recordKeybind';

/** The keyboard shortcuts of calls and voice channels. */
export function KeybindEditor() {
  const { keybinds, update } = useSettingsStore();
  // The action whose row is waiting for keys, or null when none is.
  const [recording, setRecording] = useState<KeybindAction | null>(null);

  useEffect(() => {
    if (!recording) return;
    const onKeyDown = (event: KeyboardEvent) => {
      // Keeps the keys from acting on the page too, as Space would by pressing the focused button,
      // or Tab by moving the focus.
      event.preventDefault();
      event.stopPropagation();
      // The key that pressed "Record" may still be held.
      if (event.repeat) return;
      if (event.key === 'Escape') return setRecording(null);
      const combo = keybindFromEvent(event);
      // An event that gives no combo leaves recording on, so the next key gets its turn.
      if (!combo) return;
      // Reads the store at the moment of the key press: the effect does not run again when the
      // keybinds change, so a copy from its render could be out of date and undo a newer change.
      update({ keybinds: assignKeybind(useSettingsStore.getState().keybinds, recording, combo) });
      setRecording(null);
    };
    // Keys are then meant for something else, such as a call that has begun to ring.
    const onFocusElsewhere = () => setRecording(null);
    setKeybindRecording(true);
    // Ahead of every other listener: Escape would otherwise close the settings as well.
    window.addEventListener('keydown', onKeyDown, true);
    window.addEventListener('focusin', onFocusElsewhere);
    // Runs when recording ends, when it moves to another row and on unmount. Without it, keys
    // would stay swallowed everywhere. `true` has to be repeated here, or the capturing listener
    // is not found and stays.
    return () => {
      window.removeEventListener('keydown', onKeyDown, true);
      window.removeEventListener('focusin', onFocusElsewhere);
      setKeybindRecording(false);
    };
  }, [recording, update]);

  return (
    <SettingsCard
      title="Keybinds"
      hint="Keyboard shortcuts for voice controls. They work while Velmora is focused and you're in a voice channel or call. Server voice takes priority over a 1:1 call."
      ruled
    >
      {KEYBIND_ACTIONS.map(({ id, label, hint }) => {
        const isRecording = recording === id;
        return (
          <div className={cx(rows.row, styles.row)} key={id}>
            <div>
              <b>{label}</b>
              <SettingsHint>{hint}</SettingsHint>
            </div>
            <span className={styles.keys} aria-live="polite">
              {isRecording ? (
                'Press keys… (Esc to cancel)'
              ) : keybinds[id] ? (
                keybindLabelParts(keybinds[id]).map((key) => (
                  <kbd className="kbd" key={key}>
                    {key}
                  </kbd>
                ))
              ) : (
                <span className="dim">Not set</span>
              )}
            </span>
            <Button
              size="s"
              className={cx(isRecording && styles.recording)}
              aria-label={`${isRecording ? 'Cancel' : 'Record'}: ${label}`}
              onClick={() => setRecording(isRecording ? null : id)}
            >
              {isRecording ? 'Cancel' : 'Record'}
            </Button>
            <IconButton
              size="s"
              label="Clear shortcut"
              icon={<X className="s" />}
              disabled={!keybinds[id] || isRecording}
              onClick={() => update({ keybinds: { ...keybinds, [id]: '' } })}
            />
          </div>
        );
      })}
      <CardButtons>
        <Button onClick={() => update({ keybinds: { ...DEFAULT_KEYBINDS } })}>Reset to defaults</Button>
      </CardButtons>
    </SettingsCard>
  );
}
