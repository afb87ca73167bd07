import type { BuildDenRoom } from '../roomObject';

/** What draws Dens. It is loaded only for people who enter one. */
export interface DenMaker {
  build: BuildDenRoom;
}

export async function loadDenMaker(): Promise<DenMaker> {
  const { buildDenRoom } = await import('@/rooms/den3d/buildDenRoom');
  return { build: buildDenRoom };
}
