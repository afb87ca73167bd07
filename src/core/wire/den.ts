/** A Den as it is stored. `input/den.ts` says what each field means. */
export type {
  DenItem,
  DenLayout,
  DenWall,
  DenWindow,
  ImageCrop,
  PendantLamp,
  PhotoPin,
  ShelfSlot,
  TvPlacement,
  WallSide,
} from './input/den';
