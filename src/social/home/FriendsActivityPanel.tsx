/*
 * Shows in a side panel what friends play and have watched, as cards that can be narrowed to one
 * kind. Friends and their present activities come from two stores and go through one hook, which
 * gives back a single list of entries, an error and a way to try again. The two kinds, the counts
 * and the number of live entries are worked out from that list at each render, so the chosen
 * filter is the only state held here.
 */
import { Gamepad2, Moon, Tv } from 'lucide-react';
import { useState } from 'react';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import { cx } from '@/core/ui/cx';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { Segmented } from '@/core/ui/Segmented';
import { openWatchTitle } from '@/media/watchTarget';
import { GameIcon } from '@/people/GameIcon';
import { GameLink } from '@/people/GameLink';
import { ActivityWords, watchTooltip } from '../activity/ActivityWords';
import card from '../activity/activityCard.module.css';
import type { ActivityHistoryEntry } from '../activity/groupActivityEntries';
import { WatchActivityArt } from '../activity/WatchActivityArt';
import { ResizableSidePanel, SidePanelHead } from '../members/ResizableSidePanel';
import { useActivityHistory } from '../useActivityHistory';
import styles from './FriendsActivityPanel.module.css';

/**
 * Made once, outside the component, as neither label depends on props or state. The icon is hidden
 * from screen readers, which leaves the word as the name.
 */
const GAMES = (
  <>
    <Gamepad2 className="s" aria-hidden />
    Games
  </>
);
const WATCHED = (
  <>
    <Tv className="s" aria-hidden />
    Watched
  </>
);

/**
 * These values are also the keys by which the panel picks its list, so a new one needs a list of
 * its own there.
 */
type Filter = 'all' | 'games' | 'watched';

/** What friends play now, and what they shared of the last 30 days. */
export function FriendsActivityPanel({ userId }: { userId: string }) {
  const friends = useSocialStore((state) => state.friends);
  const playing = usePresenceStore((state) => state.activities);
  // An error does not take the place of the entries: the note stands above whatever cards there
  // are.
  const { entries, error, retry } = useActivityHistory('friends', userId, friends, playing);
  const [filter, setFilter] = useState<Filter>('all');
  // `watch` alone decides, so each entry is in exactly one of the two lists and their counts add
  // up to that of "All": 5 entries with 2 watched give 5, 3 and 2.
  const watched = entries.filter(({ watch }) => watch);
  const games = entries.filter(({ watch }) => !watch);
  // All three lists are needed anyway for the counts on the filter, so choosing one is a mere
  // lookup.
  const shown = { all: entries, games, watched }[filter];
  // Counted over all entries and not over those shown, so the head stays the same whichever filter
  // is chosen. With 2 of 7 playing it says "2 live right now", with none playing "7 shared
  // moments", and a single entry makes "1 shared moment".
  const liveCount = entries.filter((entry) => entry.playing).length;

  return (
    <ResizableSidePanel
      userId={userId}
      panel="activity"
      className="panel aside"
      aria-label="Friends' activity"
    >
      <SidePanelHead>
        <span className="two grow">
          <h2 className={styles.title}>Friends' activity</h2>
          <small className="num">
            {liveCount > 0 ? (
              <>
                <i className={`pulse ${styles.live}`} />
                {liveCount} live right now
              </>
            ) : entries.length > 0 ? (
              `${entries.length} shared ${entries.length === 1 ? 'moment' : 'moments'}`
            ) : (
              'Nothing shared yet'
            )}
          </small>
        </span>
      </SidePanelHead>
      <Segmented
        fill
        label="Activity type"
        className={styles.filters}
        value={filter}
        onChange={setFilter}
        options={[
          { value: 'all', label: 'All', count: entries.length },
          { value: 'games', label: GAMES, count: games.length },
          { value: 'watched', label: WATCHED, count: watched.length },
        ]}
      />
      <div className="scroll">
        {error && (
          <ErrorNote className={styles.error} onRetry={retry}>
            Could not load activity history.
          </ErrorNote>
        )}
        {shown.map((entry) => (
          <ActivityCard key={entry.key} entry={entry} />
        ))}
        {shown.length === 0 &&
          (filter === 'watched' ? (
            <EmptyState
              art={<Tv />}
              title="No shared watched activity yet."
              text="Friends' titles marked watched and selected episodes from the last 30 days appear here when activity sharing allows it. Older unrecorded watches aren't backfilled."
            />
          ) : (
            <EmptyState
              art={<Moon />}
              title="It's quiet for now."
              text="Your friends' shared games and recently watched titles appear here, even after they go offline."
            />
          ))}
      </div>
    </ResizableSidePanel>
  );
}

/**
 * Draws an entry as a button for a watched title or as a link for a game. `watch` is asked first,
 * as in the panel's split, so a card always fits the filter it is listed under.
 */
function ActivityCard({ entry }: { entry: ActivityHistoryEntry }) {
  const { game, playing, watch } = entry;
  if (watch) {
    // A title without a `tmdbId` keeps its words and picture, but the button is disabled and opens
    // nothing.
    return (
      <button
        type="button"
        className={card.card}
        title={watchTooltip(watch)}
        disabled={!watch.tmdbId}
        onClick={() => openWatchTitle(watch)}
      >
        <ActivityWords entry={entry} />
        <WatchActivityArt activity={watch} />
      </button>
    );
  }
  // Only games can get the live look, since watched titles have returned above without asking for
  // `playing`.
  return (
    <GameLink game={game} className={cx(card.card, playing && card.live)}>
      <ActivityWords entry={entry} />
      <GameIcon game={game} size={46} />
    </GameLink>
  );
}
