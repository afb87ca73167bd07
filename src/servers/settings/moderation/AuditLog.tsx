/*
 * Renders a moderation log that the caller has loaded, under a heading for each day. The entries
 * are grouped by byDay under their day labels, and Entry makes a sentence of each, taking words,
 * icon and tone from KINDS. Nothing is sorted here, so the order is that of the list handed in.
 */
import {
  Ban,
  Gauge,
  History,
  type LucideIcon,
  Timer,
  TimerOff,
  Trash2,
  Undo2,
  UserMinus,
} from 'lucide-react';
import { useMemo } from 'react';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { dayLabel } from '@/core/ui/formatDayTime';
import type { Loaded } from '@/core/ui/hooks/useLoaded';
import { useToday } from '@/core/ui/hooks/useToday';
import { localFormat } from '@/core/ui/localFormat';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { AuditEntry } from '@/core/wire/servers';
import styles from './AuditLog.module.css';

interface Kind {
  /**
   * Stands between the actor and the target, so it has to read on from a name, as in "Ada timed
   * out Ben".
   */
  words: string;
  icon: LucideIcon;
  /**
   * Doubles as the name of a class in the stylesheet. Without a tone the entry gets no class.
   */
  tone?: 'danger' | 'warning' | 'success';
}

/**
 * Typed as a full Record, so an action added to AuditEntry does not compile until it has its words
 * and icon here.
 */
const KINDS: Readonly<Record<AuditEntry['action'], Kind>> = {
  timeout: { words: 'timed out', icon: Timer, tone: 'warning' },
  timeout_clear: { words: 'cleared the timeout of', icon: TimerOff, tone: 'success' },
  kick: { words: 'removed', icon: UserMinus, tone: 'danger' },
  ban: { words: 'banned', icon: Ban, tone: 'danger' },
  unban: { words: 'unbanned', icon: Undo2, tone: 'success' },
  slowmode: { words: 'changed slowmode', icon: Gauge },
  message_delete: { words: 'deleted a message by', icon: Trash2 },
};

/**
 * Leaves out the year, while the time element still carries the whole timestamp.
 */
const timeFormat = localFormat({
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: '2-digit',
});

/**
 * Relies on a Map keeping the order in which its keys were first added: with the newest entry
 * first, the newest day comes first as well. Two entries from today followed by one from yesterday
 * give two groups, of two and of one.
 */
function byDay(entries: AuditEntry[], today: Date): Map<string, AuditEntry[]> {
  const days = new Map<string, AuditEntry[]>();
  for (const entry of entries) {
    const day = dayLabel(new Date(entry.createdAt), today);
    days.set(day, [...(days.get(day) ?? []), entry]);
  }
  return days;
}

/** What moderators did, newest first, by day. */
export function AuditLog({ log }: { log: Loaded<AuditEntry[]> }) {
  // Undefined while loading or after a failure, so the text for an empty log appears only when a
  // loaded list really has no entries.
  const entries = log.state === 'ready' ? log.value : undefined;
  const today = useToday();
  // The labels depend on the current day, so they are worked out again when it changes, even if
  // the entries are the same.
  const days = useMemo(() => [...byDay(entries ?? [], new Date(today))], [entries, today]);
  return (
    <SettingsCard title="Audit log" className={styles.log}>
      {log.state === 'loading' && (
        <p className="dim" role="status">
          Loading…
        </p>
      )}
      {log.state === 'failed' && <ErrorNote onRetry={log.reload}>{log.error}</ErrorNote>}
      {entries?.length === 0 && (
        <p className="dim">Nothing here yet, or you need the View Audit Log permission.</p>
      )}
      {days.map(([day, ofDay]) => (
        <section key={day}>
          <h3>{day}</h3>
          <ol>
            {ofDay.map((entry) => (
              <Entry key={entry.id} entry={entry} />
            ))}
          </ol>
        </section>
      ))}
    </SettingsCard>
  );
}

function Entry({ entry }: { entry: AuditEntry }) {
  const { actor, action, target, detail, createdAt } = entry;
  // A newer server may know kinds that are not known here.
  const { words, icon: Icon, tone }: Kind = KINDS[action] ?? { words: action, icon: History };
  // Target and detail are left out when empty. With the actor Ada, no target and the detail 10s, a
  // slowmode entry reads "Ada changed slowmode (10s)", followed by the time.
  return (
    <li className={cx(tone && styles[tone])}>
      <i aria-hidden>
        <Icon className="s" />
      </i>
      <p>
        <b>{actor}</b> {words}
        {target && ` ${target}`}
        {detail && ` (${detail})`}
        {' · '}
        <time dateTime={createdAt}>{timeFormat.format(new Date(createdAt))}</time>
      </p>
    </li>
  );
}
