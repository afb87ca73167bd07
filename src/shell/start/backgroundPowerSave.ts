/*
 * Tells the desktop shell whether it may throttle the window, and repeats the answer only when it
 * changes. Four stores feed one decision; a change in any of them works it out again from their
 * current states.
 */
import { desktopBridge } from '@/core/api/desktopBridge';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';

function mayThrottle(): boolean {
  return (
    useSettingsStore.getState().backgroundPowerSave &&
    !useVoiceStore.getState().channelId &&
    useCallStore.getState().status === 'idle' &&
    !useRoomStore.getState().room
  );
}

/** Lets the desktop shell slow a hidden window down, except while sound or a room needs it awake. */
export function startBackgroundPowerSave(): () => void {
  const performance = desktopBridge()?.performance;
  if (!performance?.setBackgroundThrottling) return () => {};

  let last: boolean | undefined;
  const hand = (allowed: boolean) => {
    // The stores also report changes that leave the answer as it was. `last` starts undefined, so
    // even a first `false` goes through.
    if (allowed === last) return;
    last = allowed;
    performance.setBackgroundThrottling?.(allowed);
  };
  const evaluate = () => hand(mayThrottle());

  const stops = [useSettingsStore, useVoiceStore, useCallStore, useRoomStore].map((store) =>
    store.subscribe(evaluate),
  );
  evaluate();
  return () => {
    for (const stop of stops) stop();
    // Goes past `hand`, so throttling is taken back whatever was handed over last.
    performance.setBackgroundThrottling?.(false);
  };
}
