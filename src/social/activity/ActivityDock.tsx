/*
 * Shows the running game or track on a button, together with whether it is shared, and opens a
 * popover to change that. What is played comes in as props, the audience from the sharing store
 * and the hidden titles from the settings. Both the status line and the icon are derived from
 * these on each render, so a switch in the popover shows on the button at once. Only the popover's
 * open state is kept here.
 */
import { ChevronUp, Music, X } from 'lucide-react';
import { useRef, useState } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { Popover } from '@/core/ui/Popover';
import { SwitchLine } from '@/core/ui/SwitchLine';
import type { SpotifyActivity } from '@/core/wire/activity';
import { GameIcon } from '@/people/GameIcon';
import styles from './ActivityDock.module.css';
import { ActivitySharingControls } from './ActivitySharingControls';
import { useActivitySharingStore } from './activitySharingStore';

interface ActivityDockProps {
  /**
   * Null when there is no game; the button then falls back to the track's title, and after that to
   * a plain label.
   */
  game: string | null;
  track: SpotifyActivity | null;
}

/** What this computer plays, and who sees it. */
export function ActivityDock({ game, track }: ActivityDockProps) {
  const [open, setOpen] = useState(false);
  // The popover is placed against this button.
  const trigger = useRef<HTMLButtonElement>(null);
  const { sharing, ready, error } = useActivitySharingStore();
  // Titles are hidden one by one under the game's name. Without a game nothing counts as hidden.
  const isHidden = useSettingsStore(({ hiddenActivities }) => !!game && hiddenActivities.includes(game));
  const toggleHidden = useSettingsStore((state) => state.toggleHiddenActivity);
  // Being switched on is not enough, as there must be somebody to share with. With `enabled` true,
  // `friends` false and no servers this is false, and the status reads "Not sharing".
  const isShared = ready && sharing.enabled && (sharing.friends || sharing.serverIds.length > 0);

  // The order decides. An error outranks everything, and until the preferences are ready nothing
  // is said about sharing, since their values may not be the person's own yet. A hidden game comes
  // last, as it matters only while something is shared.
  function status(): string {
    if (error) return 'Sharing needs attention';
    if (!ready) return 'Loading sharing preferences';
    if (!isShared) return 'Not sharing';
    // Hiding covers the game alone, so a track beside it is still named as shared. The button's
    // own Spotify suffix is left out for a hidden game, else it would be said twice.
    if (isHidden) return track ? 'Sharing Spotify · Game hidden' : 'This title is hidden';
    return 'Sharing activity';
  }

  // `localOnly` is set for the icon whenever the game is not shared or is hidden. The popover
  // exists only while open, and its switch for the game turns `hiddenActivities` around: on means
  // not hidden. A track without an artist shows its title alone, as empty parts are dropped before
  // joining.
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={styles.dock}
        title="Activity sharing options"
        aria-haspopup="dialog"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      >
        {game ? (
          <GameIcon game={game} size={46} localOnly={!isShared || isHidden} />
        ) : (
          <span className={styles.music}>
            <Music aria-hidden />
          </span>
        )}
        <span className="two grow">
          <b className="cut">{game ?? track?.title ?? 'Activity sharing'}</b>
          <small className="cut">
            {status()}
            {game && track && !isHidden && ' · Spotify'}
          </small>
        </span>
        <ChevronUp className={cx('s', styles.arrow)} aria-hidden />
      </button>
      {open && (
        <Popover
          anchor={trigger}
          label="Activity sharing"
          side="top"
          align="start"
          className={styles.pop}
          onClose={() => setOpen(false)}
        >
          <header className="row">
            <h2 className="grow">Activity sharing</h2>
            <IconButton
              size="s"
              label="Close activity sharing"
              icon={<X className="s" />}
              onClick={() => setOpen(false)}
            />
          </header>
          <ActivitySharingControls heading="h3" />
          {game && (
            <SwitchLine label={`Share ${game}`} on={!isHidden} onChange={() => toggleHidden(game)}>
              <span className="grow cut">Share {game}</span>
            </SwitchLine>
          )}
          {track && (
            <p className={styles.track}>Spotify: {[track.title, track.artist].filter(Boolean).join(' · ')}</p>
          )}
        </Popover>
      )}
    </>
  );
}
