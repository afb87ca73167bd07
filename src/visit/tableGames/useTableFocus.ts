import { useEffect } from 'react';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import type { VisitScene } from '@/rooms/scene/visitScene';
import { tableFocus } from './tableFocus';

/** The table's panel, and the space around it. */
const PANEL_PIXELS = 320;
/** In a narrower window no board fits beside the panel: it lies below. */
const BESIDE_PIXELS = 640;

interface FocusOptions {
  /** Null while the person looks around in the room. */
  scene: VisitScene | null;
  layout: RoomTableLayout;
  seat: number;
  hasPanel: boolean;
}

/** Turns the camera to the table, so that the panel covers none of the board. */
export function useTableFocus({ scene, layout, seat, hasPanel }: FocusOptions): void {
  useEffect(() => {
    if (!scene) return;
    const look = () => {
      const covered = hasPanel && innerWidth >= BESIDE_PIXELS ? PANEL_PIXELS : 0;
      scene.setTableFocus(tableFocus(layout, seat, { width: innerWidth, height: innerHeight, covered }));
    };
    look();
    addEventListener('resize', look);
    return () => removeEventListener('resize', look);
  }, [scene, layout, seat, hasPanel]);

  useEffect(() => {
    if (!scene) return;
    // From some seats it hangs right before the board.
    scene.setNamedVisible('hanging-lamp', false);
    return () => {
      scene.setTableFocus(null);
      scene.setNamedVisible('hanging-lamp', true);
    };
  }, [scene]);
}
