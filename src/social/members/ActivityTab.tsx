import { useState } from 'react';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Segmented } from '@/core/ui/Segmented';
import type { ServerMember } from '@/core/wire/servers';
import { openWatchTitle } from '@/media/watchTarget';
import { GameIcon } from '@/people/GameIcon';
import { GameLink } from '@/people/GameLink';
import { ActivityWords, watchTooltip } from '../activity/ActivityWords';
import card from '../activity/activityCard.module.css';
import type { ActivityHistoryEntry } from '../activity/groupActivityEntries';
import { WatchActivityArt } from '../activity/WatchActivityArt';
import type { ShownActivity } from '../useActivityHistory';
import styles from './ActivityTab.module.css';

type Entry = ActivityHistoryEntry<ServerMember>;

interface ActivityTabProps extends ShownActivity<ServerMember> {
  onProfile: (person: ServerMember, anchor: DOMRect) => void;
}

/** Who plays what right now, and what people did lately. */
export function ActivityTab({ entries, error, retry, onProfile }: ActivityTabProps) {
  const [filter, setFilter] = useState<'all' | 'games' | 'watched'>('all');
  const live = entries.filter(({ playing }) => playing);
  const recent = entries.filter(({ playing }) => !playing);
  const watched = recent.filter(({ watch }) => watch);
  const played = recent.filter(({ watch }) => !watch);
  const shown = { all: recent, games: played, watched }[filter];
  const draw = (entry: Entry) => <ActivityCard key={entry.key} entry={entry} onProfile={onProfile} />;
  return (
    <>
      {live.length > 0 && (
        <section>
          <h3 className="role-head">
            Playing now · {live.length} <span className={cx('tag', styles.tag)}>Live</span>
          </h3>
          {live.map(draw)}
        </section>
      )}
      <section>
        <h3 className="role-head">
          Recently <span className={cx('tag', styles.tag, styles.past)}>Not live</span>
        </h3>
        {recent.length > 0 && (
          <Segmented
            fill
            label="Recent activity"
            className={styles.filters}
            value={filter}
            onChange={setFilter}
            options={[
              { value: 'all', label: 'All', count: recent.length },
              { value: 'games', label: 'Played', count: played.length },
              { value: 'watched', label: 'Watched', count: watched.length },
            ]}
          />
        )}
        {error && (
          <ErrorNote className={styles.error} onRetry={retry}>
            Could not load activity history.
          </ErrorNote>
        )}
        {shown.map(draw)}
        {shown.length === 0 && !error && (
          <p className={styles.none}>
            {filter === 'watched'
              ? 'No shared watched activity in the last 30 days.'
              : 'Shared moments from the last 30 days will appear here.'}
          </p>
        )}
      </section>
    </>
  );
}

function ActivityCard({ entry, onProfile }: Pick<ActivityTabProps, 'onProfile'> & { entry: Entry }) {
  const { member, game, playing, watch } = entry;
  return (
    <div className={cx(card.card, playing && card.live)}>
      <button
        type="button"
        className={card.main}
        title={watch ? watchTooltip(watch) : `View ${member.displayName}'s profile`}
        disabled={watch && !watch.tmdbId}
        onClick={({ currentTarget }) =>
          watch ? openWatchTitle(watch) : onProfile(member, currentTarget.getBoundingClientRect())
        }
      >
        <ActivityWords entry={entry} />
      </button>
      {watch ? (
        <WatchActivityArt activity={watch} />
      ) : (
        <GameLink game={game} className={card.art}>
          <GameIcon game={game} size={42} />
          <span className="sr">About {game}</span>
        </GameLink>
      )}
    </div>
  );
}
