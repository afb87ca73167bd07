import { UserRound } from 'lucide-react';
import type { Appearance } from '@/core/wire/characters';
import { useLookEdits } from '../look/lookEdits';
import { PictureCard } from './PictureCard';
import { useLookThumbnail } from './useThumbnail';

interface LookCardProps {
  look: Appearance;
  label: string;
  note?: string;
  selected: boolean;
  /** Shows head and shoulders only. */
  portrait?: boolean;
  onPick: () => void;
}

/** A look to choose. Pointing at it tries it on. */
export function LookCard({ look, portrait = false, onPick, ...card }: LookCardProps) {
  const tryOn = useLookEdits((state) => state.tryOn);
  const takeOff = () => tryOn(null);
  return (
    <PictureCard
      {...card}
      {...useLookThumbnail(look, portrait)}
      portrait={portrait}
      placeholder={<UserRound aria-hidden />}
      tint={look.family === 'classic' || look.family === 'studio' ? look.topColor : undefined}
      onClick={onPick}
      // Fingers only point at what they are about to press or to scroll.
      onPointerEnter={({ pointerType }) => pointerType !== 'touch' && tryOn(look)}
      onPointerLeave={takeOff}
      onFocus={() => tryOn(look)}
      onBlur={takeOff}
    />
  );
}
