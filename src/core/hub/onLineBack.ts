import { addLiveFeature } from './liveFeatures';

/** Runs whenever the server can be reached again. Returns the remover. */
export const onLineBack = (run: () => void): (() => void) =>
  addLiveFeature({ connectionChanged: (isUp) => isUp && run() }, { isUpToDate: true });
