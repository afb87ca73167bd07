import type { DenLayout } from '@/core/wire/den';
import type { DenDashboardData } from '../dashboard/useDenDashboardData';
import type { DenEditorProps } from '../editor/DenEditor';
import { DenDashboard, DenEditor, Guestbook, PhotoBoardPanel, RecordPlayer, StarMap } from '../panels';

/** What is open over the room; a number is a photo board's place among the Den's items. */
export type DenPanel = 'music' | 'guestbook' | 'stars' | 'dashboard' | number;

interface DenPanelsProps {
  open: DenPanel | null;
  onClose: () => void;
  ownerId: string;
  isOwner: boolean;
  den: DenLayout;
  versions: { notes: number; tracks: number };
  dashboard: DenDashboardData;
  /** There while the owner is furnishing. */
  editor?: DenEditorProps;
  onMovePin: (board: number, from: number, to: number) => Promise<void>;
}

export function DenPanels(props: DenPanelsProps) {
  const { open, onClose, ownerId, isOwner, den, versions, dashboard, editor, onMovePin } = props;
  if (editor) return <DenEditor {...editor} />;
  if (open === 'dashboard') return isOwner && <DenDashboard data={dashboard} onClose={onClose} />;
  if (open === 'stars') return <StarMap onClose={onClose} />;
  if (open === 'guestbook') return <Guestbook ownerId={ownerId} version={versions.notes} onClose={onClose} />;
  if (open === 'music')
    return <RecordPlayer ownerId={ownerId} owner={isOwner} version={versions.tracks} onClose={onClose} />;

  const pins = open !== null && den.items[open]?.pins;
  if (!pins) return null;
  return (
    <PhotoBoardPanel
      pins={pins}
      owner={isOwner}
      onClose={onClose}
      onMove={isOwner ? (from, to) => onMovePin(open, from, to) : undefined}
    />
  );
}
