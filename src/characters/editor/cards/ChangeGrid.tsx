import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';
import { useLook, useLookEdits } from '../look/lookEdits';
import { CardGrid } from './CardGrid';
import { LookCard } from './LookCard';

interface LookOption {
  label: string;
  note?: string;
  /** What picking the option does to the look. */
  change: Partial<Appearance>;
  /** By default, an option whose change would make no difference is the chosen one. */
  selected?: boolean;
}

interface ChangeGridProps {
  label: string;
  options: readonly LookOption[];
  portrait?: boolean;
  onPick?: (option: LookOption) => void;
}

/** Shows the look with each of some changes, to choose one. */
export function ChangeGrid({ label, options, portrait, onPick }: ChangeGridProps) {
  const look = useLook();
  const applyLookChange = useLookEdits((state) => state.applyLookChange);
  return (
    <CardGrid label={label} large={options.length === 2 || options.length === 4}>
      {options.map((option) => (
        <LookCard
          key={option.label}
          look={normaliseAppearance({ ...look, ...option.change })}
          label={option.label}
          note={option.note}
          selected={option.selected ?? isWorn(look, option.change)}
          portrait={portrait}
          onPick={() => {
            applyLookChange(option.change);
            onPick?.(option);
          }}
        />
      ))}
    </CardGrid>
  );
}

const isWorn = (look: Appearance, change: Partial<Appearance>) =>
  Object.entries(change).every(([field, value]) => look[field as keyof Appearance] === value);
