/*
 * Lays out the notification settings as cards of switches, with a slider and a select. These
 * controls are wired straight to the settings store: each shows one field of `settings` and writes
 * that field back through `update`, so there is no local copy and no save step. Push notifications
 * and the ringtone are left to their own components, which keep their state elsewhere. The
 * `sounds` switch also shapes the page: while it is off, neither the volume slider nor the
 * ringtone card is rendered.
 */
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { SelectBox } from '@/core/ui/SelectBox';
import { Slider } from '@/core/ui/Slider';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingRow } from '../controls/SettingRow';
import { SwitchRow } from '../controls/SwitchRow';
import { RingtoneSection } from './RingtoneSection';
import { WebPushRow } from './WebPushRow';

export function NotificationsPage() {
  const settings = useSettingsStore();
  // Takes just the fields that change, so each control can write its own without knowing the
  // others.
  const { update } = settings;

  // The volume is a fraction from 0 to 1 in steps of 0.05, shown as a percentage. Rounding hides
  // floating-point remainders: 0.55 * 100 gives 55.00000000000001, which is shown as 55%. The
  // sample sound is tied to the release of the pointer and not to `onChange`, which would play it
  // at every step of a drag; moving the slider by keyboard plays none. The slider has a fixed
  // label of its own, so its name stays the same while the title's figure changes.
  return (
    <>
      <WebPushRow />
      <SettingsCard>
        <SwitchRow
          title="Notification sounds"
          on={settings.sounds}
          onChange={(on) => update({ sounds: on })}
        />
        {settings.sounds && (
          <SettingRow
            title={<span className="num">Sound volume — {Math.round(settings.soundVolume * 100)}%</span>}
          >
            <Slider
              label="Sound volume"
              min={0}
              max={1}
              step={0.05}
              value={settings.soundVolume}
              onChange={(volume) => update({ soundVolume: volume })}
              onPointerUp={() => uiSounds.notify()}
            />
          </SettingRow>
        )}
        <SwitchRow
          title="Desktop notifications"
          on={settings.desktopNotifications}
          onChange={(on) => update({ desktopNotifications: on })}
        />
      </SettingsCard>
      <SettingsCard
        title="Friends & activity"
        hint="Control these in-app banners and their desktop alerts on this device. Friends coming online never play a sound."
        ruled
      >
        <SwitchRow
          title="Friend game activity"
          label="Friend game activity notifications"
          hint="Silent alerts when a friend starts a game you also play. Turning this off keeps their activity visible in profiles."
          on={settings.gameActivityNotifications}
          onChange={(on) => update({ gameActivityNotifications: on })}
        />
        <SwitchRow
          title="Buzz nudges"
          label="Buzz nudge notifications"
          hint="Turns off incoming Buzz banners, sound and window shake. Message and call alerts are unchanged."
          on={settings.buzzNotifications}
          onChange={(on) => update({ buzzNotifications: on })}
        />
      </SettingsCard>
      <SettingsCard>
        <SwitchRow
          title="Only notify for mentions & DMs"
          label="Only notify for mentions and DMs"
          on={settings.notifyMentionsOnly}
          onChange={(on) => update({ notifyMentionsOnly: on })}
        />
        <SwitchRow
          title="Reaction notifications"
          label="Notify when someone reacts to your message"
          on={settings.reactionNotifications}
          onChange={(on) => update({ reactionNotifications: on })}
        />
        <SwitchRow
          title="Group burst notifications"
          on={settings.groupNotifications}
          onChange={(on) => update({ groupNotifications: on })}
        />
      </SettingsCard>
      <SettingsCard>
        <SettingRow
          title="Bot channels (e.g. free games)"
          hint="The free-game bot can post several deals at once. “Digest” rolls a burst into a single notification so it never spams you."
        >
          <SelectBox
            label="Bot channels (e.g. free games)"
            options={[
              ['digest', 'Digest — one summary per batch'],
              ['all', 'All — notify for every post'],
              ['off', 'Off — badge only, no toast or sound'],
            ]}
            value={settings.botNotifications}
            onChange={(choice) => update({ botNotifications: choice })}
          />
        </SettingRow>
      </SettingsCard>
      {settings.sounds && <RingtoneSection />}
    </>
  );
}
