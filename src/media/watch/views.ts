// One file for the network: whoever opens one of them soon needs the other.
export { WatchDialog } from './dialog/WatchDialog';
export { WatchPanel } from './WatchPanel';
