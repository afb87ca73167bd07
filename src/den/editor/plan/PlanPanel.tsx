/*
 * Puts the floor plan together with the banner for placing, the status line and the legend. The
 * banner and the status follow the editor store by themselves, and the panel scrolls into view
 * when a piece is chosen for placing. The parent decides whether the panel can be used.
 */
import { useEffect, useRef } from 'react';
import { kindOf } from '@/core/den/itemCatalog';
import { Button } from '@/core/ui/Button';
import { PieceIcon } from '@/den/pieces/PieceIcon';
import { useDenEditor } from '../useDenEditor';
import { FloorPlan } from './FloorPlan';
import styles from './PlanPanel.module.css';

function PlacingBanner() {
  // Holds the type of the piece to place; while it is empty there is no banner. The button ends
  // placing through the store.
  const placing = useDenEditor((state) => state.placing);
  const stopPlacing = useDenEditor((state) => state.stopPlacing);
  if (!placing) return null;
  return (
    <div className={styles.banner}>
      <PieceIcon type={placing} size={30} />
      <span>
        <b>Tap the plan</b> to place {kindOf(placing)?.label.toLowerCase()}
      </span>
      <Button size="s" onClick={stopPlacing}>
        Done
      </Button>
    </div>
  );
}

/** With an item selected, its panel says it. */
function PlanStatus() {
  // The text becomes empty but the paragraph stays: a screen reader announces changes inside a
  // status element that is already on the page.
  const status = useDenEditor((state) => (state.selection?.kind === 'item' ? '' : state.status));
  return (
    <p className={styles.status} role="status">
      {status}
    </p>
  );
}

/**
 * Fixed text: the grid size in it is not taken from `DEN_GRID`, so a change there has to be
 * repeated here.
 */
const Legend = () => (
  <ul className={styles.legend}>
    <li>
      <i className={styles.dot} />
      Dot = front
    </li>
    <li>
      <i className={styles.glass} />
      Windows
    </li>
    <li>
      <i className={styles.wall} />
      Walls
    </li>
    <li>
      <i className={styles.grid} />
      0.5 m grid
    </li>
    <li>📺 Drag the TV to move it</li>
  </ul>
);

/**
 * `inert` takes the whole panel out of reach of pointer, keyboard and screen readers while it is
 * locked, yet it stays visible.
 */
export function PlanPanel({ isLocked }: { isLocked: boolean }) {
  const panel = useRef<HTMLDivElement>(null);
  const placing = useDenEditor((state) => state.placing);

  useEffect(() => {
    // Also runs on a switch from one type to another, but not when placing ends. With 'nearest'
    // the page does not scroll if the panel is already fully in view.
    if (placing) panel.current?.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  }, [placing]);

  return (
    <div ref={panel} className={styles.panel} inert={isLocked}>
      <PlacingBanner />
      <FloorPlan />
      <PlanStatus />
      <Legend />
    </div>
  );
}
