/*
 * Offers the three levels of suggestion alerts in a context menu and writes the choice straight to
 * the settings store. The mark on the current choice follows the store, as no copy is kept here.
 */
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';
import { ContextMenu, MenuChoices, MenuLabel } from '@/core/ui/ContextMenu';

/**
 * Typing `value` by the setting keeps an option that the settings do not know from compiling.
 */
const OPTIONS: { value: UserSettings['suggestionAlerts']; label: string; hint: string }[] = [
  { value: 'all', label: 'All suggestion alerts', hint: 'New ideas and updates' },
  { value: 'mine', label: 'Only my ideas and votes', hint: 'Updates to ideas you wrote or upvoted' },
  { value: 'off', label: 'Mute suggestion alerts', hint: 'No pop-up and no sound' },
];

interface SuggestionAlertsMenuProps {
  /**
   * Handed to `ContextMenu` as they are; the board gives viewport pixels.
   */
  x: number;
  y: number;
  onClose: () => void;
}

/** Chooses what the ideas board may announce. */
export function SuggestionAlertsMenu({ x, y, onClose }: SuggestionAlertsMenuProps) {
  const value = useSettingsStore((state) => state.suggestionAlerts);
  // Gets only the one changed field.
  const update = useSettingsStore((state) => state.update);
  return (
    <ContextMenu x={x} y={y} label="Suggestion alerts" onClose={onClose}>
      <MenuLabel>Suggestion alerts</MenuLabel>
      <MenuChoices
        value={value}
        options={OPTIONS}
        onChange={(suggestionAlerts) => update({ suggestionAlerts })}
      />
    </ContextMenu>
  );
}
