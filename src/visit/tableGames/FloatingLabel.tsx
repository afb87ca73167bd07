/*
 * Keeps a small label on a point above a table's centre while the view of the room moves. An
 * animation frame loop projects that point to the screen and writes the style straight to the
 * element, so following it needs no render.
 */
import { useEffect, useRef } from 'react';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { gameTitle } from '@/core/tableGames/tableGames';
import { Button } from '@/core/ui/Button';
import type { GameTable } from '@/core/wire/lounge';
import type { VisitScene } from '@/rooms/scene/visitScene';
import styles from './FloatingLabel.module.css';

const HEIGHT = 1.5;

interface FloatingLabelProps {
  scene: VisitScene | null;
  layout: RoomTableLayout;
  table: GameTable | undefined;
  number: number;
  onBack: () => void;
}

/** Hangs over the own table while the person looks around in the room. */
export function FloatingLabel({ scene, layout, table, number, onBack }: FloatingLabelProps) {
  const label = useRef<HTMLDivElement>(null);
  const { x, z } = layout.centre;

  useEffect(() => {
    if (!scene) return;
    let frame = requestAnimationFrame(function follow() {
      const at = scene.project(x, HEIGHT, z);
      if (label.current) {
        // Without a projected point the label is only hidden and keeps its last place, until a
        // later frame finds the point again.
        label.current.style.visibility = at ? 'visible' : 'hidden';
        if (at) label.current.style.translate = `calc(${at.x}px - 50%) calc(${at.y}px - 50%)`;
      }
      // Each frame books the next and replaces the id, so the cleanup cancels the one still
      // pending and the loop ends.
      frame = requestAnimationFrame(follow);
    });
    return () => cancelAnimationFrame(frame);
  }, [scene, x, z]);

  return (
    <div ref={label} className={styles.label}>
      <b>Table {number}</b>
      {table?.game && table.status !== 'idle' && <span>{gameTitle(table.game)}</span>}
      <Button size="s" data-testid="back-to-table" onClick={onBack}>
        Back to table
      </Button>
    </div>
  );
}
