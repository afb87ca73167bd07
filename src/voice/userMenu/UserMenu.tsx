/*
 * Shows a popover at the pointer in which one person's screen, volumes, mute and video are set.
 * Ticks and sliders are read from the settings store, so they follow a change there, wherever it
 * came from. Mute and video are written to that store here, after which the caller is asked to
 * refresh the person's audio; volumes go to the caller's setUserVolume instead. Voice and screen
 * sound are kept apart by their volume keys.
 */
import { Check, MonitorUp, Volume2 } from 'lucide-react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { cx } from '@/core/ui/cx';
import { Popover } from '@/core/ui/Popover';
import { Slider } from '@/core/ui/Slider';
import { streamVolumeKey } from '../audio/volumes';
import styles from './UserMenu.module.css';

export interface UserMenuTarget {
  /** The pointer's position. */
  x: number;
  y: number;
  userId: string;
  name: string;
  /** For the person's shared screen. */
  screen?: { watching: boolean; onToggle: () => void };
  /** The person shares a screen, whose sound has a volume of its own. */
  hasStream?: boolean;
}

interface UserMenuProps {
  target: UserMenuTarget;
  onClose: () => void;
  /**
   * The key is the user id for the voice, or what streamVolumeKey makes of it for the sound of the
   * screen. The volume is a factor, where 1 means 100%.
   */
  setUserVolume: (volumeKey: string, volume: number) => void;
  refreshUserAudio: (userId: string) => void;
  /**
   * The upper end of both sliders, as a factor: 2 would let them go up to 200%.
   */
  maxVolume?: number;
}

/** How one hears and sees somebody, on this device alone. */
export function UserMenu({ target, onClose, setUserVolume, refreshUserAudio, maxVolume = 1 }: UserMenuProps) {
  const { x, y, userId, name, screen, hasStream } = target;
  // The selector gives a plain boolean, so it causes a new render only when the answer for this
  // person changes, not when somebody else is muted.
  const isMuted = useSettingsStore(({ mutedUsers }) => mutedUsers.includes(userId));
  const isHidden = useSettingsStore(({ hiddenVideoUsers }) => hiddenVideoUsers.includes(userId));
  // Read without subscribing, since these are only called from the handlers; the two subscriptions
  // above bring their results back.
  const { toggleUserMute, toggleUserVideo } = useSettingsStore.getState();
  const volume = { max: maxVolume, onChange: setUserVolume };
  return (
    <Popover
      anchor={{ x, y }}
      label={name}
      align="start"
      mark="user-menu"
      className={cx('menu phone-sheet', styles.menu)}
      onClose={onClose}
    >
      <h2 className="cut">{name}</h2>
      {screen && (
        <>
          <button
            type="button"
            onClick={() => {
              // This choice closes the menu, whereas the volumes, "Mute" and "Disable Video" leave
              // it open.
              screen.onToggle();
              onClose();
            }}
          >
            <MonitorUp aria-hidden />
            {screen.watching ? 'Stop watching' : 'Watch screen'}
          </button>
          <hr />
        </>
      )}
      <Volume label="User Volume" volumeKey={userId} {...volume} />
      {hasStream && <Volume label="Stream Volume" volumeKey={streamVolumeKey(userId)} {...volume} />}
      <hr />
      <Choice
        label="Mute"
        on={isMuted}
        onToggle={() => {
          // The setting has to change first: the refresh is told whose audio it concerns, but not
          // what is new about it.
          toggleUserMute(userId);
          refreshUserAudio(userId);
        }}
      />
      <Choice
        label="Disable Video"
        on={isHidden}
        onToggle={() => {
          // The audio is refreshed here too, because hiding somebody's video also silences the
          // sound of their screen, while their voice goes on.
          toggleUserVideo(userId);
          refreshUserAudio(userId);
        }}
      />
    </Popover>
  );
}

interface VolumeProps {
  label: string;
  volumeKey: string;
  max: number;
  onChange: (volumeKey: string, volume: number) => void;
}

function Volume({ label, volumeKey, max, onChange }: VolumeProps) {
  // A volume that was never set counts as 1. One stored above max is shown as max: with 1.5 stored
  // and a max of 1, the slider stands at 1 and the text says 100%. The stored value stays as it is
  // until the slider is moved.
  const value = useSettingsStore(({ userVolumes }) => Math.min(max, userVolumes[volumeKey] ?? 1));
  return (
    <div className={styles.volume}>
      <span>
        <Volume2 className="s" aria-hidden />
        {label}
        <output className="num">{Math.round(value * 100)}%</output>
      </span>
      <Slider
        label={label}
        value={value}
        max={max}
        step={0.01}
        onChange={(volume) => onChange(volumeKey, volume)}
      />
    </div>
  );
}

function Choice({ label, on, onToggle }: { label: string; on: boolean; onToggle: () => void }) {
  return (
    <button type="button" aria-pressed={on} onClick={onToggle}>
      {label}
      {on && <Check className="menu-tick" aria-hidden />}
    </button>
  );
}
