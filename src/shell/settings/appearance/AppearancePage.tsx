/*
 * Edits the look of the app: theme, custom colours, accent, density and font size. The values are
 * read from the settings store and each control writes its change back at once, so there is no
 * draft and no save step. The card for custom colours appears only while the custom theme is
 * chosen.
 */
import { type ColorVar, CUSTOM_COLOR_VARS, DEFAULT_ACCENT, themePalette } from '@/core/settings/appearance';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { Theme } from '@/core/settings/userSettings';
import { Button } from '@/core/ui/Button';
import { Slider } from '@/core/ui/Slider';
import { ColorSwatches } from '@/core/ui/settings/ColorSwatches';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { ChoiceChips } from '../controls/ChoiceChips';
import { PictureChoice, PictureChoices } from '../controls/PictureChoices';
import { SettingRow } from '../controls/SettingRow';
import styles from './AppearancePage.module.css';
import { ThemePicture } from './ThemePicture';

/**
 * The order here is the order of the pictures on the page.
 */
const THEME_OPTIONS: readonly (readonly [Theme, string])[] = [
  ['dark', 'Dark'],
  ['light', 'Light'],
  ['amoled', 'AMOLED'],
  ['custom', 'Custom'],
];

/**
 * Holds labels only. Which colours can be edited, and in what order, is decided by
 * CUSTOM_COLOR_VARS; a variable without a label here is shown under its raw name, such as
 * `--border`.
 */
const CUSTOM_COLOR_LABELS: Partial<Record<ColorVar, string>> = {
  '--bg-app': 'App background',
  '--bg-rail': 'Top bar',
  '--bg-sidebar': 'Sidebar',
  '--bg-main': 'Chat area',
  '--bg-input': 'Inputs',
  '--text': 'Text',
  '--border': 'Borders',
};

/**
 * Passed whole to `update` by the reset button, whose hint repeats these values in words, so both
 * must change together. The empty `customColors` takes the person's own colours away too, not just
 * the choice of the custom theme. `as const` keeps 'dark' and 'cozy' as literal types instead of
 * plain strings.
 */
const DEFAULT_APPEARANCE = {
  theme: 'dark',
  accent: DEFAULT_ACCENT,
  customColors: {},
  density: 'cozy',
  fontSize: 14,
} as const;

/**
 * Custom colours are laid over a base, so a person may have set only some of them. With just
 * `--text` stored, the custom picture takes its text colour from there and the rest from the
 * theme's palette. The pickers likewise fall back to the dark palette for a colour that is not
 * set, which is shown but not stored until the person picks one.
 */
export function AppearancePage() {
  // Read without a selector, so the page follows every change in the store, and the pictures and
  // the font size in the title keep up while a control is being moved.
  const settings = useSettingsStore();
  const { theme, accent, customColors, density, fontSize, update, setCustomColor } = settings;

  return (
    <>
      <SettingsCard title="Theme">
        <PictureChoices role="group" aria-label="Theme">
          {THEME_OPTIONS.map(([option, label]) => (
            <PictureChoice
              key={option}
              isCurrent={option === theme}
              onChoose={() => update({ theme: option })}
            >
              <ThemePicture
                palette={{ ...themePalette(option), ...(option === 'custom' && customColors) }}
                accent={accent}
                editable={option === 'custom'}
              />
              {label}
            </PictureChoice>
          ))}
        </PictureChoices>
      </SettingsCard>
      {theme === 'custom' && (
        <SettingsCard title="Custom colors" className="sx-enter">
          <div className={styles.colors}>
            {CUSTOM_COLOR_VARS.map((variable) => (
              <label key={variable}>
                <input
                  type="color"
                  value={customColors[variable] ?? themePalette('dark')[variable]}
                  onChange={(event) => setCustomColor(variable, event.target.value)}
                />
                {CUSTOM_COLOR_LABELS[variable] ?? variable}
              </label>
            ))}
          </div>
        </SettingsCard>
      )}
      <SettingsCard title="Accent color">
        <ColorSwatches
          label="Accent color"
          customLabel="Custom accent color"
          value={accent}
          onChange={(color) => update({ accent: color })}
        />
      </SettingsCard>
      <SettingsCard>
        <SettingRow title="Message density">
          <ChoiceChips
            label="Message density"
            options={[
              ['cozy', 'Cozy'],
              ['compact', 'Compact'],
            ]}
            value={density}
            onChange={(value) => update({ density: value })}
          />
        </SettingRow>
      </SettingsCard>
      <SettingsCard>
        <SettingRow title={<span className="num">Font size — {fontSize}px</span>}>
          <Slider
            label="Font size"
            min={12}
            max={20}
            step={1}
            value={fontSize}
            onChange={(value) => update({ fontSize: value })}
          />
        </SettingRow>
      </SettingsCard>
      <SettingsCard>
        <SettingRow
          title="Reset appearance"
          hint="Back to the Dark theme, the default accent, Cozy density and 14px text."
        >
          <Button onClick={() => update(DEFAULT_APPEARANCE)}>Reset to default</Button>
        </SettingRow>
      </SettingsCard>
    </>
  );
}
