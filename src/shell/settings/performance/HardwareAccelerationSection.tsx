/*
 * Switches hardware acceleration in the desktop app, and offers a restart while the choice differs
 * from the one at launch. Both values come from the bridge; where it is absent or the read fails,
 * `state` stays unset and nothing is drawn.
 */
import { useEffect, useState } from 'react';
import { desktopBridge } from '@/core/api/desktopBridge';
import { Button } from '@/core/ui/Button';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { StatusLine } from '../controls/StatusLine';
import { SwitchRow } from '../controls/SwitchRow';

export function HardwareAccelerationSection() {
  const bridge = desktopBridge();
  // Switching off and on again makes the two equal, and the restart line goes away.
  const [state, setState] = useState<{ now: boolean; atLaunch: boolean }>();
  const readState = bridge?.performance?.get;
  const leave = useLeaveDialog();

  useEffect(() => {
    // An answer that comes after unmount is dropped.
    let open = true;
    readState?.().then(
      ({ hardwareAcceleration, hardwareAccelerationAtLaunch }) =>
        open && setState({ now: hardwareAcceleration, atLaunch: hardwareAccelerationAtLaunch }),
      () => {},
    );
    return () => {
      open = false;
    };
  }, [readState]);

  if (!state) return null;
  // The switch moves only when the bridge answers, and to the value it answers with. A rejection
  // leaves it where it was.
  return (
    <SettingsCard>
      <SwitchRow
        title="Hardware acceleration"
        hint="Uses your graphics card for drawing. Turn it off if Velmora flickers or shows black screens; everything gets slower."
        on={state.now}
        onChange={(wanted) =>
          bridge?.performance?.setHardwareAcceleration?.(wanted).then(
            (now) => setState({ ...state, now }),
            () => {},
          )
        }
      />
      {state.now !== state.atLaunch && (
        <StatusLine className="row">
          Takes effect after a restart.{' '}
          <Button size="s" onClick={() => leave(() => bridge?.app?.restart?.(), holdsUnsavedWork())}>
            Restart now
          </Button>
        </StatusLine>
      )}
    </SettingsCard>
  );
}
