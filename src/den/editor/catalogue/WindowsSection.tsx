/*
 * Lists the windows of the room, adds new ones to a chosen wall, and gives the selected one
 * controls to move, widen, rehang or delete it. A window has no id: its index in the list from
 * denWindows is what selectedWindow, changeWindow and deleteWindow go by. Rows and store must
 * therefore agree on the order. A change of wall can alter that order, which is why the focus is
 * then handed on by hand.
 */
import { ArrowDown, ArrowLeft, ArrowRight, ArrowUp, Plus, Trash2 } from 'lucide-react';
import { useRef } from 'react';
import { flushSync } from 'react-dom';
import { denWindows, type PlacedWindow } from '@/core/den/denParts';
import { WALL_SIDES } from '@/core/den/styles';
import { MAX_WINDOWS, WINDOW_WIDTHS } from '@/core/den/validateDen';
import { DEN_GRID } from '@/core/den/walls';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { SelectBox } from '@/core/ui/SelectBox';
import type { WallSide } from '@/core/wire/den';
import { ChoiceGroup } from '../controls/ChoiceGroup';
import { Group } from '../controls/Group';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import styles from './RoomsTab.module.css';

/**
 * Pairs of value and text, as SelectBox takes them; the choice of wall for new windows is made
 * from the same pairs.
 */
const SIDES = (Object.keys(WALL_SIDES) as WallSide[]).map((side) => [side, WALL_SIDES[side].label] as const);
const WIDTHS = WINDOW_WIDTHS.map((width) => [width, `${width} m`] as const);

/**
 * North and south walls run from left to right on the plan, east and west walls from top to
 * bottom. In both, first is the arrow towards the left or the top.
 */
const ALONG = { first: { Icon: ArrowLeft, way: 'left' }, last: { Icon: ArrowRight, way: 'right' } } as const;
const UPRIGHT = { first: { Icon: ArrowUp, way: 'up' }, last: { Icon: ArrowDown, way: 'down' } } as const;

/** What the arrows do on the plan. Places count along each wall as seen from outside, which is backwards on two. */
const WAYS = {
  N: { ...ALONG, step: -DEN_GRID },
  S: { ...ALONG, step: DEN_GRID },
  E: { ...UPRIGHT, step: -DEN_GRID },
  W: { ...UPRIGHT, step: DEN_GRID },
} as const;

interface WindowControlsProps {
  window: PlacedWindow;
  /**
   * Position in the full list of windows, not along the wall.
   */
  index: number;
  /** The window went to another wall, and to another place in the list. */
  onWall: () => void;
}

function WindowControls({ window, index, onWall }: WindowControlsProps) {
  const change = useDenEditor((state) => state.changeWindow);
  const remove = useDenEditor((state) => state.deleteWindow);
  // The step carries its sign, so the first arrow always subtracts it and the last one adds it.
  // With a grid of 0.5 m, a north window at -3 has a step of -0.5: its right arrow leads to -3.5
  // and its left arrow to -2.5.
  const { first, last, step } = WAYS[window.wall];
  // The labels keep to left and right on all walls, while the titles name the way the window goes
  // on the plan, such as up for an east wall.
  return (
    <div>
      <IconButton
        size="s"
        icon={<first.Icon />}
        label="Move window left"
        title={`Move window ${first.way}`}
        onClick={() => change(index, { x: window.x - step })}
      />
      <IconButton
        size="s"
        icon={<last.Icon />}
        label="Move window right"
        title={`Move window ${last.way}`}
        onClick={() => change(index, { x: window.x + step })}
      />
      <SelectBox
        label="Window wall"
        options={SIDES}
        value={window.wall}
        onChange={(wall) => {
          // The list must be rendered anew before onWall looks for the select to focus. Without
          // flushSync that would happen after this handler, and the focus would go to a row that
          // is about to lose its controls.
          flushSync(() => change(index, { wall }));
          onWall();
        }}
      />
      <SelectBox
        label="Window width"
        options={WIDTHS}
        value={window.w}
        onChange={(w) => change(index, { w })}
      />
      <IconButton size="s" icon={<Trash2 />} label="Delete window" onClick={() => remove(index)} />
    </div>
  );
}

/**
 * Only the selected row has controls, so the first select in the list is the wall select of that
 * row. Putting another select before it would send the focus astray after a change of wall.
 */
function WindowList({ windows }: { windows: readonly PlacedWindow[] }) {
  const store = useDenEditorStore();
  const selected = useDenEditor((state) => state.selectedWindow);
  const list = useRef<HTMLUListElement>(null);
  return (
    <ul ref={list} className={styles.windows}>
      {windows.map((window, index) => {
        // Without a selection this is false for every row.
        const isSelected = index === selected;
        // A plus is written only above zero, so places read +3 m, 0 m and -3 m.
        const { wall, x, w } = window;
        return (
          // Along its wall a window never passes another: it keeps its row, and the row the focus.
          <li key={index} className={cx(isSelected && styles.on)}>
            <button
              type="button"
              aria-pressed={isSelected}
              onClick={() => store.setState({ selectedWindow: isSelected ? null : index })}
            >
              <i aria-hidden />
              {w} m
              <small className="num">
                {WALL_SIDES[wall].label} · {x > 0 && '+'}
                {x} m
              </small>
            </button>
            {isSelected && (
              <WindowControls
                window={window}
                index={index}
                onWall={() => list.current?.querySelector('select')?.focus()}
              />
            )}
          </li>
        );
      })}
    </ul>
  );
}

export function WindowsSection() {
  const store = useDenEditorStore();
  // The selector returns the stored value itself, and denWindows is applied outside it. A selector
  // that made a new list at each call would look changed every time.
  const stored = useDenEditor((state) => state.den.windows);
  // Kept in the store because addWindow is given the width alone, so the wall has to be known
  // there before a width is pressed.
  const side = useDenEditor((state) => state.newWindowWall);
  const add = useDenEditor((state) => state.addWindow);
  const windows = denWindows({ windows: stored });
  return (
    <section aria-label="Windows" className={styles.section}>
      <h3>
        Windows
        <span className="num">
          {windows.length} / {MAX_WINDOWS}
        </span>
      </h3>
      <p className={styles.hint}>
        Windows can go on any wall and show the view outside. Choose a wall, pick a size to add one, then
        slide or resize it.
      </p>
      <ChoiceGroup
        label="Wall for new windows"
        className="seg fill"
        choices={SIDES.map(([value, label]) => ({ value, label }))}
        value={side}
        onChoose={(newWindowWall) => store.setState({ newWindowWall })}
      />
      <Group label="Add a window" className={styles.widths}>
        {WIDTHS.map(([width, label]) => (
          <Button key={width} size="s" aria-label={`＋ ${label}`} onClick={() => add(width)}>
            <Plus className="s" aria-hidden />
            {label}
          </Button>
        ))}
      </Group>
      {windows.length > 0 ? (
        <WindowList windows={windows} />
      ) : (
        <p className={styles.hint}>No windows: the room is closed off from the outside.</p>
      )}
    </section>
  );
}
