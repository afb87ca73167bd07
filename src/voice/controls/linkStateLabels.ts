/*
 * Gives each link state the words shown for it; a state without its label would not compile.
 */
import type { LinkState } from '../mesh/linkHealth';

export const LINK_STATE_LABELS: Readonly<Record<LinkState, string>> = {
  connecting: 'Connecting',
  connected: 'Connected',
  poor: 'Weak connection',
  reconnecting: 'Reconnecting',
  failed: 'Connection lost',
};
