import { deviceValues } from '@/core/state/storedValues';

const STORED_AS = 'velmora:gamesCollapsed';

/** The ids of the sections that the person has folded away on this device. */
export function readFolded(): string[] {
  try {
    const stored: unknown = JSON.parse(deviceValues.read(STORED_AS) ?? '[]');
    return Array.isArray(stored) ? stored.filter((id) => typeof id === 'string') : [];
  } catch {
    return [];
  }
}

/** Reads anew what is stored: another window may have folded something meanwhile. */
export function keepFolded(id: string, isFolded: boolean): void {
  const others = readFolded().filter((one) => one !== id);
  deviceValues.write(STORED_AS, JSON.stringify(isFolded ? [...others, id] : others));
}
