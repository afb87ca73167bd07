/*
 * Checks the arguments of the Den methods by their position. `CallShapes` holds each list against
 * the method's signature, so changing one without the other fails to compile.
 */
import type { DensMethods } from '../dens';
import type { CallShapes } from './calls';
import { flag, id, text, whole } from './fields';

const request = id('Request');

export const densCalls: Required<CallShapes<DensMethods>> = {
  RequestDenEntry: [id('Owner')],
  ResumeDenEntry: [request],
  CancelDenEntry: [request],
  GetDenEntryRequests: [],
  RespondDenEntry: [request, flag('Answer')],
  DenMusicPlay: [text('Song', { min: 1, max: 300 })],
  DenMusicPlayTrack: [whole('Track')],
};
