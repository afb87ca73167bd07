/*
 * Renders the performance page as cards of controls bound to a single settings store. The page
 * keeps no state of its own: a control shows a value read from the store and its handler sends a
 * patch back through update, which then shows on the next render. The preset buttons write a whole
 * bundle of settings at once, while the rows below change one field each, so the highlighted
 * preset is worked out again from the current values. Rows that depend on the desktop bridge
 * appear only where it offers the matching feature, and the last three sections look after
 * themselves without props.
 */
import { desktopBridge } from '@/core/api/desktopBridge';
import { QUALITY_PRESETS, type QualityPreset, qualityPresetOf } from '@/core/settings/presets';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { SelectBox } from '@/core/ui/SelectBox';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SegmentedControl } from '../controls/SegmentedControl';
import { SettingRow } from '../controls/SettingRow';
import { StatusLine } from '../controls/StatusLine';
import { SwitchRow } from '../controls/SwitchRow';
import { HardwareAccelerationSection } from './HardwareAccelerationSection';
import { LaunchOnStartupSection } from './LaunchOnStartupSection';
import { MemorySection } from './MemorySection';
import styles from './PerformancePage.module.css';

/**
 * The order here is the order of the buttons. Each id serves three purposes: React key, key into
 * QUALITY_PRESETS for the patch to apply, and the value compared with the active preset. A new
 * entry therefore needs a bundle under the same id. There is deliberately no button for 'custom',
 * which is a state the user reaches by changing single effects.
 */
const PRESETS: readonly { id: QualityPreset; title: string; text: string }[] = [
  { id: 'full', title: 'Full', text: 'Everything on. For a computer with a graphics card.' },
  { id: 'balanced', title: 'Balanced', text: 'The backdrop stays still. Good for laptops.' },
  {
    id: 'lite',
    title: 'Lite',
    text: 'Solid panels, no backdrop, no glows. Lowest graphics and battery use.',
  },
];

/**
 * Takes no props. Everything shown follows from the settings store and from what the desktop
 * bridge offers, so a change made elsewhere in the store shows here as well.
 */
