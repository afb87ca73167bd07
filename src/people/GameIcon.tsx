import { Gamepad2 } from 'lucide-react';
import { type CSSProperties, useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { mediaUrl } from '@/core/ui/mediaUrl';
import './GameIcon.css';

interface GameIconProps {
  name: string;
  sizePx?: number;
  /** Looks nothing up, so that the server never learns the name. */
  localOnly?: boolean;
}

/** By name; a game without artwork is not asked for again. */
const artwork = new Map<string, Promise<string | null>>();

function findArtwork(name: string): Promise<string | null> {
  const known = artwork.get(name);
  if (known) return known;
  const search = api.gameArt(name).then(
    ({ image }) => image,
    () => null,
  );
  artwork.set(name, search);
  return search;
}

/** A game's artwork, or a tinted tile with a gamepad. */
export function GameIcon({ name, sizePx = 32, localOnly }: GameIconProps) {
  const [found, setFound] = useState<{ name: string; image: string | null }>();

  useEffect(() => {
    if (localOnly) return;
    let wanted = true;
    void findArtwork(name).then((image) => wanted && setFound({ name, image }));
    return () => {
      wanted = false;
    };
  }, [name, localOnly]);

  const image = !localOnly && found?.name === name ? found.image : null;
  return (
    <span
      className="game-icon"
      aria-hidden
      style={{ '--s': `${sizePx}px`, '--hue': hueOf(name) } as CSSProperties}
    >
      {image ? (
        <img src={mediaUrl(image)} alt="" onError={() => setFound({ name, image: null })} />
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
