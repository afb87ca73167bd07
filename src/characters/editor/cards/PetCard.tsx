/*
 * Shows one pet as a card with a drawn thumbnail, or for pet 0 a card with a ban icon that asks
 * for no picture.
 */
import { Ban, PawPrint } from 'lucide-react';
import { PictureCard } from './PictureCard';
import { usePetThumbnail } from './useThumbnail';

interface PetCardProps {
  /** Its place in the table of pets. */
  pet: number;
  color: string;
  label: string;
  selected: boolean;
  onPick: () => void;
}

export function PetCard({ pet, onPick, ...card }: PetCardProps) {
  return pet === 0 ? (
    <PictureCard
      {...card}
      image={undefined}
      isWaiting={false}
      placeholder={<Ban aria-hidden />}
      onClick={onPick}
    />
  ) : (
    <DrawnPetCard {...card} pet={pet} onPick={onPick} />
  );
}

/**
 * Its own component because hooks can't be called conditionally: `PetCard` would run
 * `usePetThumbnail` for some pets only.
 */
function DrawnPetCard({ pet, color, onPick, ...card }: PetCardProps) {
  return (
    <PictureCard
      {...card}
      {...usePetThumbnail(pet, color)}
      placeholder={<PawPrint aria-hidden />}
      onClick={onPick}
    />
  );
}
