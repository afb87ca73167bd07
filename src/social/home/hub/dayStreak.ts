import { deviceValues } from '@/core/state/storedValues';

const DAY_MS = 86_400_000;

interface Streak {
  /** The local date of the last visit, as in 2024-03-09. */
  day: string;
  /** Days in a row up to then. */
  days: number;
}

function localDay(now: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  return `${now.getFullYear()}-${two(now.getMonth() + 1)}-${two(now.getDate())}`;
}

function readStreak(text: string | null): Streak | null {
  try {
    const { day, days } = JSON.parse(text ?? 'null');
    return typeof day === 'string' && Number.isInteger(days) && days > 0 ? { day, days } : null;
  } catch {
    return null;
  }
}

/** Counts today, and gives how many days in a row the person has been here. */
export function loadStreak(userId: string, now = new Date()): number {
  const key = `velmora:streak:${userId}`;
  const today = localDay(now);
  const last = readStreak(deviceValues.read(key));
  // Calendar dates, because a day with a clock change has no 24 hours.
  const gap = last && (Date.parse(today) - Date.parse(last.day)) / DAY_MS;
  const days = last && gap === 0 ? last.days : last && gap === 1 ? last.days + 1 : 1;
  deviceValues.write(key, JSON.stringify({ day: today, days } satisfies Streak));
  return days;
}
