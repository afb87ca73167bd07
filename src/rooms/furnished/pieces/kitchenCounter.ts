import { buildKeepsake } from '../tools/buildKeepsake';
import { kitchenBase } from '../tools/kitchenBase';
import type { Piece } from '../tools/types';

export const kitchenCounter: Piece = (den) => (group, _item, colour) => {
  kitchenBase(den, group, colour);
  // A board and a mug at the back: an empty worktop looks like a shop.
  const board = den.woodBox([0.3, 0.42, 0.022], [-0.36, 1.1, -0.27], '#b98a5a', group, 0.01);
  board.rotation.x = -0.12;
  buildKeepsake(den, group, { prop: 'mug', color: '#d9694a' }, 0.38, 0.9);
};
