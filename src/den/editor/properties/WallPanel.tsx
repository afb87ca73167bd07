/*
 * Edits one wall: solid or doorway, the style and colour of its door, and its own colour. Edits
 * from both components run through `change`, which merges a few fields into the wall and gives the
 * store a new list of walls. Null in a field means that the default applies. Going back to a solid
 * wall or an open doorway clears what belonged to the door, so that an old colour doesn't return
 * with the next one.
 */
import { RotateCcw, Trash2 } from 'lucide-react';
import { isDoorWall, wallLength } from '@/core/den/denParts';
import { DOOR_COLORS, DOOR_STYLES } from '@/core/den/styles';
import { MAX_DOOR_WIDTH } from '@/core/den/validateDen';
import type { DenLayout, DenWall } from '@/core/wire/den';
import { ChoiceGroup } from '../controls/ChoiceGroup';
import { Swatches } from '../controls/Swatches';
import { useDenEditor } from '../useDenEditor';
import { DoorPicture } from './DoorPicture';
import { Panel } from './Panel';
import styles from './properties.module.css';
import { SignButton } from './SignButton';

const DOOR_SWATCHES = [
  '#8a5f3c',
  '#5a3b26',
  '#2b2b2e',
  '#f1ece2',
  '#3d5a80',
  '#5f7a5a',
  '#9c3d34',
  '#c9a86a',
];

/**
 * The keys of the table become the stored styles, apart from `open`, which `DoorFields` stores as
 * null.
 */
const DOOR_CHOICES = Object.entries(DOOR_STYLES).map(([value, { label }]) => ({
  value,
  label: (
    <>
      <DoorPicture style={value} />
      {label}
    </>
  ),
}));

interface DoorFieldsProps {
  wall: DenWall;
  onChange: (change: Partial<DenWall>) => void;
}

/**
 * Only shown for a doorway. Choosing `open` clears style and colour together, while a change to
 * another style touches the style alone: a glass door in #2b2b2e keeps that colour when it becomes
 * another kind of door.
 */
function DoorFields({ wall, onChange }: DoorFieldsProps) {
  // A doorway without a style counts as open. The same value looks up the default colour, shown
  // while the wall has none of its own.
  const style = wall.style ?? 'open';
  return (
    <>
      <ChoiceGroup
        label="Door style"
        className={styles.doors}
        choices={DOOR_CHOICES}
        value={style}
        onChoose={(chosen) =>
          onChange(chosen === 'open' ? { style: null, doorColor: null } : { style: chosen })
        }
      />
      {isDoorWall(wall) && (
        <>
          <div>
            <h3 className={styles.caption}>Door colour</h3>
            <Swatches
              label="Door colour"
              customLabel="Custom door colour"
              customTip="Custom door colour"
              colors={DOOR_SWATCHES}
              value={wall.doorColor ?? DOOR_COLORS[style] ?? ''}
              onPick={(doorColor) => onChange({ doorColor })}
            />
          </div>
          <SignButton
            icon={RotateCcw}
            sign="↺"
            disabled={!wall.doorColor}
            onClick={() => onChange({ doorColor: null })}
          >
            Door default
          </SignButton>
          <p className={styles.hint}>
            Doors start closed. In the room, walk up to the door and press E (or click it) to open or close it
            for everyone. A closed door blocks the way; curtains just draw.
          </p>
        </>
      )}
    </>
  );
}

interface WallPanelProps {
  den: DenLayout;
  wall: DenWall;
  /** Among the Den's walls. */
  index: number;
}

export function WallPanel({ den, wall, index }: WallPanelProps) {
  const setWalls = useDenEditor((state) => state.setWalls);
  // Deletes what the store has selected, not the wall at `index`; the two agree as long as this
  // panel is given the selected wall.
  const deleteSelected = useDenEditor((state) => state.deleteSelected);
  // Copies both the list and the wall, leaving the old layout intact. `index` must lie within the
  // list: `with` throws a RangeError otherwise, also for the empty list that stands in for missing
  // walls.
  const change = (news: Partial<DenWall>) => setWalls((den.walls ?? []).with(index, { ...wall, ...news }));
  const length = wallLength(wall);
  // A wall of exactly the maximum may still be a doorway. The limit only disables the choice; it
  // changes nothing on a wall that already has a door.
  const isTooLong = length > MAX_DOOR_WIDTH;
  return (
    <Panel
      label="Selected wall"
      title={
        <>
          <b>{wall.door ? '🚪 Doorway' : '🧱 Wall'}</b>
          <span className="num">{length} m long</span>
        </>
      }
    >
      <ChoiceGroup
        label="Wall type"
        className="seg fill"
        value={wall.door ? 'door' : 'wall'}
        choices={[
          { value: 'wall', label: 'Solid wall' },
          {
            value: 'door',
            label: 'Doorway',
            isDisabled: isTooLong,
            title: isTooLong ? `Doorways are up to ${MAX_DOOR_WIDTH} m` : undefined,
          },
        ]}
        onChoose={(type) =>
          change(type === 'door' ? { door: true } : { door: null, style: null, doorColor: null })
        }
      />
      {wall.door && <DoorFields wall={wall} onChange={change} />}
      <div>
        <h3 className={styles.caption}>Wall colour</h3>
        <Swatches
          label="Wall colour"
          customLabel="Custom wall colour"
          value={wall.color ?? ''}
          fallback={den.wall}
          onPick={(color) => change({ color })}
        />
      </div>
      <div className={styles.actions}>
        <SignButton icon={RotateCcw} sign="↺" disabled={!wall.color} onClick={() => change({ color: null })}>
          Room colour
        </SignButton>
        <SignButton icon={Trash2} sign="🗑" className={styles.delete} onClick={deleteSelected}>
          Delete
        </SignButton>
      </div>
      <p className={styles.hint}>
        Delete removes it · Esc deselects. To change its length, delete it and draw it again.
      </p>
    </Panel>
  );
}
