import { Gamepad2 } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { mediaUrl } from '@/core/ui/mediaUrl';
import './GameIcon.css';
import { useGameArt } from './gameArt';

interface GameIconProps {
  name: string;
  sizePx?: number;
  /** Looks nothing up, so that the server never learns the name. */
  localOnly?: boolean;
}

/** A game's artwork, or a tinted tile with a gamepad. */
export function GameIcon({ name, sizePx = 32, localOnly }: GameIconProps) {
  const { image } = useGameArt(localOnly ? null : name);
  const [broken, setBroken] = useState<string>();
  return (
    <span
      className="game-icon"
      aria-hidden
      style={{ '--s': `${sizePx}px`, '--hue': hueOf(name) } as CSSProperties}
    >
      {image && image !== broken ? (
        <img src={mediaUrl(image)} alt="" onError={() => setBroken(image)} />
      ) : (
        <Gamepad2 />
      )}
    </span>
  );
}

/** The same game always has the same tint. */
function hueOf(name: string): number {
  return [...name].reduce((hash, letter) => (hash * 31 + letter.charCodeAt(0)) % 360, 7);
}
