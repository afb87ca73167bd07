/*
 * Draws one episode as a list item with two buttons: a wide one that reports the episode's number
 * to `onToggle`, and a small one that unfolds the synopsis. Whether it is marked or upcoming is
 * decided by the parent; the row itself remembers just whether it is open. It is memoised, so
 * marking one episode redraws that row and leaves those with unchanged props alone.
 */
import { Check, ChevronDown, Clock, Plus } from 'lucide-react';
import { memo, useState } from 'react';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import type { WatchEpisode } from '@/core/wire/watch';
import { EpisodeArtwork } from './EpisodeArtwork';
import styles from './EpisodeRow.module.css';

interface EpisodeRowProps {
  season: number;
  episode: WatchEpisode;
  marked: boolean;
  upcoming: boolean;
  /** Must stay the same function: seasons can have a thousand rows. */
  onToggle: (episode: number) => void;
}

/**
 * A date without a time is read as midnight UTC. Shown in the zone of somebody west of Greenwich,
 * 2020-01-01 would become Dec 31, 2019.
 */
const DAY = new Intl.DateTimeFormat('en', {
  month: 'short',
  day: 'numeric',
  year: 'numeric',
  timeZone: 'UTC',
});

/**
 * Gives "Jan 1, 2020 · 45 min", or the date alone where the runtime is missing or 0.
 */
function factsOf({ airDate, runtime }: WatchEpisode): string {
  const date = airDate ? DAY.format(new Date(airDate)) : 'Air date unknown';
  return runtime ? `${date} · ${runtime} min` : date;
}

/** The whole row marks the episode. What it is about stays folded, for nobody wants to be told too much. */
export const EpisodeRow = memo(function EpisodeRow(props: EpisodeRowProps) {
  const { season, episode, marked, upcoming, onToggle } = props;
  const { number, name, still, overview } = episode;
  const [open, setOpen] = useState(false);
  // An upcoming episode cannot be marked, but one that already has a mark stays pressable, so that
  // the mark can be taken back.
  const blocked = upcoming && !marked;
  return (
    <li className={cx(styles.row, marked && styles.seen)}>
      <div className={styles.main}>
        <button
          type="button"
          className={styles.toggle}
          aria-pressed={marked}
          aria-label={`S${season} E${number}: ${name}`}
          disabled={blocked}
          onClick={() => onToggle(number)}
        >
          <EpisodeArtwork src={still} />
          <span className="two grow">
            <b>
              E{number} · {name}
            </b>
            <small className="num">{factsOf(episode)}</small>
          </span>
          <span className={styles.mark}>
            {marked ? <Check aria-hidden /> : blocked ? <Clock aria-hidden /> : <Plus aria-hidden />}
            <span>{marked ? 'Watched' : blocked ? 'Upcoming' : 'Mark watched'}</span>
          </span>
        </button>
        <IconButton
          label="Episode details"
          icon={<ChevronDown className={cx(styles.chevron, open && styles.open)} />}
          aria-expanded={open}
          onClick={() => setOpen(!open)}
        />
      </div>
      {open && (
        <div className={styles.details}>
          <b>Synopsis</b>
          <p>{overview || 'No description available for this episode yet.'}</p>
        </div>
      )}
    </li>
  );
});
