import type { DenLayout } from '@/core/wire/den';
import type { BuildDenRoom } from '../roomObject';

/** What draws Dens. It is loaded only for people who enter one. */
export interface DenMaker {
  /** Fetches what a Den needs beyond the usual; null when it is here. */
  load(den: Pick<DenLayout, 'items'>): Promise<void> | null;
  build: BuildDenRoom;
}

export async function loadDenMaker(): Promise<DenMaker> {
  const [{ buildDenRoom }, { loadPieces }] = await Promise.all([
    import('@/rooms/furnished/buildDenRoom'),
    import('@/rooms/furnished/pieces/pieces'),
  ]);
  return { load: loadPieces, build: buildDenRoom };
}
