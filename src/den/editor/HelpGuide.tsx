/*
 * Shows four short steps on how to decorate and highlights those that fit the current state of the
 * editor. The store decides whether the guide is shown, so the header button and "Got it" work on
 * the same flag.
 */
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import type { DenEditorState } from './denEditorStore';
import styles from './HelpGuide.module.css';
import { useDenEditor } from './useDenEditor';

/**
 * The order matters: activeSteps returns one flag for each step, matched by position.
 */
const STEPS = [
  <>
    <b>Pick an item</b> from the catalogue (or search for it).
  </>,
  <>
    <b>Tap the plan</b> where it should go. Tap again to add another.
  </>,
  <>
    <b>Drag</b> pieces to move them; select one to recolour, rotate or delete.
  </>,
  <>
    <b>Build rooms</b>: open the <i>Rooms</i> tab, draw walls on the plan and add doorways between them.
  </>,
];

/** Which steps fit the moment. */
function activeSteps({ placing, selection, tab }: DenEditorState): string {
  const hasItem = selection?.kind === 'item';
  const isBuilding = tab === 'walls';
  // More than one step can fit. With a piece selected while the walls tab is open, and nothing
  // being placed, the result is "0011".
  const fits = [!placing && !hasItem && !isBuilding, !!placing, !placing && hasItem, isBuilding];
  // Joined into a string because a new array would differ from the last one on every call, even
  // with the same flags.
  return fits.map((isActive) => (isActive ? '1' : '0')).join('');
}

export function HelpGuide() {
  const isShown = useDenEditor((state) => state.isHelpShown);
  const showHelp = useDenEditor((state) => state.showHelp);
  const active = useDenEditor(activeSteps);
  if (!isShown) return null;
  return (
    <section className={styles.guide}>
      <ol>
        {STEPS.map((step, index) => {
          const isActive = active[index] === '1';
          return (
            <li
              key={index}
              className={cx(isActive && styles.on)}
              aria-current={isActive ? 'step' : undefined}
            >
              {step}
            </li>
          );
        })}
      </ol>
      <p>
        <b>More:</b> <i>Style</i> resizes the room (blueprint), swaps themes and recolours the walls and
        floor. Tap the TV on the plan to move or recolour it. Wall items snap to the nearest wall; Precision
        position nudges anything 5 cm. Save room to keep your changes.
      </p>
      <Button size="s" onClick={() => showHelp(false)}>
        Got it
      </Button>
    </section>
  );
}
