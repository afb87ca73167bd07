/*
 * Edits the slots of one shelf, case or table: one group picks the spot, a second picks what
 * stands there, and fields for its details follow when the spot is filled. The chosen spot is the
 * only local state; the contents come from `item`. Each edit goes through `place`, which hands the
 * owner a whole new item with one slot replaced.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { itemSlots, SHELF_PROPS, SHELF_SLOTS } from '@/core/den/shelves';
import type { DenItem, ShelfSlot } from '@/core/wire/den';
import { type Choice, ChoiceGroup } from '../controls/ChoiceGroup';
import styles from './ShelfSlotEditor.module.css';
import { SlotFields } from './SlotFields';

const SLOTS_PER_SHELF = 3;
/**
 * The choice that clears a spot; `placing` turns it into null, which is how an empty slot is
 * stored.
 */
const EMPTY = '';

/**
 * Looks only at the table's own keys, so a stored prop named like an inherited member, such as
 * `toString`, gives undefined and not a function.
 */
const propOf = (slot: ShelfSlot) =>
  Object.hasOwn(SHELF_PROPS, slot.prop) ? SHELF_PROPS[slot.prop as keyof typeof SHELF_PROPS] : undefined;

const PROP_CHOICES: Choice<string>[] = [
  { value: EMPTY, label: 'Empty' },
  ...Object.entries(SHELF_PROPS).map(([value, { label, icon }]) => ({
    value,
    title: label,
    label: (
      <>
        <span aria-hidden>{icon}</span>
        {label}
      </>
    ),
  })),
];

/** Slots count from the lowest shelf, but are listed as one sees them. */
const topShelfFirst = <T,>(slots: readonly T[]): T[] =>
  Array.from({ length: Math.ceil(slots.length / SLOTS_PER_SHELF) }, (_, shelf) =>
    slots.slice(shelf * SLOTS_PER_SHELF, (shelf + 1) * SLOTS_PER_SHELF),
  )
    .reverse()
    .flat();

/**
 * Gives the new content of a slot when another prop is chosen. A card keeps all that was there,
 * while another prop takes over just a label and colour that are set: a card labelled "First" in
 * #123456 with a picture becomes a medal labelled "First" in #123456. From an empty slot the
 * result is the bare prop.
 */
function placing(slot: ShelfSlot | null, prop: string): ShelfSlot | null {
  if (prop === EMPTY) return null;
  if (prop === 'card') return { ...slot, prop };
  // A picture goes with its card.
  return { prop, ...(slot?.label && { label: slot.label }), ...(slot?.color && { color: slot.color }) };
}

function Introduction({ type, slots }: { type: string; slots: readonly (ShelfSlot | null)[] }) {
  if (SHELF_SLOTS[type]) {
    return (
      <p>
        Tabletop decorations: choose a spot, then a candle, plant, book or another object. Empty clears the
        spot.
      </p>
    );
  }
  return (
    type === 'trophyCase' && (
      <p>
        Your trophy case: {slots.filter(Boolean).length} of {slots.length} spots used. Pick a spot, then a
        trophy, medal, plaque or a <b>Card</b> with your own picture. Need more room? Add another trophy case.
      </p>
    )
  );
}

interface ShelfSlotEditorProps {
  item: DenItem;
  onChange: (item: DenItem) => void;
  /**
   * Left out, the fields of a card offer no upload button; an existing picture can still be
   * cropped or removed.
   */
  onUploadCard?: (file: File, slot: number) => void;
  uploading?: boolean;
  onImageError?: () => void;
}

/** Chooses what stands on a shelf, in a case or on a table. */
export function ShelfSlotEditor(props: ShelfSlotEditorProps) {
  const { item, onChange, onUploadCard, uploading = false, onImageError } = props;
  // An index into the stored order, not the place on screen. It starts at 0, which on a shelf of
  // 12 is shown first in the bottom row.
  const [selected, setSelected] = useState(0);
  const slots = itemSlots(item);
  const slot = slots[selected] ?? null;
  const isTabletop = !!SHELF_SLOTS[item.type];

  // `with` copies the list, so the item in the store stays as it was. It throws for an index
  // outside the list, so `selected` has to stay within `slots`.
  const place = (changed: ShelfSlot | null) => onChange({ ...item, slots: slots.with(selected, changed) });

  // Each choice takes its index before `topShelfFirst` reorders the list, so a click on the first
  // spot of a 12-slot shelf still selects index 9, named "Slot 10".
  const spots = slots.map((held, index): Choice<number> => {
    const prop = held && propOf(held);
    return {
      value: index,
      label: prop ? prop.icon : <Plus className="s" aria-hidden />,
      name: `Slot ${index + 1}: ${prop?.label ?? 'empty'}`,
    };
  });

  return (
    <div className={styles.editor}>
      <Introduction type={item.type} slots={slots} />
      <ChoiceGroup
        label={isTabletop ? 'Tabletop spots (left to right)' : 'Shelf slots (top row first)'}
        className={styles.spots}
        choices={isTabletop ? spots : topShelfFirst(spots)}
        value={selected}
        onChoose={setSelected}
      />
      <ChoiceGroup
        label="Prop for this slot"
        className={styles.props}
        choices={PROP_CHOICES}
        value={slot?.prop ?? EMPTY}
        onChoose={(prop) => place(placing(slot, prop))}
      />
      {slot && (
        <SlotFields
          key={selected}
          slot={slot}
          usualColor={propOf(slot)?.color ?? ''}
          onChange={(change) => place({ ...slot, ...change })}
          onUpload={onUploadCard && ((file) => onUploadCard(file, selected))}
          uploading={uploading}
          onImageError={onImageError}
        />
      )}
    </div>
  );
}
