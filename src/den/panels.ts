import { absent } from '@/core/ui/absent';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { DenLayout, PhotoPin } from '@/core/wire/den';
import type { DenDashboardData } from './dashboard/useDenDashboardData';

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

export interface DenEditorProps {
  /** The working copy. Every edit hands a new document to `onChange`. */
  data: DenLayout;
  onChange: (den: DenLayout) => void;
  onSave: () => void;
  onCancel: () => void;
  /** Nothing may be edited while it runs: what the server answers takes the place of the working copy. */
  saving: boolean;
  error: string;
}

/** Hears `LEAVE_REQUEST` of leaveDen.ts, to ask before changes are lost. */
export const DenEditor = absent<DenEditorProps>();

export const DenDashboard = lazyPanel<DenPanelProps & { data: DenDashboardData }>(() =>
  import('./dashboard/DenDashboard').then((module) => module.DenDashboard),
);
