import type { BuildDenRoom } from '../roomObject';

/** What draws Dens. It is loaded only for people who enter one. */
export interface DenMaker {
  build: BuildDenRoom;
}

/** Dens have no furniture to draw yet; whoever opens one is told so. */
export async function loadDenMaker(): Promise<DenMaker> {
  throw new Error('Dens can’t be drawn yet.');
}
