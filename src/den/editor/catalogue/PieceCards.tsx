/*
 * Lays out one card for each given kind, in the caller's order. A press hands the kind to
 * togglePlacing in the editor store, and the card shows itself pressed while its kind is the one
 * being placed.
 */
import type { CSSProperties } from 'react';
import { DEN_ITEM_CATALOG, type DenItemType } from '@/core/den/itemCatalog';
import { cx } from '@/core/ui/cx';
import { PieceIcon } from '@/den/pieces/PieceIcon';
import { useDenEditor } from '../useDenEditor';
import styles from './PieceCards.module.css';

function PieceCard({ type }: { type: DenItemType }) {
  // The answer is a boolean, so when placing goes from one kind to another, it changes for just
  // those two cards.
  const isPlacing = useDenEditor((state) => state.placing === type);
  const togglePlacing = useDenEditor((state) => state.togglePlacing);
  // The colour reaches the style sheet as the custom property --c, which CSSProperties does not
  // know, hence the cast.
  const { label, color } = DEN_ITEM_CATALOG[type];
  return (
    <button
      type="button"
      className={cx(styles.card, isPlacing && styles.on)}
      style={{ '--c': color } as CSSProperties}
      aria-pressed={isPlacing}
      onClick={() => togglePlacing(type)}
    >
      <PieceIcon type={type} size={62} />
      <span>{label}</span>
    </button>
  );
}

export const PieceCards = ({ types }: { types: readonly DenItemType[] }) => (
  <div className={styles.cards}>
    {types.map((type) => (
      <PieceCard key={type} type={type} />
    ))}
  </div>
);
