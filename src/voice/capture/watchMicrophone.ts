import { onHubWake } from '@/core/hub/hub';
import { useSettingsStore } from '@/core/settings/settingsStore';

/** The system often gives a silenced microphone back by itself within this time. */
const SETTLE_MS = 1500;

type Identity = Pick<MediaDeviceInfo, 'deviceId' | 'groupId'>;

/** Whether a capture started now would take another device: the chosen one is back, or the system's default moved. */
export function isOtherMicrophoneMeant(
  current: Partial<Identity>,
  inputs: readonly Identity[],
  chosenId: string,
): boolean {
  const byId = (id: string) => inputs.find((input) => input.deviceId === id);
  // Browsers that name a default list first what they would open: it, or what was chosen in their own picker.
  const meant = byId(chosenId) ?? (byId('default') && inputs[0]);
  if (!meant) return false;
  // The system's default keeps its id when it moves to another device; only the group tells.
  const hasMoved = !!current.groupId && !!meant.groupId && current.groupId !== meant.groupId;
  return current.deviceId !== meant.deviceId || hasMoved;
}

async function isOtherMicrophoneNowMeant(track: MediaStreamTrack): Promise<boolean> {
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  const inputs = devices.filter((device) => device.kind === 'audioinput');
  return isOtherMicrophoneMeant(track.getSettings(), inputs, useSettingsStore.getState().inputDeviceId);
}

interface MicrophoneWatch {
  /** Takes notice of a track's own troubles, until the next one. */
  follow(track: MediaStreamTrack): void;
  end(): void;
}

/**
 * Asks for a new capture whenever the microphone fell silent without the person wanting it: unplugged, taken
 * away by the system, or left behind by a change of headset or settings.
 */
export function watchMicrophone(reacquire: () => unknown): MicrophoneWatch {
  let followed: MediaStreamTrack | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  /** As far as is known: the first microphone was opened a while ago if its call had to ring. */
  let haveDevicesChanged = true;

  const check = () => {
    if (followed?.readyState === 'ended') {
      reacquire();
      return;
    }
    clearTimeout(timer);
    timer = setTimeout(async () => {
      const track = followed;
      if (!track || document.hidden) return;
      const isOther = haveDevicesChanged && (await isOtherMicrophoneNowMeant(track));
      haveDevicesChanged = false;
      if (followed === track && (track.muted || isOther)) reacquire();
    }, SETTLE_MS);
  };
  const onDeviceChange = () => {
    haveDevicesChanged = true;
    check();
  };

  const unfollow = () => {
    followed?.removeEventListener('ended', check);
    followed?.removeEventListener('mute', check);
    followed = undefined;
  };

  navigator.mediaDevices.addEventListener('devicechange', onDeviceChange);
  const stopWakes = onHubWake(check);
  // Another window of this browser chooses for this one as well.
  const stopFollowing = useSettingsStore.subscribe((now, before) => {
    if (now.inputDeviceId !== before.inputDeviceId) reacquire();
  });

  return {
    follow(track) {
      const isFirst = !followed;
      unfollow();
      followed = track;
      track.addEventListener('ended', check);
      track.addEventListener('mute', check);
      if (isFirst) check();
    },
    end() {
      unfollow();
      clearTimeout(timer);
      stopWakes();
      stopFollowing();
      navigator.mediaDevices.removeEventListener('devicechange', onDeviceChange);
    },
  };
}
