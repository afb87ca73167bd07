/*
 * Offers four arrow buttons that move the selected item in small steps, and shows its position in
 * metres. Whether the item hangs decides which table supplies the buttons; each button passes an
 * axis and a direction of 1 or -1 to the store's nudge, which applies the step.
 */
import { ArrowDown, ArrowLeft, ArrowRight, ArrowUp } from 'lucide-react';
import { HEIGHT_OFFSET_RANGES } from '@/core/den/itemOptions';
import type { DenItem } from '@/core/wire/den';
import { Group } from '../controls/Group';
import { useDenEditor } from '../useDenEditor';
import styles from './PrecisionPosition.module.css';

/**
 * Signs follow the plan, where x grows to the right and z grows downward, so up is -1 on z. The
 * place is also the React key and the name of the CSS class that positions the button.
 */
const ON_FLOOR = [
  { place: 'left', icon: ArrowLeft, title: '← Left', name: 'Move left on plan', nudge: ['x', -1] },
  { place: 'right', icon: ArrowRight, title: 'Right →', name: 'Move right on plan', nudge: ['x', 1] },
  { place: 'up', icon: ArrowUp, title: '↑ Up', name: 'Move up on plan', nudge: ['z', -1] },
  { place: 'down', icon: ArrowDown, title: '↓ Down', name: 'Move down on plan', nudge: ['z', 1] },
] as const;
/**
 * Here up is 1, the opposite of the floor table, because height grows upward. Left and right go
 * along the wall, whichever way it faces.
 */
const ON_WALL = [
  { place: 'left', icon: ArrowLeft, title: '← Left', name: 'Move along wall left', nudge: ['wall', -1] },
  { place: 'right', icon: ArrowRight, title: 'Right →', name: 'Move along wall right', nudge: ['wall', 1] },
  { place: 'up', icon: ArrowUp, title: '↑ Up', name: 'Move wall item up', nudge: ['height', 1] },
  { place: 'down', icon: ArrowDown, title: '↓ Down', name: 'Move wall item down', nudge: ['height', -1] },
] as const;

export function PrecisionPosition({ item }: { item: DenItem }) {
  const nudge = useDenEditor((state) => state.nudge);
  // Depends on the type having a height range, not on the catalogue's wall flag that ItemPanel
  // uses, so a new wall piece needs an entry there to get these controls. An unset height offset
  // is shown as 0.00.
  const hangs = !!HEIGHT_OFFSET_RANGES[item.type];
  return (
    <Group label="Precision position" className={styles.position}>
      <div>
        <b>Precision position</b>
        <p>
          Each tap moves 5 cm.{' '}
          {hangs
            ? 'Drag to change walls, then adjust along the wall or height.'
            : 'Furniture stays on the floor.'}
        </p>
      </div>
      <div className={styles.cross}>
        {(hangs ? ON_WALL : ON_FLOOR).map(({ place, icon: Icon, title, name, nudge: [axis, direction] }) => (
          <button
            key={place}
            type="button"
            className={styles[place]}
            aria-label={name}
            title={title}
            onClick={() => nudge(axis, direction)}
          >
            <Icon className="s" aria-hidden />
          </button>
        ))}
      </div>
      <p className="num">
        Plan: {item.x.toFixed(2)}, {item.z.toFixed(2)} m
        {hangs && ` · Height adjustment: ${(item.heightOffset ?? 0).toFixed(2)} m`}
      </p>
    </Group>
  );
}
