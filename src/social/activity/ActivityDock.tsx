import { ChevronUp, Music } from 'lucide-react';
import { useRef, useState } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { Popover } from '@/core/ui/Popover';
import { Switch } from '@/core/ui/Switch';
import { GameIcon } from '@/people/GameIcon';
import './ActivityDock.css';
import { ActivitySharingControls } from './ActivitySharingControls';
import { useActivitySharingStore } from './activitySharingStore';

/** What this computer plays, and who sees it. */
export function ActivityDock({ game, track }: { game: string | null; track?: string }) {
  const [open, setOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const { sharing, ready, error } = useActivitySharingStore();
  const isHidden = useSettingsStore(({ hiddenActivities }) => !!game && hiddenActivities.includes(game));
  const toggleHidden = useSettingsStore((state) => state.toggleHiddenActivity);
  const isShared = ready && sharing.enabled && (sharing.friends || sharing.serverIds.length > 0);
  const status = error
    ? 'Sharing needs attention'
    : !ready
      ? 'Loading sharing preferences'
      : !isShared
        ? 'Not sharing'
        : isHidden
          ? 'This title is hidden'
          : 'Sharing activity';

  return (
    <>
      <button
        ref={trigger}
        type="button"
        className="activity-dock"
        title="Activity sharing options"
        aria-haspopup="dialog"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
      >
        {game ? (
          <GameIcon name={game} sizePx={36} localOnly={!isShared || isHidden} />
        ) : (
          <Music aria-hidden />
        )}
        <span className="two grow">
          <b className="cut">{game ?? track}</b>
          <small className="cut">{status}</small>
        </span>
        <ChevronUp className="s" aria-hidden />
      </button>
      {open && (
        <Popover
          anchor={trigger}
          label="Activity sharing"
          side="top"
          align="start"
          className="activity-dock-pop"
          onClose={() => setOpen(false)}
        >
          <ActivitySharingControls />
          {game && (
            <div className="row">
              <span className="grow cut">Share {game}</span>
              <Switch label={`Share ${game}`} on={!isHidden} onChange={() => toggleHidden(game)} />
            </div>
          )}
        </Popover>
      )}
    </>
  );
}
