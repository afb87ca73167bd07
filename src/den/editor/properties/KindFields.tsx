/*
 * Shows the extra choices that belong to certain kinds of furniture: a variant, part colours, or
 * the growth of a fig tree. Two tables keyed by item type drive it, so supporting another kind is
 * mostly a matter of adding an entry. Shown defaults are worked out while rendering and are not
 * written to the item; a pick sends the one changed field to changeSelected.
 */
import { FULL_GROWN_WEEKS, figStage } from '@/core/den/fig';
import { kindOf } from '@/core/den/itemCatalog';
import { ARCADE_GAMES, FISH_SETS, RUG_PATTERNS, rugPatternColor } from '@/core/den/itemOptions';
import type { DenItem } from '@/core/wire/den';
import { ChoiceLine, ColorLine } from '../controls/lines';
import { useDenEditor } from '../useDenEditor';
import styles from './properties.module.css';

/**
 * Names of DenItem fields, since they are used both to read the item and as the key of the change.
 */
type ColorField = 'frameColor' | 'accentColor' | 'cushionColor' | 'potColor';

/** A part of a piece with a colour of its own. */
interface ColoredPart {
  /**
   * Also the React key of its line, so a field may appear once per piece.
   */
  field: ColorField;
  label: string;
  name: string;
  /** What it has until somebody chooses. */
  usual: string | ((item: DenItem) => string);
}

/**
 * The catalogue colour of the piece, or an empty string when the type is unknown or has none.
 */
const ownColor = ({ type }: DenItem) => kindOf(type)?.color ?? '';

const trim: ColoredPart = {
  field: 'frameColor',
  label: 'Top & trim',
  name: 'Top and trim colour',
  usual: ownColor,
};
/**
 * Its default is a function because it depends on the rug: until accentColor is set, the shown
 * pattern colour follows the rug's own colour.
 */
const pattern: ColoredPart = {
  field: 'accentColor',
  label: 'Pattern',
  name: 'Rug pattern colour',
  usual: (item) => rugPatternColor(item.color ?? ownColor(item)),
};
/**
 * A function, as the part is the same for several pieces but the default colour differs.
 */
const pillows = (usual: string): ColoredPart => ({
  field: 'cushionColor',
  label: 'Pillows',
  name: 'Pillow colour',
  usual,
});
const pot = (usual: string): ColoredPart => ({
  field: 'potColor',
  label: 'Plant pot',
  name: 'Plant pot colour',
  usual,
});

/**
 * The order within a list is the order on the panel. A type that is missing here has no part
 * colours.
 */
const COLORED_PARTS: Readonly<Partial<Record<string, readonly ColoredPart[]>>> = {
  nightstand: [trim],
  sideTable: [trim],
  rugRect: [pattern],
  rugRound: [pattern],
  bed: [
    { field: 'frameColor', label: 'Frame', name: 'Frame colour', usual: '#6b4a30' },
    { field: 'accentColor', label: 'Blanket', name: 'Blanket colour', usual: '#d9a441' },
    pillows('#c98a2e'),
  ],
  sofa: [pillows('#e8d8bc')],
  windowSeat: [pillows('#c4704a')],
  plant: [pot('#b8673f')],
  tallPlant: [pot('#d8cfbf')],
};

const rugWeave = { label: 'Weave', name: 'Rug pattern', choices: RUG_PATTERNS };

/**
 * The type is taken from ChoiceLine's own props, so an entry that no longer fits the control fails
 * to compile.
 */
const VARIANTS: Readonly<
  Partial<Record<string, Pick<Parameters<typeof ChoiceLine>[0], 'label' | 'name' | 'choices'>>>
> = {
  arcade: { label: 'Game', name: 'Arcade game', choices: ARCADE_GAMES },
  fishTank: { label: 'Fish', choices: FISH_SETS },
  rugRect: rugWeave,
  rugRound: rugWeave,
};

/** What only some kinds of furniture have. */
export function KindFields({ item }: { item: DenItem }) {
  // Read before the early returns below, because React needs hooks to run in the same order on
  // each render.
  const change = useDenEditor((state) => state.changeSelected);
  const variant = VARIANTS[item.type];
  const parts = COLORED_PARTS[item.type] ?? [];
  // A fig tree has nothing to choose, so it gets a sentence instead of controls. Without a
  // planting date the text says today, and figStage receives the missing value as it is.
  if (item.type === 'figTree') {
    return (
      <p className={styles.hint}>
        Planted {item.planted ?? 'today'}. It grows a stage every week: now stage {figStage(item.planted)} of{' '}
        {FULL_GROWN_WEEKS}.
      </p>
    );
  }
  // Avoids leaving an empty div in the panel for kinds without extras.
  if (!variant && parts.length === 0) return null;
  return (
    <div>
      {variant && (
        <ChoiceLine {...variant} value={item.variant} onChoose={(chosen) => change({ variant: chosen })} />
      )}
      {parts.map(({ field, label, name, usual }) => (
        <ColorLine
          key={field}
          label={label}
          name={name}
          value={item[field] ?? (typeof usual === 'string' ? usual : usual(item))}
          onPick={(color) => change({ [field]: color })}
        />
      ))}
    </div>
  );
}
