/*
 * Lets people arrange the workspace, with a preview that follows each change. Everything shown is
 * derived from the settings store and every control writes back through `update`, so there is no
 * draft to save. A template is a set of fields applied in one go, and its tick is worked out by
 * comparing those fields with the settings, not remembered from the click.
 */
import type { CSSProperties } from 'react';
import { themePalette } from '@/core/settings/appearance';
import { LAYOUT_PRESETS, type LayoutPreset } from '@/core/settings/presets';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';
import { Button } from '@/core/ui/Button';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { CardButtons } from '../controls/CardButtons';
import { ChoiceChips } from '../controls/ChoiceChips';
import { PictureChoice, PictureChoices } from '../controls/PictureChoices';
import { SettingRow } from '../controls/SettingRow';
import { SwitchRow } from '../controls/SwitchRow';
import styles from './LayoutPage.module.css';
import { LayoutPreview } from './LayoutPreview';

/**
 * Shared by the channels and members rows. `as const` keeps the literal types 'left' and 'right',
 * which plain strings would lose.
 */
const SIDES = [
  ['left', 'Left'],
  ['right', 'Right'],
] as const;

/**
 * Only the fields that a preset sets are compared, so changing another field keeps its tick, and
 * two presets can be current at once. The comparison is `===`: a field holding an object would
 * match only if it were the very same object.
 */
function isCurrent({ settings: wanted }: LayoutPreset, settings: UserSettings): boolean {
  return Object.entries(wanted).every(([field, value]) => settings[field as keyof UserSettings] === value);
}

export function LayoutPage() {
  // Taken whole, since `isCurrent` may look at any field.
  const settings = useSettingsStore();
  // The members row folds two of these into one choice: with `showMembers` false it reads
  // 'hidden', otherwise it reads `membersSide`. Picking a side therefore writes both fields.
  const { channelsSide, membersSide, showMembers, channelDensity, showSectionLabels, update, reset } =
    settings;

  return (
    <>
      <SettingsCard title="Live preview">
        <div className={styles.preview}>
          <LayoutPreview channelsSide={channelsSide} membersSide={membersSide} showMembers={showMembers} />
        </div>
      </SettingsCard>
      <SettingsCard title="Templates">
        <PictureChoices className={styles.templates}>
          {LAYOUT_PRESETS.map((preset) => {
            const current = isCurrent(preset, settings);
            // A template that names no theme is drawn in the current one. Its layout works the
            // same way: the user's own sides come first and the preset's fields are spread over
            // them.
            const colors = themePalette(preset.settings.theme ?? settings.theme);
            return (
              <PictureChoice key={preset.id} isCurrent={current} onChoose={() => update(preset.settings)}>
                <span style={colors as CSSProperties}>
                  <LayoutPreview
                    isSmall
                    {...{ channelsSide, membersSide, showMembers, ...preset.settings }}
                  />
                </span>
                <b>
                  {preset.name}
                  {current && ' ✓'}
                </b>
                <small>{preset.description}</small>
              </PictureChoice>
            );
          })}
        </PictureChoices>
      </SettingsCard>
      <SettingsCard>
        <SettingRow title="Channels side">
          <ChoiceChips
            label="Channels side"
            options={SIDES}
            value={channelsSide}
            onChange={(side) => update({ channelsSide: side })}
          />
        </SettingRow>
        <SettingRow title="Members panel">
          <ChoiceChips
            label="Members panel"
            options={[...SIDES, ['hidden', 'Hidden']]}
            value={showMembers ? membersSide : 'hidden'}
            // A hidden panel keeps its side for when it is shown again.
            onChange={(side) =>
              update(side === 'hidden' ? { showMembers: false } : { showMembers: true, membersSide: side })
            }
          />
        </SettingRow>
        <SettingRow title="Channel list">
          <ChoiceChips
            label="Channel list"
            options={[
              ['comfortable', 'Comfortable'],
              ['compact', 'Compact'],
            ]}
            value={channelDensity}
            onChange={(density) => update({ channelDensity: density })}
          />
        </SettingRow>
        <SwitchRow
          title="Show section labels"
          on={showSectionLabels}
          onChange={(on) => update({ showSectionLabels: on })}
        />
      </SettingsCard>
      <CardButtons>
        <Button onClick={reset}>Reset all to defaults</Button>
      </CardButtons>
    </>
  );
}
