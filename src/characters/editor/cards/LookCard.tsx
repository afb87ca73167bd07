import { UserRound } from 'lucide-react';
import { useRef } from 'react';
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
  const isPointedAt = useRef(false);

  function point(pointerType: string) {
    // Fingers only point at what they are about to press or to scroll.
    if (pointerType === 'touch' || isPointedAt.current) return;
    isPointedAt.current = true;
    tryOn(look);
  }

  function takeOff() {
    isPointedAt.current = false;
    tryOn(null);
  }

  return (
    <PictureCard
      {...card}
      {...useLookThumbnail(look, portrait)}
      portrait={portrait}
      placeholder={<UserRound aria-hidden />}
      tint={look.family === 'classic' || look.family === 'studio' ? look.topColor : undefined}
      onClick={onPick}
      // Not when it is entered: a card that appears under a resting pointer has not been pointed at.
      onPointerMove={({ pointerType }) => point(pointerType)}
      onPointerLeave={takeOff}
      onFocus={() => tryOn(look)}
      onBlur={takeOff}
    />
  );
}
