/*
 * Shows the latest figures of a connection and copies its diagnostics as text. useLatestStats
 * polls getStats once a second, and connectionRows turns each result into display strings, with
 * 'n/a' for what is not known.
 */
import { useEffect, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import type { LinkStats } from '../mesh/linkStats';
import styles from './ConnectionDetails.module.css';

const POLL_MS = 1000;
const COPIED_MS = 2000;

/**
 * The loose comparison catches null and undefined but lets 0 through, which reads "0 ms".
 */
const milliseconds = (value: number | null | undefined) =>
  value == null ? 'n/a' : `${Math.round(value)} ms`;

function routeText(stats: LinkStats | null): string {
  if (!stats || stats.route === 'unknown') return 'n/a';
  if (stats.route === 'direct') return 'Direct';
  return `Relay (TURN${stats.protocol ? `, ${stats.protocol}` : ''})`;
}

/** The figures of a connection, as rows of name and value. */
export function connectionRows(stats: LinkStats | null): [name: string, value: string][] {
  // Loss is a fraction: 0.0234 is shown as "2.3 %".
  return [
    ['Ping', milliseconds(stats?.rttMs)],
    ['Packet loss', stats ? `${(stats.loss * 100).toFixed(1)} %` : 'n/a'],
    ['Jitter', milliseconds(stats?.jitterMs)],
    ['Route', routeText(stats)],
    ['Traffic', stats ? `${stats.kbpsIn} / ${stats.kbpsOut} kbps` : 'n/a'],
  ];
}

interface ConnectionDetailsProps {
  label: string;
  getStats: () => LinkStats | null;
  getDiagnostics: () => string;
}

export function ConnectionDetails({ label, getStats, getDiagnostics }: ConnectionDetailsProps) {
  const stats = useLatestStats(getStats);
  const [copied, setCopied] = useState(false);

  // Pressing again while "Copied" is shown leaves the state equal, so the running timer is not
  // extended.
  useEffect(() => {
    if (!copied) return;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy() {
    try {
      // Diagnostics are gathered at the press, so they may be newer than the rows on display.
      await navigator.clipboard.writeText(getDiagnostics());
      setCopied(true);
    } catch {
      // Refused by the browser: the button stays as it is.
    }
  }

  return (
    <div className={styles.details}>
      <h3>{label}</h3>
      <dl>
        {connectionRows(stats).map(([name, value]) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd className="num">{value}</dd>
          </div>
        ))}
      </dl>
      <Button size="s" className={styles.copy} onClick={copy}>
        {copied ? 'Copied' : 'Copy diagnostics'}
      </Button>
    </div>
  );
}

function useLatestStats(getStats: () => LinkStats | null): LinkStats | null {
  // Passed as an initialiser, getStats runs during the first render, so figures appear without
  // waiting for the first tick.
  const [stats, setStats] = useState(getStats);
  const latest = useRef(getStats);
  // Runs after every render, so the interval calls the newest getStats without being restarted
  // when a parent passes a new function.
  useEffect(() => {
    latest.current = getStats;
  });
  useEffect(() => {
    const timer = setInterval(() => setStats(latest.current()), POLL_MS);
    return () => clearInterval(timer);
  }, []);
  return stats;
}
