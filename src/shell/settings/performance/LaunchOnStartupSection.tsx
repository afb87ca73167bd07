/*
 * Switches whether the desktop app opens with the computer; draws nothing where the bridge has no
 * `startup`.
 */
import { useEffect, useState } from 'react';
import { desktopBridge } from '@/core/api/desktopBridge';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SwitchRow } from '../controls/SwitchRow';

export function LaunchOnStartupSection() {
  const startup = desktopBridge()?.startup;
  const [on, setOn] = useState(false);

  useEffect(() => {
    let open = true;
    startup?.get?.().then(
      (enabled) => open && setOn(enabled),
      () => {},
    );
    return () => {
      open = false;
    };
  }, [startup]);

  async function change(wanted: boolean) {
    // Moves the switch at once, before the system has answered.
    setOn(wanted);
    try {
      // The answer has the last word. With no `set` to call there is none, so a wanted true falls
      // back to false.
      setOn((await startup?.set?.(wanted)) ?? !wanted);
    } catch {
      // The system refused: it is as it was.
      setOn(!wanted);
    }
  }

  if (!startup) return null;
  return (
    <SettingsCard>
      <SwitchRow
        title="Launch on startup"
        hint="Open Velmora automatically when your computer starts."
        on={on}
        onChange={(wanted) => void change(wanted)}
      />
    </SettingsCard>
  );
}
