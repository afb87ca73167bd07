import type { DenItemType } from '@/core/den/itemCatalog';
import type { Piece } from '../tools/types';
import { armchair } from './armchair';
import { beanbag } from './beanbag';
import { bed } from './bed';
import { bookshelf } from './bookshelf';
import { candles } from './candles';
import { catBed } from './catBed';
import { clock } from './clock';
import { coffeeTable } from './coffeeTable';
import { desk } from './desk';
import { fireplace } from './fireplace';
import { floorLamp } from './floorLamp';
import { gamingChair } from './gamingChair';
import { nightstand } from './nightstand';
import { photoBoard } from './photoBoard';
import { plant } from './plant';
import { plushie } from './plushie';
import { recordPlayer } from './recordPlayer';
import { rugRect, rugRound } from './rugs';
import { sideTable } from './sideTable';
import { sofa } from './sofa';
import { stringLights } from './stringLights';
import { tallPlant } from './tallPlant';
import { wallArt } from './wallArt';
import { wallShelf } from './wallShelf';
import { wardrobe } from './wardrobe';
import { windowSeat } from './windowSeat';

/** What the ready-made Dens hold, and so most others too. */
export const HOME_PIECES = {
  armchair,
  beanbag,
  bed,
  bookshelf,
  candles,
  catBed,
  clock,
  coffeeTable,
  desk,
  fireplace,
  floorLamp,
  gamingChair,
  nightstand,
  photoBoard,
  plant,
  plushie,
  recordPlayer,
  rugRect,
  rugRound,
  sideTable,
  sofa,
  stringLights,
  tallPlant,
  wallArt,
  wallShelf,
  wardrobe,
  windowSeat,
} satisfies Partial<Record<DenItemType, Piece>>;
