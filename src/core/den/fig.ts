const DAY_MS = 24 * 60 * 60_000;
export const FULL_GROWN_WEEKS = 8;

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** The local day, as YYYY-MM-DD. */
export const todayDate = (moment = new Date()): string =>
  `${moment.getFullYear()}-${twoDigits(moment.getMonth() + 1)}-${twoDigits(moment.getDate())}`;

/** Weeks that a fig has grown, 0 to 8. Counts days of the calendar, some of which last 23 or 25 hours. */
export function figStage(planted: string | null | undefined, moment = new Date()): number {
  const days = (Date.parse(todayDate(moment)) - Date.parse(planted ?? '')) / DAY_MS;
  return Math.max(0, Math.min(FULL_GROWN_WEEKS, Math.floor(days / 7))) || 0;
}
