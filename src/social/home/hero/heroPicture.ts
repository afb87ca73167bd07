/** The last picture of a person's own character, so that it is there before its model is. */
import { deviceValues } from '@/core/state/storedValues';

const KEY = 'velmora.heroPicture';

interface HeroPicture {
  userId: string;
  /** The address of the picture itself. */
  picture: string;
  /** The look and the size that it shows: taking it again holds up the page. */
  subject: string;
}

export function loadHeroPicture(userId: string): HeroPicture | undefined {
  try {
    const stored = JSON.parse(deviceValues.read(KEY) ?? '{}') as Partial<HeroPicture>;
    const { picture, subject = '' } = stored;
    if (stored.userId !== userId || !picture?.startsWith('data:image/')) return undefined;
    return { userId, picture, subject };
  } catch {
    return undefined;
  }
}

export function saveHeroPicture(picture: HeroPicture): void {
  deviceValues.write(KEY, JSON.stringify(picture));
}
