import type { AccessoryFit } from '@/characters/figure/accessories/accessoryFits';

/** What every script in `models/` exports. */
export interface Model {
  /** Name the app looks for, without its ending. */
  file: string;
  /** How tall the app shows it, in metres. */
  height?: number;
  fit?: AccessoryFit;
  glb(): Promise<Uint8Array>;
}
