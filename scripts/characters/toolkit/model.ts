import type { AccessoryFit } from '@/core/characters/figureOptions';

/** What every script in `models/` exports. */
export interface Model {
  /** Name the app looks for, without its ending. */
  file: string;
  /** How tall the app shows it, in metres. */
  height?: number;
  fit?: AccessoryFit;
  glb(): Promise<Uint8Array>;
}
