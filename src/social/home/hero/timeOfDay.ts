export type TimeOfDay = 'dawn' | 'day' | 'dusk' | 'night';

const MAX_ANGLE = 80;

/** All of these take a local hour, 0 to 23. */
export function timeOfDay(hour: number): TimeOfDay {
  if (hour >= 5 && hour < 8) return 'dawn';
  if (hour >= 8 && hour < 17) return 'day';
  return hour >= 17 && hour < 20 ? 'dusk' : 'night';
}

export function greetingFor(hour: number): string {
  if (hour >= 5 && hour < 12) return 'Good morning';
  if (hour >= 12 && hour < 17) return 'Good afternoon';
  return hour >= 17 && hour < 22 ? 'Good evening' : 'Good night';
}

/** Degrees from the zenith: the sun stands there at noon, the moon at midnight. */
export function orbAngle(hour: number): number {
  const height = timeOfDay(hour) === 'night' ? (hour + 12) % 24 : hour;
  return Math.max(-MAX_ANGLE, Math.min(MAX_ANGLE, (height - 12) * 15));
}
