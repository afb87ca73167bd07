/*
 * Lists the pieces in the room and its fixtures as buttons, so that each can be selected without
 * finding it on the plan. Pieces are addressed by their index in the layout and fixtures by their
 * kind, and both go through the store's select. Deleting everything is only requested here: the
 * flag set in the store makes the alerts ask first.
 */
import { ChevronDown, Trash2 } from 'lucide-react';
import { memo } from 'react';
import { denPendant, denTvPlacement } from '@/core/den/denParts';
import { kindOf } from '@/core/den/itemCatalog';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import type { DenItem } from '@/core/wire/den';
import { PieceIcon } from '../pieces/PieceIcon';
import { type DenEditorState, denAtRest } from './denEditorStore';
import styles from './RoomOutline.module.css';
import { useDenEditor, useDenEditorStore } from './useDenEditor';

/**
 * These props are compared by the memo around Entry. Layouts are not changed in place, so a row
 * whose item, index and selection stay the same is not rendered again.
 */
interface EntryProps {
  item: DenItem;
  index: number;
  isSelected: boolean;
  select: DenEditorState['select'];
}

/** Also lists kinds that this version can't draw: they could not be removed otherwise. */
const Entry = memo(function Entry({ item, index, isSelected, select }: EntryProps) {
  return (
    <button
      type="button"
      className={cx(styles.entry, isSelected && styles.on)}
      aria-pressed={isSelected}
      onClick={() => select({ kind: 'item', index })}
    >
      <PieceIcon type={item.type} color={item.color} size={26} />
      <span className="grow cut">{kindOf(item.type)?.label ?? item.type}</span>
      <small className="num">
        {item.x.toFixed(1)}, {item.z.toFixed(1)}
      </small>
    </button>
  );
});

/** What belongs to the room itself. It may hang where furniture hides it on the plan. */
function Fixtures() {
  const den = useDenEditor(denAtRest);
  // For a piece or a wall this is "item" or "wall", which matches neither fixture, so neither is
  // marked.
  const selected = useDenEditor((state) => state.selection?.kind);
  const select = useDenEditor((state) => state.select);
  const [tv, lamp] = [denTvPlacement(den), denPendant(den)];
  // A hidden lamp gets no entry, whereas the TV is always listed.
  const fixtures = [
    { kind: 'tv', sign: '📺', label: 'TV', at: tv },
    ...(lamp.hidden ? [] : [{ kind: 'lamp', sign: '💡', label: 'Hanging lamp', at: lamp } as const]),
  ] as const;
  return fixtures.map(({ kind, sign, label, at }) => (
    <button
      key={kind}
      type="button"
      className={cx(styles.entry, kind === selected && styles.on)}
      aria-pressed={kind === selected}
      onClick={() => select({ kind })}
    >
      <i aria-hidden>{sign}</i>
      <span className="grow cut">{label}</span>
      <small className="num">
        {at.x.toFixed(1)}, {at.z.toFixed(1)}
      </small>
    </button>
  ));
}

/**
 * React writes the open attribute only when the prop changes, so a list that someone folds by hand
 * stays folded until the window crosses the wide limit.
 */
export function RoomOutline({ isOpen }: { isOpen: boolean }) {
  const store = useDenEditorStore();
  const items = useDenEditor((state) => denAtRest(state).items);
  // -1 matches no row; it stands for no selection as well as for a selected wall or fixture.
  const selected = useDenEditor(({ selection }) => (selection?.kind === 'item' ? selection.index : -1));
  const select = useDenEditor((state) => state.select);
  return (
    <details className={styles.outline} open={isOpen}>
      <summary>
        <ChevronDown className="s" aria-hidden />
        In this room <span className="num">{items.length}</span>
      </summary>
      {items.length === 0 && (
        <p className="dim">Nothing here yet. Pick something from the catalogue and tap the plan.</p>
      )}
      {items.map((item, index) => (
        <Entry key={index} item={item} index={index} isSelected={index === selected} select={select} />
      ))}
      <Fixtures />
      {items.length > 0 && (
        <Button
          size="s"
          className={styles.deleteAll}
          aria-label="🗑 Delete all pieces"
          onClick={() => store.setState({ asksDeleteAll: true })}
        >
          <Trash2 className="s" aria-hidden />
          Delete all pieces
        </Button>
      )}
    </details>
  );
}
