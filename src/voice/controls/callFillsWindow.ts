import type { CallState } from '../callState';

/** Selects whether the direct call covers the whole window. */
export const callFillsWindow = ({ status, docked, minimized }: CallState): boolean =>
  status === 'active' && !docked && !minimized;
