import type { CallState } from '../callState';

/**
 * Selects whether the direct call covers the whole window. A voice channel beneath it must not answer to the
 * single keys that the call's own view hears.
 */
export const callFillsWindow = ({ status, docked, minimized }: CallState): boolean =>
  status === 'active' && !docked && !minimized;
