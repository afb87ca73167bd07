/*
 * Builds the tab for inner walls and windows: the wall tools with their hints, the windows, and
 * the wall count beside a button that clears them. The chosen tool and the start of a wall are
 * read from the editor store, so the hint follows each tap on the plan. Whether the clear button
 * is armed matters to that button alone and stays in its own state.
 */
import { useEffect, useState } from 'react';
import { MAX_WALLS } from '@/core/den/validateDen';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { Group } from '../controls/Group';
import type { WallTool } from '../edits/innerWalls';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import styles from './RoomsTab.module.css';
import { WindowsSection } from './WindowsSection';

/**
 * How long the clear button waits for its second press.
 */
const DISARM_MS = 3000;

/**
 * The const assertion keeps 'wall' and 'door' as literal types, which toggle needs.
 */
const TOOLS = [
  {
    tool: 'wall',
    label: 'Draw walls',
    drawing: (
      <>
        <path d="M4 24V8h34" strokeWidth="7" />
        <circle cx="52" cy="8" r="4" />
      </>
    ),
  },
  {
    tool: 'door',
    label: 'Add doorway',
    drawing: (
      <>
        <path d="M2 20h16M42 20h16" strokeWidth="7" />
        <path d="M21 20a20 20 0 0 1 19-17v17" strokeWidth="2" />
      </>
    ),
  },
] as const;

/**
 * Depends on no state, so it is built once; it gives way to the next step as soon as a tool is
 * chosen.
 */
const STEPS = (
  <ol className={styles.steps}>
    <li>
      Press <b>Draw walls</b>, then tap the plan to start and tap again to end each wall.
    </li>
    <li>
      Press <b>Add doorway</b> and tap along a wall line to cut a passage between rooms.
    </li>
    <li>Tap a wall on the plan to recolour it, turn it into a doorway or delete it.</li>
  </ol>
);

/**
 * A wall goes on from its end, so its hint mentions Esc, while a doorway is done with its second
 * tap. With 'door' and no start it asks for a tap on the plan to start a doorway; with a start it
 * asks for the end.
 */
function nextStep(tool: WallTool, hasStart: boolean) {
  if (hasStart) {
    return (
      <>
        <b>Tap where it should end</b>
        {tool === 'wall' ? ' and keep going, or press Esc to finish.' : '.'}
      </>
    );
  }
  return (
    <>
      <b>Tap the plan</b> to start {tool === 'door' ? 'a doorway (up to 2.5 m)' : 'a wall'}.
    </>
  );
}

function WallTools() {
  const current = useDenEditor((state) => state.wallTool);
  // Reduced to a boolean because the hint only needs to know that there is a start, not where it
  // is.
  const hasStart = useDenEditor((state) => !!state.wallStart);
  const toggle = useDenEditor((state) => state.toggleWallTool);
  const stop = useDenEditor((state) => state.stopWallTool);
  return (
    <>
      <Group label="Wall tools" className={styles.tools}>
        {TOOLS.map(({ tool, label, drawing }) => (
          <button
            key={tool}
            type="button"
            className={cx(tool === current && styles.on)}
            aria-pressed={tool === current}
            onClick={() => toggle(tool)}
          >
            <svg viewBox="0 0 60 30" fill="none" stroke="currentColor" aria-hidden="true">
              {drawing}
            </svg>
            {label}
          </button>
        ))}
      </Group>
      {current ? (
        <div className="note">
          <span role="status">{nextStep(current, hasStart)}</span>
          <Button size="s" onClick={stop}>
            Done
          </Button>
        </div>
      ) : (
        STEPS
      )}
    </>
  );
}

/** Asks once more, for a moment. */
function ClearWalls({ count }: { count: number }) {
  const store = useDenEditorStore();
  const [isArmed, setArmed] = useState(false);

  // The cleanup stops the timer on the second press and on leaving the tab. Without it, a timer
  // from an earlier arming would cut a later one short: armed at 0 s, pressed at 1 s and armed
  // again at 2 s, the button would disarm at 3 s.
  useEffect(() => {
    if (!isArmed) return;
    const disarming = setTimeout(() => setArmed(false), DISARM_MS);
    return () => clearTimeout(disarming);
  }, [isArmed]);

  // Here isArmed is still the value of the last render, so the first press arms and returns, and
  // the second disarms and goes on to clear.
  function press() {
    setArmed(!isArmed);
    if (!isArmed) return;
    const { selection, setWalls } = store.getState();
    // A selected wall is about to vanish, so its selection must go too. Other selections stay.
    if (selection?.kind === 'wall') store.setState({ selection: null });
    // Afterwards den.walls is null and not an empty list, which RoomsTab counts as 0.
    setWalls([]);
  }

  return (
    <Button size="s" variant={isArmed ? 'danger' : 'plain'} disabled={count === 0} onClick={press}>
      {isArmed ? 'Tap again to remove all' : 'Clear all walls'}
    </Button>
  );
}

export function RoomsTab() {
  // Missing walls count as none, which also disables the clear button.
  const wallCount = useDenEditor((state) => state.den.walls?.length ?? 0);
  return (
    <div className={styles.rooms}>
      <p className={styles.lead}>
        <b>Build your own rooms</b> Divide the space with walls, then connect the rooms with doorways.
        Everything snaps to the 0.5 m grid and walls run in straight lines.
      </p>
      <WallTools />
      <WindowsSection />
      <footer>
        <span className="num">
          {wallCount} / {MAX_WALLS} walls
        </span>
        <ClearWalls count={wallCount} />
      </footer>
      <p className={styles.hint}>
        Walls are hidden down to a low line in Overview so they never block your view of the furniture.
      </p>
    </div>
  );
}
