import type { Bot } from '@/core/wire/media';

/** One bot tells of games that cost nothing, and everyone chooses of which stores they hear. */
export const hasAlerts = ({ userName }: Bot): boolean => userName === 'free-games';
