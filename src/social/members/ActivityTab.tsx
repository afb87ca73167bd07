import { usePresence } from '@/core/presence/presenceStore';
import { Avatar } from '@/core/ui/Avatar';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ServerMember } from '@/core/wire/servers';
import { GameIcon } from '@/people/GameIcon';
import type { ActivityHistoryEntry } from '../activity/activityEntries';

type Entry = ActivityHistoryEntry<ServerMember>;

interface ActivityTabProps {
  entries: Entry[];
  error: boolean;
  retry: () => void;
  onProfile: (person: ServerMember, anchor: DOMRect) => void;
}

/** Who plays what right now, and who did lately. */
export function ActivityTab({ entries, error, retry, onProfile }: ActivityTabProps) {
  const live = entries.filter(({ playing }) => playing);
  const recent = entries.filter(({ playing }) => !playing);
  const card = (entry: Entry) => (
    <ActivityCard key={`${entry.member.id} ${entry.game}`} entry={entry} onProfile={onProfile} />
  );
  return (
    <>
      {live.length > 0 && (
        <section>
          <h3 className="role-head">Playing now · {live.length}</h3>
          {live.map(card)}
        </section>
      )}
      <section>
        <h3 className="role-head">Recently</h3>
        {error && (
          <ErrorNote className="members-note" onRetry={retry}>
            Could not load activity history.
          </ErrorNote>
        )}
        {recent.map(card)}
        {recent.length === 0 && !error && (
          <p className="members-quiet">Shared moments from the last 30 days will appear here.</p>
        )}
      </section>
    </>
  );
}

type ActivityCardProps = Pick<ActivityTabProps, 'onProfile'> & { entry: Entry };

function ActivityCard({ entry, onProfile }: ActivityCardProps) {
  const { member, game, playing, timeLabel } = entry;
  return (
    <button
      type="button"
      className="person"
      title={`View ${member.displayName}'s profile`}
      onClick={(event) => onProfile(member, event.currentTarget.getBoundingClientRect())}
    >
      <Avatar
        name={member.displayName}
        url={member.avatarUrl}
        color={member.accentColor}
        status={usePresence(member.id)}
      />
      <span className="grow">
        <b className="cut members-name">{member.displayName}</b>
        <small className="cut">
          {playing ? 'Playing' : 'Played'} {game}
        </small>
        <small className="cut">{timeLabel}</small>
      </span>
      <GameIcon name={game} sizePx={42} />
    </button>
  );
}
