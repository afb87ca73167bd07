import { type ReactNode, useCallback } from 'react';
import { formatMinutes, formatTimeAgo } from '@/core/activity/activityFormats';
import { api } from '@/core/api/api';
import { type Loaded, useLoaded } from '@/core/ui/hooks/useLoaded';
import type { GameActivityRecord, WatchActivityRecord } from '@/core/wire/activity';
import { openWatchTitle } from '@/media/watchTarget';
import { GameIcon } from '@/people/GameIcon';
import { GameLink } from '@/people/GameLink';
import { WatchActivityArt } from '../activity/WatchActivityArt';
import { watchedSummary } from '../activity/watchedSummary';
import styles from './ProfileActivityTab.module.css';

interface ProfileActivityTabProps {
  userId: string;
  onClose: () => void;
}

/** What one person has played and watched in the last 30 days. */
export function ProfileActivityTab({ userId, onClose }: ProfileActivityTabProps) {
  const games = useLoaded(useCallback(() => api.userActivity(userId), [userId]));
  const watched = useLoaded(useCallback(() => api.userWatchActivity(userId), [userId]));
  return (
    <>
      <History
        title="Recently Played"
        records={games}
        loading="Loading games…"
        failed="Could not load game activity."
        none="No recent game activity."
        noneHint="Games played will show up here."
      >
        {(records) => <Games records={records} />}
      </History>
      <History
        title="Recently Watched"
        records={watched}
        loading="Loading watched activity…"
        failed="Could not load watched activity."
        none="No recent watched activity."
        noneHint="Activity is recorded when sharing is enabled with an audience."
      >
        {(records) => records.map((record) => <Watched key={record.id} record={record} onClose={onClose} />)}
      </History>
    </>
  );
}

interface HistoryProps<T> {
  title: string;
  records: Loaded<T[]>;
  loading: string;
  failed: string;
  none: string;
  noneHint: string;
  children: (records: T[]) => ReactNode;
}

function History<T>({ title, records, loading, failed, none, noneHint, children }: HistoryProps<T>) {
  return (
    <section className={styles.history}>
      <header className="row">
        <h3 className="grow">{title}</h3>
        <small>Last 30 days</small>
      </header>
      {records.state === 'loading' && <p role="status">{loading}</p>}
      {records.state === 'failed' && (
        <p role="alert" className={styles.failed}>
          {failed}
        </p>
      )}
      {records.state === 'ready' &&
        (records.value.length > 0 ? (
          children(records.value)
        ) : (
          <p>
            <b>{none}</b>
            {noneHint}
          </p>
        ))}
    </section>
  );
}

function Games({ records }: { records: GameActivityRecord[] }) {
  const total = records.reduce((sum, { minutes }) => sum + minutes, 0);
  const most = records.reduce((best, record) => (record.minutes > best.minutes ? record : best));
  return (
    <>
      <div className={styles.sums}>
        <span>
          <b>{records.length}</b>
          {records.length === 1 ? 'Game' : 'Games'}
        </span>
        <span>
          <b>{formatMinutes(total)}</b>
          Played
        </span>
      </div>
      <GameLink game={most.game} className={styles.most}>
        <GameIcon game={most.game} size={38} />
        <span className="two grow">
          <small>★ Most played</small>
          <b className="cut">{most.game}</b>
        </span>
        <b className="num">{formatMinutes(most.minutes)}</b>
      </GameLink>
      {records.map(({ game, minutes, lastPlayedAt }) => (
        <GameLink key={game} game={game} className={styles.entry}>
          <GameIcon game={game} size={44} />
          <span className="two grow">
            <b className="cut">{game}</b>
            <small>Last played {formatTimeAgo(lastPlayedAt)}</small>
          </span>
          <span className={`two ${styles.end}`}>
            <b className="num">{formatMinutes(minutes)}</b>
            <small>played</small>
          </span>
        </GameLink>
      ))}
    </>
  );
}

function Watched({ record, onClose }: { record: WatchActivityRecord; onClose: () => void }) {
  return (
    <button
      type="button"
      className={styles.entry}
      title={record.tmdbId ? `View ${record.title}` : 'Title details unavailable'}
      disabled={!record.tmdbId}
      onClick={() => openWatchTitle(record) && onClose()}
    >
      <WatchActivityArt activity={record} />
      <span className="two grow">
        <b>{watchedSummary(record)}</b>
        <small>{formatTimeAgo(record.at)}</small>
      </span>
    </button>
  );
}
