/*
 * Draws the buttons for games and watching as one labelled group. It keeps no state: the caller
 * says which place is active and is told which one was chosen.
 */
import { Clapperboard, Gamepad2 } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import styles from './rail.module.css';

type Discovery = 'games' | 'watch';

/**
 * The const assertion keeps each place a literal type, so it can be passed to onSelect as a
 * Discovery.
 */
const PILLS = [
  { place: 'games', label: 'Games', icon: <Gamepad2 /> },
  { place: 'watch', label: 'Watch', icon: <Clapperboard /> },
] as const;

interface DiscoverPillsProps {
  active?: Discovery;
  onSelect: (place: Discovery) => void;
}

export function DiscoverPills({ active, onSelect }: DiscoverPillsProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
    <div className={styles.group} role="group" aria-label="Discover">
      {PILLS.map(({ place, label, icon }) => (
        <IconButton
          key={place}
          label={label}
          icon={icon}
          className={active === place ? styles.current : undefined}
          aria-current={active === place ? 'page' : undefined}
          onClick={() => onSelect(place)}
        />
      ))}
    </div>
  );
}
