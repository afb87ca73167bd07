/*
 * Checks the presence calls; ../people's methods fix which arguments each tuple must describe.
 */
import type { PeopleMethods } from '../people';
import type { CallShapes } from './calls';
import { flag, oneOf } from './fields';

export const userStatus = oneOf('Status', ['online', 'idle', 'dnd']);

export const peopleCalls: CallShapes<PeopleMethods> = {
  SetStatus: [userStatus],
  SetAway: [flag('Away')],
  RequestPresence: [],
};
