/** The last picture of a person's own character, so that it is there before its model is. */
import { deviceValues } from '@/core/state/storedValues';

const KEY = 'velmora.heroPicture';

interface HeroPicture {
  userId: string;
  /** The address of the picture itself. */
  picture: string;
}

export function loadHeroPicture(userId: string): string | undefined {
  try {
    const stored = JSON.parse(deviceValues.read(KEY) ?? '{}') as Partial<HeroPicture>;
    const isOwn = stored.userId === userId && stored.picture?.startsWith('data:image/');
    return isOwn ? stored.picture : undefined;
  } catch {
    return undefined;
  }
}

export function saveHeroPicture(userId: string, picture: string): void {
  deviceValues.write(KEY, JSON.stringify({ userId, picture } satisfies HeroPicture));
}
