import { lazyPanel } from '@/core/ui/lazyPanel';
import { useDetectedActivity } from './activity/detectedActivity';

const ActivityDock = lazyPanel(() => import('./activity/ActivityDock').then((module) => module.ActivityDock));

/** The card about what this computer plays; only while it plays something, which only the desktop shell can tell. */
export function ActivityDockGate() {
  const { game, spotify } = useDetectedActivity();
  return (game || spotify) && <ActivityDock game={game} track={spotify} />;
}
