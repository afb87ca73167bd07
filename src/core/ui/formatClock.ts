import { localFormat } from './localFormat';

const clockFormat = localFormat({ hour: 'numeric', minute: '2-digit' });

/** The time of day, the same everywhere: "7:05 PM" or "19:05", as the person's language has it. */
export const formatClock = (when: Date | number): string => clockFormat.format(when);
