import { lazyPanel } from '@/core/ui/lazyPanel';

// What opens over a Den. Each is loaded when it is first wanted. An element that floats over the room carries
// `data-keeps-keys`: the room then leaves all keys to it. When one closes, the room takes the mouse back by itself.

export const StarMap = lazyPanel(() => import('./starMap/StarMap').then((module) => module.StarMap));
export const Guestbook = lazyPanel(() => import('./guestbook/Guestbook').then((module) => module.Guestbook));
export const RecordPlayer = lazyPanel(() =>
  import('./music/RecordPlayer').then((module) => module.RecordPlayer),
);
export const PhotoBoardPanel = lazyPanel(() =>
  import('./boards/PhotoBoardPanel').then((module) => module.PhotoBoardPanel),
);
export const DenDashboard = lazyPanel(() =>
  import('./dashboard/DenDashboard').then((module) => module.DenDashboard),
);
export const DenEditor = lazyPanel(() => import('./editor/DenEditor').then((module) => module.DenEditor));
