/*
 * Puts one activity entry into words beside the person's avatar, and words the tooltip for a
 * watched title. The entry comes with its time label already made.
 */
import { usePresence } from '@/core/presence/presenceStore';
import { Avatar } from '@/core/ui/Avatar';
import type { PersonSummary } from '@/core/wire/people';
import styles from './activityCard.module.css';
import type { ActivityHistoryEntry } from './groupActivityEntries';

/** Who did what, and when: the words of a card about it. */
export function ActivityWords({ entry }: { entry: ActivityHistoryEntry<PersonSummary> }) {
  // With `watch` set, `game` is already a phrase such as “Watched Loop”; a bare game name still
  // needs “Playing” or “Played” before it.
  const { member, game, playing, timeLabel, watch } = entry;
  // The presence hook is called within this markup, so no early return may come before it.
  return (
    <>
      <Avatar
        name={member.displayName}
        url={member.avatarUrl}
        color={member.accentColor}
        status={usePresence(member.id)}
      />
      <span className={styles.words}>
        <b className="cut">{member.displayName}</b>
        <small className={styles.what}>{watch ? game : `${playing ? 'Playing' : 'Played'} ${game}`}</small>
        <small className={`${styles.time} num`}>{timeLabel}</small>
      </span>
    </>
  );
}

/** What pressing something watched would do. */
export const watchTooltip = ({ title, tmdbId }: { title: string; tmdbId: number | null }): string =>
  tmdbId ? `View ${title}` : `${title} · details unavailable`;
