/*
 * Lets a person choose which games and apps appear in their activity. The sharing controls are
 * always drawn, the list of names only while sharing is on. Both the names and the hidden ones
 * come from the settings store, and a switch writes straight back to it.
 */
import { useSettingsStore } from '@/core/settings/settingsStore';
import { SwitchLine } from '@/core/ui/SwitchLine';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { GameIcon } from '@/people/GameIcon';
import { ActivitySharingControls } from '@/social/activity/ActivitySharingControls';
import { EmptyLine } from '../controls/EmptyLine';
import styles from './ActivityPage.module.css';

export function ActivityPage() {
  const { shareActivity, hiddenActivities, knownActivities, toggleHiddenActivity } = useSettingsStore();
  // Hidden names are merged in so that one no longer among the known can still be switched on
  // again. Hidden B with known C, B, A gives A, B, C: the Set drops the second B, and sorting
  // works on a fresh array, not on the store's own.
  const names = [...new Set([...hiddenActivities, ...knownActivities])].sort((a, b) => a.localeCompare(b));

  return (
    <>
      <SettingsCard>
        <ActivitySharingControls heading="h2" />
      </SettingsCard>
      {shareActivity && (
        <SettingsCard>
          <p className={styles.lead}>
            Pick which games and apps show in your activity. Anything you launch is listed here — switch one
            off to keep it private.
          </p>
          {names.length === 0 && (
            <EmptyLine>Nothing detected yet. Launch a game or app and it'll appear here.</EmptyLine>
          )}
          {names.map((name) => {
            // The store lists what is hidden, so the switch shows the opposite, and a newly
            // detected name starts out shared.
            const hidden = hiddenActivities.includes(name);
            return (
              <SwitchLine
                key={name}
                className={styles.game}
                label={`Share ${name}`}
                on={!hidden}
                onChange={() => toggleHiddenActivity(name)}
              >
                <GameIcon game={name} size={28} localOnly={hidden} />
                <span className="grow cut" title={name}>
                  {name}
                </span>
              </SwitchLine>
            );
          })}
        </SettingsCard>
      )}
    </>
  );
}
