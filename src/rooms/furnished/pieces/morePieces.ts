import type { DenItemType } from '@/core/den/itemCatalog';
import type { Piece } from '../tools/types';
import { arcade } from './arcade';
import { barStool } from './barStool';
import { bathMat } from './bathMat';
import { bathroomSink } from './bathroomSink';
import { bathtub } from './bathtub';
import { confettiCannon } from './confettiCannon';
import { diningChair } from './diningChair';
import { diningTable } from './diningTable';
import { discoFloor } from './discoFloor';
import { displayShelf } from './displayShelf';
import { figTree } from './figTree';
import { firepit } from './firepit';
import { fishTank } from './fishTank';
import { fridge } from './fridge';
import { gameTable } from './gameTable';
import { globe } from './globe';
import { grandfatherClock } from './grandfatherClock';
import type { HOME_PIECES } from './homePieces';
import { jukebox } from './jukebox';
import { kitchenCounter } from './kitchenCounter';
import { kitchenIsland } from './kitchenIsland';
import { kitchenSink } from './kitchenSink';
import { lavaLamp } from './lavaLamp';
import { mailbox } from './mailbox';
import { neonSign } from './neonSign';
import { ottoman } from './ottoman';
import { pantry } from './pantry';
import { photoBooth } from './photoBooth';
import { piano } from './piano';
import { planetarium } from './planetarium';
import { poster } from './poster';
import { shower } from './shower';
import { sideboard } from './sideboard';
import { socialRadar } from './socialRadar';
import { statue } from './statue';
import { stove } from './stove';
import { telescope } from './telescope';
import { toilet } from './toilet';
import { trophyCase } from './trophyCase';
import { tvStand } from './tvStand';
import { vase } from './vase';
import { wallLabel } from './wallLabel';
import { wallMirror } from './wallMirror';
import { washingMachine } from './washingMachine';

/** Every other kind of furniture. It is fetched for Dens that have some of it. */
export const MORE_PIECES: Readonly<Record<Exclude<DenItemType, keyof typeof HOME_PIECES>, Piece>> = {
  arcade,
  barStool,
  bathMat,
  bathroomSink,
  bathtub,
  confettiCannon,
  diningChair,
  diningTable,
  discoFloor,
  displayShelf,
  figTree,
  firepit,
  fishTank,
  fridge,
  gameTable,
  globe,
  grandfatherClock,
  jukebox,
  kitchenCounter,
  kitchenIsland,
  kitchenSink,
  lavaLamp,
  mailbox,
  neonSign,
  ottoman,
  pantry,
  photoBooth,
  piano,
  planetarium,
  poster,
  shower,
  sideboard,
  socialRadar,
  statue,
  stove,
  telescope,
  toilet,
  trophyCase,
  tvStand,
  vase,
  wallLabel,
  wallMirror,
  washingMachine,
};
