import type { DenItem, DenLayout } from '@/core/wire/den';
import type { DenDashboardData } from '../dashboard/useDenDashboardData';
import type { DenEditorProps } from '../editor/DenEditor';
import { DenDashboard, DenEditor, Guestbook, PhotoBoardPanel, RecordPlayer, StarMap } from '../panels';
import { textOf } from './textOf';

/** What is open over the room: one of these, or a photo board. */
export type DenPanel = 'music' | 'guestbook' | 'stars' | 'dashboard' | DenItem;

/** Where it stands tells it apart: its place in the list changes as its owner furnishes on another device. */
const placeOf = ({ type, x, z, rot, heightOffset }: DenItem) => textOf([type, x, z, rot, heightOffset]);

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

  const board = open ? den.items.findIndex((item) => placeOf(item) === placeOf(open)) : -1;
  const pins = den.items[board]?.pins;
  if (!pins) return null;
  return (
    <PhotoBoardPanel
      pins={pins}
      owner={isOwner}
      onClose={onClose}
      onMove={isOwner ? (from, to) => onMovePin(board, from, to) : undefined}
    />
  );
}
