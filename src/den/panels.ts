import { absent } from '@/core/ui/absent';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { PhotoPin } from '@/core/wire/den';
import type { DenDashboardData } from './dashboard/useDenDashboardData';
import type { DenEditorProps } from './editor/DenEditor';

// What opens over a Den. Each takes its place here, by `lazyPanel`, and nowhere else. Their outermost element carries
// `data-keeps-keys`: the room then leaves all keys to them. When one closes, the room takes the mouse back by itself.

interface DenPanelProps {
  onClose: () => void;
}

interface DenListProps extends DenPanelProps {
  ownerId: string;
  /** Grows when somebody changed the list: load it again. */
  version: number;
}

export const StarMap = lazyPanel<DenPanelProps>(() =>
  import('./starMap/StarMap').then((module) => module.StarMap),
);
export const Guestbook = absent<DenListProps>();
/** `owner`: the person looking at it owns the Den. */
export const RecordPlayer = absent<DenListProps & { owner: boolean }>();

export interface PhotoBoardProps extends DenPanelProps {
  pins: readonly PhotoPin[];
  owner: boolean;
  /** Only the owner's. It is done when the promise is, and `pins` then show it; until then nothing else may be moved. */
  onMove?: (from: number, to: number) => Promise<void>;
}

export const PhotoBoardPanel = absent<PhotoBoardProps>();

export const DenEditor = lazyPanel<DenEditorProps>(() =>
  import('./editor/DenEditor').then((module) => module.DenEditor),
);

export const DenDashboard = lazyPanel<DenPanelProps & { data: DenDashboardData }>(() =>
  import('./dashboard/DenDashboard').then((module) => module.DenDashboard),
);
