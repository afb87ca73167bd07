import type { LoungeHubMethods } from '../lounge';
import type { CallShapes } from './calls';
import { id } from './fields';

export const loungeCalls: CallShapes<LoungeHubMethods> = {
  Join: [id('Room')],
};