export function PerformancePage() {
  // Read without a selector because qualityPresetOf needs the settings together and the rows below
  // use many of them.
  const settings = useSettingsStore();
  // Handlers pass only the fields they change, such as { fxGlow: false }, and rely on the other
  // settings staying as they are.
  const { update } = settings;
  // Derived on each render rather than stored, so it can't drift from the switches below. When the
  // result is 'custom', no id in PRESETS equals it: no button is pressed and the status line
  // explains why.
  const preset = qualityPresetOf(settings);
  // May be missing, hence the optional chaining in the condition around the desktop card. That
  // outer condition keeps an empty card from appearing when neither feature exists, and it also
  // proves that bridge is set for the rows inside. Each row then checks its own feature again,
  // because one can exist without the other. setBackgroundThrottling is only tested for presence
  // here; the switch itself just writes backgroundPowerSave.
  const bridge = desktopBridge();

  // In the game detection list the option values are the seconds stored in activityScanSeconds,
  // with 0 standing for Off, so code that uses the setting must not treat 0 as an interval. The
  // ids of the segmented controls pair with the titleId of their rows, as in "perf-gif" and
  // "perf-gif-label"; rename both together.
  return (
    <>
      <SettingsCard title="Visual effects">
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms. */}
        <div className={styles.presets} role="group" aria-label="Visual effects preset">
          {PRESETS.map(({ id, title, text }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === preset}
              onClick={() => update(QUALITY_PRESETS[id])}
            >
              <b>{title}</b>
              <small>{text}</small>
            </button>
          ))}
        </div>
        {preset === 'custom' && <StatusLine>Custom: you changed individual effects below.</StatusLine>}
      </SettingsCard>
      <SettingsCard>
        <SettingRow
          title="Living backdrop"
          titleId="perf-backdrop-label"
          hint="The slow colour sky behind the panels. Still keeps the look without moving; Off uses a flat colour. It also rests when Velmora is out of focus."
        >
          <SegmentedControl
            id="perf-backdrop"
            options={[
              ['animated', 'Animated'],
              ['still', 'Still'],
              ['off', 'Off'],
            ]}
            value={settings.fxBackdrop}
            onChange={(value) => update({ fxBackdrop: value })}
          />
        </SettingRow>
        <SwitchRow
          title="Glass panels"
          hint="Lets the backdrop show through the panels. Off makes them solid."
          on={settings.fxGlass}
          onChange={(on) => update({ fxGlass: on })}
        />
        <SwitchRow
          title="Glow effects"
          hint="Coloured glows around the selected place and focused controls."
          on={settings.fxGlow}
          onChange={(on) => update({ fxGlow: on })}
        />
        <SettingRow
          title="Animations"
          titleId="perf-motion-label"
          hint="Stops looping effects (glows, floating clouds, shimmer) that keep the processor busy. Emoji bursts you send still play."
        >
          <SegmentedControl
            id="perf-motion"
            options={[
              ['system', 'Follow my system setting'],
              ['reduce', 'Reduce animations'],
            ]}
            value={settings.motion}
            onChange={(value) => update({ motion: value })}
          />
        </SettingRow>
      </SettingsCard>
      <SettingsCard>
        <SwitchRow
          title="3D characters outside rooms"
          label="Show 3D characters outside rooms"
          hint='The Home and "Hanging out" characters each use your graphics card. Off shows your avatar instead.'
          on={settings.show3dCharacters}
          onChange={(on) => update({ show3dCharacters: on })}
        />
        <SettingRow
          title="Room graphics"
          titleId="perf-room-label"
          hint="For 3D rooms and lounges. High: smooth edges, sharper picture. Medium: no edge smoothing. Low: lower resolution, no shadows, 24 fps. Applies the next time you enter a room."
        >
          <SegmentedControl
            id="perf-room"
            options={[
              ['high', 'High'],
              ['medium', 'Medium'],
              ['low', 'Low'],
            ]}
            value={settings.roomQuality}
            onChange={(value) => update({ roomQuality: value })}
          />
        </SettingRow>
        <SettingRow
          title="GIFs in chat"
          titleId="perf-gif-label"
          hint="A playing GIF redraws many times a second; a long chat full of them keeps the processor busy."
        >
          <SegmentedControl
            id="perf-gif"
            options={[
              ['always', 'Always'],
              ['hover', 'On hover'],
            ]}
            value={settings.gifAutoplay}
            onChange={(value) => update({ gifAutoplay: value })}
          />
        </SettingRow>
      </SettingsCard>
      {(bridge?.activity || bridge?.performance?.setBackgroundThrottling) && (
        <SettingsCard>
          {bridge.activity && (
            <SettingRow
              title="Game detection"
              hint="How often Velmora looks for a running game or Spotify track. Off also hides your activity card."
            >
              <SelectBox
                label="Game detection"
                options={[
                  [8, 'Every 8 seconds'],
                  [30, 'Every 30 seconds'],
                  [60, 'Every minute'],
                  [0, 'Off'],
                ]}
                value={settings.activityScanSeconds}
                onChange={(seconds) => update({ activityScanSeconds: seconds })}
              />
            </SettingRow>
          )}
          {bridge.performance?.setBackgroundThrottling && (
            <SwitchRow
              title="Save power when minimized"
              hint="Lets Velmora slow down its timers while the window is hidden. Messages and notifications still arrive right away; it never applies during a call, a voice channel or a room. Turn it off if anything seems late after Velmora has been minimized for a while."
              on={settings.backgroundPowerSave}
              onChange={(on) => update({ backgroundPowerSave: on })}
            />
          )}
        </SettingsCard>
      )}
      <LaunchOnStartupSection />
      <HardwareAccelerationSection />
      <MemorySection />
    </>
  );
}
